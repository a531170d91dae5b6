// What a child earns lies in the browser's own storage, in Android's app in the phone's: the files of the folder /kept,
// each as soon as it is whole.

Module.preRun.push(() => {
    // Games then save what they have.
    const tellGames = () => document.dispatchEvent(new Event("visibilitychange", {bubbles: true}));
    const putAway = () => {
        Object.defineProperty(document, "hidden", {value: true, configurable: true});
        tellGames();
    };

    // Two pages would overwrite each other's coins. So only the one that began last keeps any. An older one rests, as if
    // it were put away, until it is touched. Which began later the clock can't tell: it may have been set right meanwhile.
    // A full phone may forget what this one noted, and then tells what was there before.
    const known = new Set();
    let rests = false;
    const isOld = () => {
        if (!known.has(localStorage.lastBegun) && !rests) {
            rests = true;
            putAway();
            addEventListener("pointerdown", restart);
        }
        return rests;
    };

    const answer = request => new Promise((done, failed) => {
        request.onsuccess = () => done(request.result);
        request.onerror = event => {
            event.preventDefault();  // else its whole transaction ends
            failed(request.error);
        };
    });

    // After each failure through a new frame: see index.html.
    let frame, storage;
    const open = () => {
        frame?.remove();
        frame = newFrame();
        const opening = frame.contentWindow.indexedDB.open("dashway");
        opening.onupgradeneeded = () => opening.result.createObjectStore("files", {keyPath: "path"});
        return storage = answer(opening);
    };

    const read = async () => {
        if (android) return android.read();
        const files = (await open()).transaction("files").objectStore("files");
        for (const path of await answer(files.getAllKeys())) {
            const file = await answer(files.get(path)).catch(problem => {
                if (path.endsWith(".db")) throw problem;  // a picture that the phone has spoilt takes no coins along
            });
            if (!file) continue;
            FS.mkdirTree(path.slice(0, path.lastIndexOf("/")));
            FS.writeFile(path, file.bytes);
            FS.utime(path, file.date, file.date);
        }
    };

    // All of them or none.
    const write = async paths => {
        if (android) return android.write(paths);
        const change = (await (storage || open())).transaction("files", "readwrite"), files = change.objectStore("files");
        for (const path of paths)
            if (FS.analyzePath(path).exists) files.put({path, bytes: FS.readFile(path), date: FS.stat(path).mtime});
            else files.delete(path);
        change.commit();  // the page may end at any moment
        await new Promise((done, failed) => {
            change.oncomplete = done;
            change.onabort = () => failed(change.error || "it is full");
        });
    };

    const changed = new Set();
    let writing;
    const keep = path => {
        changed.add(path);
        writing = writing || writeAll();
    };
    const writeAll = async () => {
        await undefined;  // all that changes in this moment goes together
        while (changed.size && !isOld()) {
            const paths = [...changed];
            changed.clear();
            try {
                await write(paths);
                Module.keepingFails = "";
            } catch (problem) {
                // Once, it may only be WebKit that has cut off the page. Twice, the phone is full, maybe of the app itself.
                if (Module.keepingFails) home.makeRoom().catch(() => {});
                Module.keepingFails = `the browser's storage fails: ${problem}`;
                for (const path of paths) changed.add(path);
                storage = undefined;
                await soon();
            }
        }
        writing = undefined;
    };

    // Before the page ends. What can't be written doesn't hold it for ever.
    Module.written = () => Promise.race([writing, soon(10000)]);

    // Before the page begins anew: ends when nothing is lost by that, and the network is there.
    Module.settle = async () => {
        const wouldLose = () => document.hidden || Module.keepingFails || Module._showsScreen();
        while (wouldLose() || !await isPageThere() || wouldLose()) await soon(100);
        putAway();
        await Module.written();
    };
    Module.goOn = () => {
        delete document.hidden;
        tellGames();
    };

    const begin = async () => {
        if (!known.size) {  // once: another page may have begun since
            const begun = `${Date.now()}`;
            known.add(localStorage.lastBegun).add(begun);
            localStorage.lastBegun = begun;
            addEventListener("storage", isOld);
        }
        await read();
        // The last that happens to a file that is written is that it is dated.
        for (const act of ["utime", "unlink"]) {
            const does = FS[act];
            FS[act] = (path, ...dates) => {
                does(path, ...dates);
                if (path.startsWith("/kept/")) keep(path);
            };
        }
        Module.keepingFails = "";
    };

    // What can't be read isn't written either: a new player's coins would take its place. So a slow phone gets time for an
    // album; where the storage fails, the app begins sooner.
    Module.keepingFails = "what was earned can't be read";
    const again = () => soon().then(begin).catch(again);
    FS.mkdir("/kept");
    addRunDependency("kept");
    Promise.race([begin().catch(() => Promise.race([again(), soon(5000)])), soon(20000)])
        .then(() => removeRunDependency("kept"));

    // Else a full phone may drop it. Firefox would ask the child.
    if (navigator.storage?.persist && !/Firefox/.test(navigator.userAgent)) navigator.storage.persist();
});
