// From the home screen the app plays without a network, too. A version of it comes here whole or not at all, and begins
// with the next start. What came before an interruption stays: it goes on from there.

const version = "SUM";  // of its index.html: build.sh puts it here

// Other pages at this host may have caches, too: ours are called by this folder. Each version has one for its page, and
// all share one for the parts.
const folder = new URL(".", location).href, addressOf = part => `${folder}parts/${part}`;
const pageOf = sum => `${folder}?${sum}`, isPage = name => name.startsWith(pageOf("")), page = pageOf(version);

// The page names some, and among them is the list of all others.
const namedIn = async address => (await (await caches.match(address)).text()).match(/\w{64}\.\w+/g);
const partsOf = async page => {
    const parts = await namedIn(page);
    return parts.concat(await namedIn(addressOf(parts.find(part => part.endsWith(".txt")))));
};

// The start of a page, and what it fetches later, go first.
let busy = Date.now() + 20000;
new BroadcastChannel("fetches").onmessage = () => { busy = Math.max(busy, Date.now() + 3000); };
const turn = async () => {
    while (Date.now() < busy) await new Promise(then => setTimeout(then, 500));
    const {type, saveData} = navigator.connection || {};
    if (type === "cellular" || saveData) throw new Error("not over a mobile network");
};

// The server may just be getting another version, and the browser remember half a file.
const bring = async (address, sum, kept, name) => {
    const digest = btoa(sum.slice(0, 64).replace(/../g, digits => String.fromCharCode("0x" + digits)));
    const ask = cache => fetch(address, {cache, integrity: "sha256-" + digest});
    const answer = await ask("force-cache").catch(() => ask("reload"));
    // Some hosts lead to their index.html: browsers begin no page with an answer that was led elsewhere.
    const own = answer.redirected ? new Response(answer.body, answer) : answer;
    await (await caches.open(kept)).put(name, own).catch(makeRoom);
};

const lacking = async parts => {
    const here = new Set((await (await caches.open(folder)).keys()).map(({url}) => url));
    return parts.filter(part => !here.has(addressOf(part)));
};
const bringParts = async parts => {
    const left = await lacking(parts);
    while (left.length) {
        await turn();
        await Promise.all(left.splice(0, 8).map(part => bring(addressOf(part), part, folder, addressOf(part))));
    }
};

const bringAll = async () => {
    await turn();
    await bring(folder, version, page, page);
    await bringParts(await namedIn(page));
    const parts = await partsOf(page);
    await bringParts(parts);
    await (await caches.open(folder)).add("phone.png");
    if ((await lacking(parts)).length) throw new Error("what is earned took their room");  // see kept.js
    skipWaiting();  // WebKit forgets a version that waits for the next start
};

const forget = async pages => {
    for (const each of pages) await caches.delete(each);
    const others = (await caches.keys()).filter(isPage), all = others.map(other => partsOf(other).catch(() => []));
    const needed = new Set((await Promise.all(all)).flat().map(addressOf)), parts = await caches.open(folder);
    for (const {url} of await parts.keys())
        if (url.startsWith(addressOf("")) && !needed.has(url)) await parts.delete(url);
};

// On a full phone, for what is earned.
const makeRoom = async problem => {
    await forget([page]);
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
    return await caches.match(isOurs ? page : request) || fetch(request);
};

addEventListener("install", event => event.waitUntil(bringAll()));
addEventListener("fetch", event => {
    if (event.request.mode === "navigate") event.waitUntil(tidy());
    event.respondWith(answer(event.request));
});
