// The app's own files come over the network, each when it is first opened, and leave the memory once they are read.

Module.preRun.push(() => {
    // By path: the address, which changes with the bytes, and whether these are on their way or here. Until then, and
    // once they are read, an empty file stands there.
    const own = new Map();
    const later = 6;  // EAGAIN
    const put = (path, bytes) => {
        if (FS.analyzePath(path).exists) FS.unlink(path);
        FS.createDataFile(path, null, bytes, true, false, true);
    };

    const bring = async (path, address) => {
        for (;;) {
            try {
                const answer = await fetch(address);
                return put(path, new Uint8Array(answer.ok ? await answer.arrayBuffer() : 0));
            } catch {  // no network
                await soon();
            }
        }
    };

    const open = FS.open;
    FS.open = (path, ...how) => {
        const file = own.get(path);
        if (!file) return open(path, ...how);
        if (!file.isHere) {
            if (!file.comes) bring(path, file.address).then(() => { file.isHere = true; });
            file.comes = true;
            throw new FS.ErrnoError(later);
        }
        if (file.comes) setTimeout(() => { file.isHere = false; put(path); });  // it is read by then
        file.comes = false;
        return open(path, ...how);
    };

    // From the home screen it is to play without a network, too: the rest comes meanwhile.
    const bringAll = async () => {
        for (const {address} of own.values()) await fetch(address).then(answer => answer.blob()).catch(soon);
    };

    addRunDependency("files");
    fetch("files.txt").then(answer => answer.text()).then(list => {
        for (const line of list.trim().split("\n")) {
            const [sum, name] = line.split("  ");
            own.set("/content/" + name, {address: `content/${encodeURI(name)}?${sum}`, comes: false, isHere: false});
            FS.mkdirTree("/content/" + name.slice(0, name.lastIndexOf("/") + 1));
            put("/content/" + name);
        }
        bring("/content/Andika-Regular.ttf", "Andika-Regular.ttf");  // stays: the letters don't wait for it
        removeRunDependency("files");
        if (!matchMedia("(display-mode: browser)").matches) setTimeout(bringAll, 20000);
    });
});
