// The app's own files come over the network, each when it is first read.

const content = {
    files: new Map(),    // by path
    folders: new Set(),  // that come whole
    asked: Infinity,     // when the app last waited for a file
    tries: Infinity,     // to fetch one: the app can't begin without it
    fetches: new BroadcastChannel("fetches"),  // worker.js gives way to them

    // Waits for a network. What the server doesn't have is empty. So is what no try has brought: the app then leads back
    // to where a child can go on, and asks again the next time.
    async fetch(address, tries = Infinity) {
        content.fetches.postMessage(address);
        for (; tries > 0; --tries) {
            try {
                // What has its sum in the address never changes there.
                const answer = await fetch(address, {cache: address.includes("?") ? "force-cache" : "default"});
                return new Uint8Array(answer.ok ? await answer.arrayBuffer() : 0);
            } catch {
                if (!Module.calledRun) say("The network is gone. Dashway begins as soon as it is back.");
                await soon();
            }
        }
        return new Uint8Array();
    },

    // Undefined while it is on its way. The browser plays the sounds itself: the program only hears how long they are,
    // and where they lie.
    read(path) {
        const file = content.files.get(path);
        if (file.length) return new TextEncoder().encode(`${file.length} ${file.address}`);
        content.asked = Date.now();
        if (!file.comes) {
            file.comes = true;
            content.bringRest(path);
            content.fetch(file.address, content.tries).then(bytes => {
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
            content.tries = 6;
            if (!file.comes) await content.fetch(file.address);
        }
    },
};

{
    const list = content.fetch("files.txt"), letters = content.fetch("Andika-Regular.ttf");
    Module.preRun.push(async () => {
        addRunDependency("content");
        for (const line of new TextDecoder().decode(await list).trim().split("\n")) {
            const [, sum, length, name] = line.match(/^(\w+) (?:(\d+ \d+) )?(.*)/);  // see list.cpp
            content.files.set("/content/" + name, {address: `content/${name}?${sum}`, length});
        }
        FS.mkdir("/content");
        FS.writeFile("/content/Andika-Regular.ttf", await letters);
        removeRunDependency("content");
        content.bringRest("/content/assets/global/dialogs/");
    });
}
