// What a child earns lies in the browser's own storage: the files of the folder /kept, each as soon as it is whole.

Module.preRun.push(() => {
    const answer = request => new Promise((done, failed) => {
        request.onsuccess = () => done(request.result);
        request.onerror = () => failed(request.error);
    });

    // Two pages would overwrite each other's coins. So each raises the storage's version. Before that, the browser tells
    // an older page, which keeps its own and rests, as if it were put away, until it is touched. Later it isn't let in.
    const rest = () => {
        Object.defineProperty(document, "hidden", {value: true});
        document.dispatchEvent(new Event("visibilitychange", {bubbles: true}));
        addEventListener("pointerdown", () => location.reload());
    };
    let version, wasRefused = false;
    const open = async () => {
        // Once WebKit has cut off a page, it lets in no more than new frames of it.
        const frame = wasRefused && document.body.appendChild(document.createElement("iframe"));
        if (frame) frame.hidden = true;
        const opening = (frame ? frame.contentWindow : window).indexedDB.open("dashway", version);
        opening.onupgradeneeded = () => {
            if (!opening.result.objectStoreNames.length) opening.result.createObjectStore("files", {keyPath: "path"});
        };
        try {
            await answer(opening);
        } catch (problem) {
            if (problem.name === "VersionError" && !document.hidden) location.reload();
            if (frame) frame.remove();
            wasRefused = true;
            throw problem;
        }
        opening.result.onversionchange = rest;
        version = opening.result.version;
        return opening.result;
    };

    let storage;
    const close = () => {
        if (storage) storage.then(open => open.close(), () => {});
        storage = undefined;
    };
    const opened = () => {
        if (!storage) (storage = open()).catch(close);
        return storage;
    };
    // Another page would wait for one that sleeps.
    const follow = () => document.hidden ? close() : opened();

    const changed = new Set();
    const save = async () => {
        const paths = [...changed];
        if (!paths.length) return;
        changed.clear();
        try {
            const change = (await opened()).transaction("files", "readwrite"), files = change.objectStore("files");
            for (const path of paths)
                if (FS.analyzePath(path).exists) files.put({path, bytes: FS.readFile(path), date: FS.stat(path).mtime});
                else files.delete(path);
            change.commit();  // the page may end at any moment
            await new Promise((done, failed) => {
                change.oncomplete = done;
                change.onabort = () => failed(change.error || "it is full");
            });
            Module.keepingFails = "";
        } catch (problem) {
            Module.keepingFails = `the browser's storage fails: ${problem}`;
            for (const path of paths) changed.add(path);
            close();
            soon().then(save);
        }
        follow();
    };

    const begin = async () => {
        version = undefined;
        (await open()).close();
        version += 1 + Math.floor(Math.random() * 1000);  // two may begin at once
        await opened().catch(() => { version = undefined; });  // a full phone notes no version, but can be read
        const files = (await opened()).transaction("files").objectStore("files");
        for (const {path, bytes, date} of await answer(files.getAll())) {
            FS.mkdirTree(path.slice(0, path.lastIndexOf("/")));
            FS.writeFile(path, bytes);
            FS.utime(path, date, date);
        }
        // The last that happens to a file that is written is that it is dated.
        for (const act of ["utime", "unlink"]) {
            const does = FS[act];
            FS[act] = (path, ...dates) => {
                does(path, ...dates);
                if (path.startsWith("/kept/")) changed.add(path);
                save();
            };
        }
        Module.keepingFails = "";
        follow();
        addEventListener("visibilitychange", follow);
    };

    // What can't be read isn't written either: a new player's coins would take its place.
    Module.keepingFails = "what was earned can't be read";
    const tries = () => begin().catch(() => soon().then(tries));
    FS.mkdir("/kept");
    addRunDependency("kept");
    Promise.race([tries(), new Promise(then => setTimeout(then, 5000))]).then(() => removeRunDependency("kept"));

    // Else a full phone may drop it. Firefox would ask the child.
    if (navigator.storage?.persist && !/Firefox/.test(navigator.userAgent)) navigator.storage.persist();
});
