// The app's own files come over the network, each when it is first read.

const content = {
    files: new Map(),    // by path
    folders: new Set(),  // that come whole
    asked: Infinity,     // when the app last waited for a file

    // Undefined while it is on its way. The browser plays the sounds itself: the program only hears how long they are,
    // and where they lie.
    read(path) {
        const file = content.files.get(path);
        if (file.length) return new TextEncoder().encode(`${file.length} ${file.part}`);
        content.asked = Date.now();
        if (!file.comes) {
            file.comes = true;
            content.bringRest(path);
            bring(file.part, patience).then(bytes => {
                file.bytes = bytes;
                setTimeout(() => { file.comes = false; file.bytes = undefined; }, 5000);  // it is read by then
            });
        }
        return file.bytes;
    },

    // The network may go while a child plays. So what a game shows later comes while nobody waits for a file: the rest of
    // its folder, and the dialogs of them all. The browser keeps it.
    async bringRest(path) {
        const [folder] = path.match(/.*\/(dialogs|activity_\w+|activities\/\w+)\//) || [];
        if (!folder || content.folders.has(folder)) return;
        content.folders.add(folder);
        for (const [path, file] of content.files) {
            if (!path.startsWith(folder) || file.length) continue;
            while (Date.now() < content.asked + 2000) await soon();
            if (isReplaced) return;
            patience = 6;
            if (!file.comes) await bring(file.part);
        }
    },
};

// Whoever touches a screen has one to be led back to.
addEventListener("pointerdown", () => { if (Module.calledRun && Module._showsScreen()) patience = 6; }, true);

Module.preRun.push(async () => {
    addRunDependency("content");
    for (const line of new TextDecoder().decode(await coming["files.txt"]).trim().split("\n")) {
        const [, part, length, name] = line.match(/^(\S+) (?:(\d+ \d+) )?(.*)/);  // see list.cpp
        content.files.set("/content/" + name, {part, length});
    }
    FS.mkdir("/content");
    FS.writeFile("/content/Andika-Regular.ttf", await coming["Andika-Regular.ttf"]);
    removeRunDependency("content");
    content.bringRest("/content/assets/global/dialogs/");
});
