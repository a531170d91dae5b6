// From the home screen the app plays without a network, too. A version of it comes here whole or not at all, and begins
// with the next start. What came before an interruption stays: it goes on from there. Over a mobile network only the start
// comes. Then the page asks for each game when it is opened, and all that is left comes over another network.

const version = "VERSION";  // as in its index.html: build.sh puts it here

// Other pages at this host may have caches, too: ours are called by this folder. Each version has one for its page, and
// all share one for the parts.
const folder = new URL(".", location).href, addressOf = part => `${folder}parts/${part}`;
const pageOf = sum => `${folder}?${sum}`, isPage = name => name.startsWith(pageOf("")), page = pageOf(version);

// The page names some, and among them is the list of all others. What the start screen shows lies in these folders.
const ALL = /\w{64}\.\w+/g;
const START = /\w{64}\.\w+(?= (data|\S*global\/(buttons|flags|guide|hub|parents|particles|skeletons|splash|spritesheets|start)\/))/g;
const namedIn = async (address, which = ALL) => (await (await caches.match(address)).text()).match(which);
const partsOf = async (page, which) => {
    const parts = await namedIn(page);
    return parts.concat(await namedIn(addressOf(parts.find(part => part.endsWith(".txt"))), which));
};

// The start of a page, and what it fetches later, go first.
let busy = Date.now() + 20000;
new BroadcastChannel("fetches").onmessage = () => { busy = Math.max(busy, Date.now() + 3000); };
const turn = async () => {
    while (Date.now() < busy) await new Promise(then => setTimeout(then, 500));
};

// The server may just be getting another version, and the browser remember half a file.
const bring = async (ask, kept, name) => {
    const answer = await ask("force-cache").catch(() => ask("reload"));
    await (await caches.open(kept)).put(name, answer).catch(makeRoom);
};
const bringPart = part => {
    const sum = part.slice(0, 64).replace(/../g, digits => String.fromCharCode("0x" + digits)), address = addressOf(part);
    return bring(cache => fetch(address, {cache, integrity: "sha256-" + btoa(sum)}), folder, address);
};

// Some hosts add a line to each page. Others lead to their index.html: browsers begin no page with an answer that was led
// elsewhere.
const bringPage = () => bring(async cache => {
    const answer = await fetch(folder, {cache}), text = await answer.text();
    if (!text.includes(`"${version}"`) || !text.includes("</html>")) throw new Error("the server has another version");
    return new Response(text, answer);
}, page, page);

const lacking = async parts => {
    const here = new Set((await (await caches.open(folder)).keys()).map(({url}) => url));
    return parts.filter(part => !here.has(addressOf(part)));
};
const bringParts = async (parts, areWanted = () => true) => {
    const left = await lacking(parts);
    while (left.length && areWanted()) {
        await turn();
        await Promise.all(left.splice(0, 8).map(bringPart));
    }
};
const bringRest = async () => {
    if (Date.now() < await (await caches.match(full))?.text()) return;
    await bringParts(await partsOf(page), () => {
        const {type, saveData} = navigator.connection || {};
        return type !== "cellular" && !saveData;
    });
};

const bringAll = async () => {
    await turn();
    await bringPage();
    await bringParts(await namedIn(page));
    const start = await partsOf(page, START);
    await bringParts(start);
    await bringRest();
    await (await caches.open(folder)).add("phone.png");
    if ((await lacking(start)).length) throw new Error("what is earned took their room");  // see kept.js
    skipWaiting();  // WebKit forgets a version that waits for the next start
};

const forget = async (pages, which) => {
    for (const each of pages) await caches.delete(each);
    const others = (await caches.keys()).filter(isPage), all = others.map(other => partsOf(other, which).catch(() => []));
    const needed = new Set((await Promise.all(all)).flat().map(addressOf)), parts = await caches.open(folder);
    for (const {url} of await parts.keys())
        if (url.startsWith(addressOf("")) && !needed.has(url)) await parts.delete(url);
};

// On a full phone, for what is earned. A version that plays keeps its start. More than a start comes again after a week.
const full = folder + "full";
let plays = false;
const makeRoom = async problem => {
    await (plays ? forget([], START) : forget([page]));
    await (await caches.open(folder)).put(full, new Response(Date.now() + 6e8));
    throw problem;
};

// Not before the next start: a page of the older version may have played on.
const tidy = async () => {
    const names = await caches.keys(), pages = names.filter(isPage), older = pages.indexOf(page);
    if (older > 0) await forget(pages.slice(0, older));
    // The first versions had names for theirs that others may have, too.
    for (const name of names) {
        if (!/^\w{32}$/.test(name) || !await caches.match(folder + "files.txt", {cacheName: name})) continue;
        const content = await caches.open("content");
        for (const {url} of await content.keys()) if (url.startsWith(folder + "content/")) await content.delete(url);
        if (!(await content.keys()).length) await caches.delete("content");
        await caches.delete(name);
    }
};

const answer = async request => {
    const isOurs = request.mode === "navigate" && request.url.split(/index\.html|[?#]/)[0] === folder;
    const copy = await caches.match(isOurs ? page : request);
    if (copy || !isOurs) return copy || fetch(request);
    // Without a copy: the browser may remember the page of an earlier version.
    return fetch(request, {cache: "no-cache"}).catch(() => fetch(request));
};

// A store's app has all its files. There the copy that an earlier version has made gives way at once: see kept.js.
const isApp = /; wv\)/.test(navigator.userAgent);
addEventListener("install", event => event.waitUntil(isApp ? skipWaiting() : bringAll()));
addEventListener("fetch", event => {
    if (event.request.mode === "navigate") {
        plays = true;
        event.waitUntil(tidy().then(bringRest).catch(() => {}));  // after the next start it goes on
    }
    event.respondWith(answer(event.request));
});
