// The app's own files come over the network, each when it is first read.

const GLOBAL = "/content/assets/global/";

// Any game may lead to these: a gift with its fireworks, the shop, and single pictures and sounds.
const SHARED = ["backgrounds/", "buttons/", "gifts/", "spritesheets/", "audio/", "rewards/shop"].map(name => GLOBAL + name);

const content = {
    files: new Map(),                         // by path
    asked: Infinity,                          // when the app last waited for a file
    entered: new Set(),                       // folders that the present screen has read from
    bringsRest: false,

    // Undefined while it is on its way. The browser plays the sounds itself: the program only hears how long they are,
    // and where they lie.
    read(path) {
        const file = content.files.get(path), folder = path.match(/.*?assets\/\w+\/(activities\/)?\w+\//);
        if (folder) content.entered.add(folder[0]);
        if (file.length) {
            file.came = true;  // sound.js brings it
            return new TextEncoder().encode(`${file.length} ${file.part}`);
        }
        content.asked = Date.now();
        content.bringRest();
        if (!file.comes) {
            file.comes = true;
            bring(file.part, patience).then(bytes => {
                file.bytes = bytes;
                file.came = bytes.length > 0;
                setTimeout(() => { file.comes = false; file.bytes = undefined; }, 5000);  // it is read by then
            });
        }
        return file.bytes;
    },

    // The network may go while a child plays. So what is shown later comes while nobody waits for a file: the rest of the
    // start, and with a game that of its own folders, and all that is shared. The browser keeps it.
    async bringRest() {
        if (content.bringsRest) return;
        content.bringsRest = true;
        do {
            await soon();
            if (Module._showsGame()) {
                const folders = [...content.entered, ...SHARED];
                for (const [path, file] of content.files)
                    file.isNext = file.isNext || folders.some(folder => path.startsWith(folder));
            }
            if (Module._showsScreen()) content.entered.clear();
            for (let files; !isReplaced && content.isQuiet() && (files = content.lacking()).length;) {
                patience = 6;
                await Promise.all(files.map(({part}) => bring(part)));
            }
        } while (!content.isQuiet());
        content.bringsRest = false;
    },

    isQuiet: () => Module._showsScreen() && Date.now() > content.asked + 2000,

    // A few at a time: a child who taps then waits for them, too.
    lacking() {
        const left = [...content.files.values()].filter(file => !file.came), next = left.filter(file => file.isNext);
        const files = (next.length || !home.wantsAll() ? next : left).slice(0, 4);
        for (const file of files) file.came = true;
        return files;
    },
};

// Whoever touches a screen has one to be led back to, and asks again for what hadn't come. It may have come under the finger.
for (const touch of ["pointerdown", "touchend"])
    addEventListener(touch, () => {
        if (!Module.calledRun || !Module._showsScreen()) return;
        patience = 6;
        silence = 0;
        longest = 20;
        for (const file of content.files.values()) if (file.bytes && !file.bytes.length) file.comes = file.bytes = undefined;
    }, true);

Module.preRun.push(async () => {
    addRunDependency("content");
    for (const line of new TextDecoder().decode(await coming["files.txt"]).trim().split("\n")) {
        const [, part, length, name] = line.match(/^(\S+) (?:(\d+ \d+) )?(.*)/);  // see list.cpp
        content.files.set("/content/" + name, {part, length, isNext: start.has(part)});
    }
    FS.mkdir("/content");
    FS.writeFile("/content/Andika-Regular.ttf", await coming["Andika-Regular.ttf"]);
    removeRunDependency("content");
});
