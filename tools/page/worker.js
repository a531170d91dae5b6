// Keeps what came over the network: then the page plays without one. The parts of a program fit only each other: they
// come all or none, and a new program begins once no page of the old one is open. A picture or sound never changes
// under its address.

const program = "VERSION";  // `phone` puts its sum here
const parts = ["./", "content.js", "kept.js", "keyboard.js", "sound.js", "program.js", "decoder.js", "dashway.js",
    "dashway.wasm", "files.txt", "Andika-Regular.ttf", "app.webmanifest", "phone.png"];

addEventListener("install", event => event.waitUntil((async () => {
    const kept = await caches.open(program);
    await kept.addAll(parts.map(part => new Request(part, {cache: "no-cache"})));
})()));

addEventListener("activate", event => event.waitUntil((async () => {
    for (const name of await caches.keys()) if (name !== program && name !== "content") await caches.delete(name);
    const list = await (await caches.match("files.txt")).text(), sums = new Set(list.match(/^\w+/gm));
    const content = await caches.open("content");
    for (const request of await content.keys())
        if (!sums.has(new URL(request.url).search.slice(1))) await content.delete(request);
    await clients.claim();
})()));

addEventListener("fetch", event => event.respondWith((async () => {
    const {request} = event, isContent = request.url.includes("/content/");
    const kept = await caches.open(isContent ? "content" : program);
    const known = await kept.match(request);
    if (known) return known;
    const answer = await fetch(request);
    if (answer.ok && isContent) event.waitUntil(kept.put(request, answer.clone()).catch(() => {}));  // a full phone
    return answer;
})()));
