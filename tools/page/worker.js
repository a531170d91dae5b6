// From the home screen the app plays without a network, too. A version of it comes here whole or not at all, and begins
// with the next start. What came before an interruption stays: it goes on from there.

const version = "VERSION", parts = {PARTS};  // with their sums: `build.sh` puts them here

// Pictures and sounds never change under their address: all versions share them.
const content = caches.open("content");
const addresses = async program => {
    const list = await (await caches.open(program)).match("files.txt");
    return (await list.text()).match(/.+/g).map(line => {
        const [, sum, name] = line.match(/^(\w+) (?:\d+ \d+ )?(.*)/);  // see list.cpp
        return new URL(`content/${name}?${sum}`, location).href;
    });
};

// The start of a page, and what it fetches later, go first.
let busy = Date.now() + 20000;
new BroadcastChannel("fetches").onmessage = () => { busy = Math.max(busy, Date.now() + 3000); };
const turn = async () => {
    while (Date.now() < busy) await new Promise(then => setTimeout(then, 500));
    const {type, saveData} = navigator.connection || {};
    if (type === "cellular" || saveData) throw new Error("not over a mobile network");
};

// The server may just be getting another version, and the browser remember what it had before.
const bring = async (address, sum, kept) => {
    for (const cache of ["default", "reload"]) {
        const answer = await fetch(address, {cache});
        const found = await crypto.subtle.digest("SHA-256", await answer.clone().arrayBuffer());
        const digits = Array.from(new Uint8Array(found), byte => byte.toString(16).padStart(2, "0"));
        if (digits.join("").startsWith(sum)) return kept.put(address, answer).catch(makeRoom);
    }
    throw new Error(`the server has another ${address}`);
};

const bringAll = async () => {
    await turn();
    const program = await caches.open(version), shared = await content;
    await Promise.all(Object.entries(parts).map(([name, sum]) => bring(name, sum, program)));
    const here = new Set((await shared.keys()).map(({url}) => url));
    const lacking = (await addresses(version)).filter(address => !here.has(address));
    while (lacking.length) {
        await turn();
        await Promise.all(lacking.splice(0, 8).map(address => bring(address, address.split("?")[1], shared)));
    }
    await turn();  // a page that just begins would get parts of both versions
    skipWaiting();  // WebKit forgets a version that waits for the next start
};

const forget = async versions => {
    const others = (await caches.keys()).filter(name => name !== "content" && !versions.includes(name));
    const needed = new Set((await Promise.all(others.map(other => addresses(other).catch(() => [])))).flat());
    for (const each of versions) await caches.delete(each);
    for (const {url} of await (await content).keys()) if (!needed.has(url)) await (await content).delete(url);
};

// On a full phone, for what is earned.
const makeRoom = async problem => {
    await forget([version]);
    throw problem;
};

// Not before the next start: a page of the older version may have played on.
const tidy = async () => {
    const programs = (await caches.keys()).filter(name => name !== "content"), older = programs.indexOf(version);
    if (older > 0) await forget(programs.slice(0, older));
};

const answer = async request =>
    await (await caches.open(version)).match(request) || await (await content).match(request) || fetch(request);

addEventListener("install", event => event.waitUntil(bringAll()));
addEventListener("fetch", event => {
    if (event.request.mode === "navigate") event.waitUntil(tidy());
    event.respondWith(answer(event.request));
});
