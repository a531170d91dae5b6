// The app's own files come over the network, each when it is first read.

const content = {
    files: new Map(),  // by path

    // Waits for a network. What the server doesn't have is empty.
    async fetch(address) {
        for (;;) {
            try {
                const answer = await fetch(address);
                return new Uint8Array(answer.ok ? await answer.arrayBuffer() : 0);
            } catch {
                if (!Module.calledRun) say("The network is gone. Dashway begins as soon as it is back.");
                await soon();
            }
        }
    },

    // Undefined while it is on its way. The browser plays the sounds itself: the program only hears how long they are,
    // and where they lie.
    read(path) {
        const file = content.files.get(path);
        if (file.length) return new TextEncoder().encode(`${file.length} ${file.address}`);
        if (!file.comes) {
            file.comes = true;
            content.fetch(file.address).then(bytes => {
                file.bytes = bytes;
                setTimeout(() => { file.comes = false; file.bytes = undefined; }, 5000);  // it is read by then
            });
        }
        return file.bytes;
    },

    // From the home screen it is to play without a network, too: the rest comes meanwhile.
    async bringAll() {
        for (const {address} of content.files.values())
            await fetch(address).then(answer => answer.blob()).catch(soon);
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
        if (!matchMedia("(display-mode: browser)").matches) setTimeout(content.bringAll, 20000);
    });
}
