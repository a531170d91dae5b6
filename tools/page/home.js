// From the home screen the app plays without a network, too: from a copy in the phone, whose states are in README.md.
// worker.js brings the start of each version; this adds what else comes, and takes away what has to go.

const home = {
    // Once a child has a screen: the start of the page goes first.
    async begin() {
        while (!Module.calledRun || !content.isQuiet()) await soon();
        const files = [...content.files.values()];
        // An older version's parts go when this one first plays from the copy. Later, half of a newer one may lie there.
        if (isFromWorker && localStorage.playedFromCopy !== version) {
            await home.forgetAllBut([...Object.values(parts), ...files.map(({part}) => part)]);
            localStorage.playedFromCopy = version;
        }
        await navigator.serviceWorker.register("worker.js");
        await askWorker();
        const here = new Set((await inCopy(copy => copy.keys())).map(({url}) => url));
        const isHere = part => here.has(`${folder}parts/${part}`);
        hasCopy = true;
        addToCopy = (address, blob) => inCopy(async copy => {
            await copy.delete(address);  // else WebKit keeps nothing in the place of what the phone has spoilt
            await copy.put(address, new Response(blob));
        }).catch(problem => {
            if (problem.name === "QuotaExceededError") home.makeRoom();
        });
        for (const file of files) {
            file.isNext = file.isNext || file.came;  // what the browser still has is added first
            file.came = isHere(file.part);
        }
        content.bringRest();
    },

    // The rest of the app comes unless the network is a mobile one, or the phone was full in the last week.
    wantsAll() {
        const {type, saveData} = navigator.connection || {};
        return addToCopy && type !== "cellular" && !saveData && !(Math.abs(Date.now() - localStorage.wasFull) < 6e8);
    },

    // For what is earned.
    async makeRoom() {
        localStorage.wasFull = Date.now();
        if (window.caches) await home.forgetAllBut([]);
    },

    // The start of the version that plays next stays in any case. What came last goes first: a newer version may be on its
    // way, and worker.js then sees that its start isn't whole.
    async forgetAllBut(parts) {
        const stay = [...parts, ...partsIn(await keptPage())].map(part => `parts/${part}`);
        const needed = new Set(["", "phone.png", ...stay].map(name => folder + name));
        await inCopy(async copy => {
            for (const {url} of (await copy.keys()).reverse()) if (!needed.has(url)) await copy.delete(url);
        });
    },

    // A store's app has all its files: the copy that an earlier version has made would play in their place.
    async leave() {
        for (const worker of await navigator.serviceWorker.getRegistrations())
            if (worker.scope === folder) await worker.unregister();
        await caches.delete(folder);
    },
};

if (android) home.leave().catch(() => {});
else if (navigator.serviceWorker && !window.Capacitor) {
    const isAtHome = navigator.standalone || matchMedia("(display-mode: fullscreen), (display-mode: standalone)").matches;
    const begin = () => home.begin().catch(() => {});  // some browsers forbid it
    if (isAtHome || isFromWorker) begin();
    else addEventListener("appinstalled", begin);
}
