// From the home screen the app plays without a network, too: from a copy in the phone, whose states are in README.md. This
// worker brings the start of the newest version there, and answers with the page of the last one that has come. It is the
// same for all versions: a page that begins while one worker takes another's place may hang for ever.

const folder = new URL(".", location).href, icon = folder + "phone.png", addressOf = part => `${folder}parts/${part}`;

const lacking = async (copy, parts) => {
    const here = new Set((await copy.keys()).map(({url}) => url));
    return parts.filter(part => !here.has(addressOf(part)));
};

// Some networks stand still.
const limit = async ask => {
    const asked = new AbortController(), late = setTimeout(() => asked.abort(), 200000);
    try {
        return await ask(asked.signal);
    } finally {
        clearTimeout(late);
    }
};

// Mostly from what the browser remembers, which may be half a file.
const bring = (copy, part) => limit(async signal => {
    const sum = part.slice(0, 64).replace(/../g, digits => String.fromCharCode("0x" + digits));
    const ask = cache => fetch(addressOf(part), {cache, integrity: "sha256-" + btoa(sum), signal});
    const answer = await ask("force-cache").catch(() => ask("reload"));
    await copy.delete(addressOf(part));  // see addToCopy in home.js
    await copy.put(addressOf(part), answer);
});

const askHost = () => limit(async signal => {
    const answer = await fetch(folder, {cache: "no-store", signal});
    return [await answer.text(), answer];
});

// What came before an interruption stays: the next try goes on from there. One part after another, as a child may wait for
// others meanwhile. The page comes last, and so tells that all that it names is here.
const bringStart = async () => {
    const [page, answer] = await askHost(), copy = await caches.open(folder);
    const start = page.includes("</html>") && page.match(/\w{64}\.\w+/g);
    if (!start) throw new Error("this is half a page, or a café's own");
    for (const part of await lacking(copy, start)) await bring(copy, part);
    const before = await copy.match(folder).then(kept => kept.text()).catch(() => {});
    if (before === page) return;
    await copy.add(icon);
    if ((await lacking(copy, start)).length) throw new Error("what is earned took their room");  // see home.js
    if (!before) await copy.delete(folder);  // as in bring
    await copy.put(folder, new Response(page, answer));  // some hosts lead to it: browsers begin no page with such an answer
};
let brings;
const bringOnce = () => brings = brings || bringStart().finally(() => { brings = undefined; });

// A store's app has all its files. There the copy that an earlier version has made gives way at once: see home.js.
const isApp = /; wv\)/.test(navigator.userAgent);
addEventListener("install", event => event.waitUntil(Promise.resolve(isApp || bringOnce()).then(() => skipWaiting())));
addEventListener("message", event => event.waitUntil(bringOnce().catch(() => {})));  // see askWorker in index.html

// By its address alone: some hosts say that their answers vary from browser to browser.
addEventListener("fetch", event => {
    const {mode, url} = event.request, isPage = mode === "navigate" && url.split(/index\.html|[?#]/)[0] === folder;
    if (isPage || url === icon) event.respondWith(answer(event.request, isPage ? folder : icon));
});
const answer = async (request, address) => {
    const kept = await caches.match(address, {cacheName: folder});
    // As in index.html. But in a worker Chromes up to 119 read an empty file, and no error.
    const bytes = await kept?.blob().then(whole => whole.arrayBuffer()).catch(() => {});
    if (bytes?.byteLength) return new Response(bytes, kept);
    // The browser may remember the page of an earlier version.
    return fetch(request, {cache: "no-cache"}).catch(() => fetch(request));
};
