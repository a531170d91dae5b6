// What a child earns lies in the browser's own storage.

// Two pages would overwrite each other's coins: the older one keeps its own and ends before this one reads them.
const others = new BroadcastChannel("dashway");
const end = () => location.replace("about:blank");
others.onmessage = end;
others.postMessage("");
const alone = new Promise(then => setTimeout(then, 500));

Module.preRun.push(() => {
    // SQLite's file and its log go there together, or not at all. Each time over a new connection: WebKit cuts that of
    // a page that was away. IDBFS.syncfs would never answer then, nor on a full phone.
    const answer = request => new Promise((done, failed) => {
        request.onsuccess = () => done(request.result);
        request.onerror = () => failed(request.error);
    });
    const inStorage = async act => {
        const opening = indexedDB.open("dashway");
        opening.onupgradeneeded = () => opening.result.createObjectStore("files");
        const storage = await answer(opening);
        try {
            const change = storage.transaction("files", "readwrite");
            const end = new Promise((done, failed) => {
                change.oncomplete = done;
                change.onabort = () => failed(change.error);
            });
            act(change.objectStore("files"));
            await end;
        } finally {
            storage.close();
        }
    };

    // An older page may wake up late: it writes only as long as no other has written since it read.
    const page = Math.random();
    let writer;
    const read = () => inStorage(files => {
        files.openCursor().onsuccess = ({target: {result: at}}) => {
            if (!at) return;
            if (at.key === "writer") writer = at.value;
            else IDBFS.storeLocalEntry(at.key, at.value, () => {});
            at.continue();
        };
    });

    let kept = {};
    const dates = () => {
        const dates = {};
        IDBFS.getLocalSet({mountpoint: "/kept"}, (problem, {entries}) => {
            for (const path in entries) dates[path] = +entries[path].timestamp;
        });
        return dates;
    };
    const save = async () => {
        let now = dates();
        if (JSON.stringify(now) === JSON.stringify(kept)) return;
        await inStorage(files => {
            files.get("writer").onsuccess = ({target}) => {
                if (target.result !== writer) return end();
                files.put(page, "writer");
                now = dates();
                for (const path in kept) if (!now[path]) files.delete(path);
                for (const path in now)
                    if (now[path] !== kept[path]) IDBFS.loadLocalEntry(path, (problem, file) => files.put(file, path));
            };
        });
        kept = now;
        writer = page;
    };
    const keep = async () => {
        for (;;) {
            await save().catch(problem => console.warn("Nothing is kept now:", problem));
            await soon();
        }
    };

    // Else a full phone may drop it. Firefox would ask the child.
    if (navigator.storage?.persist && !/Firefox/.test(navigator.userAgent)) navigator.storage.persist();

    FS.mkdir("/kept");
    addRunDependency("kept");
    alone.then(async () => {
        // What can't be read isn't written either: a new player's coins would take its place.
        for (let tries = 0; tries < 10; ++tries) {
            try {
                await read();
                kept = dates();
                others.onmessage = () => save().catch(() => {}).then(end);
                keep();
                break;
            } catch (problem) {
                console.warn("What was earned can't be read:", problem);
                await soon();
            }
        }
        removeRunDependency("kept");
    });
});
