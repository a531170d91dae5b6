// The program is compiled once: for the page, and for two threads of the browser's that decode pictures beside it.

// To get the graphics takes a while: the program comes meanwhile.
const graphics = Module.canvas.getContext("webgl2", {alpha: false, antialias: false, depth: false, stencil: true});
if (!graphics) {
    say("Dashway can't draw here: this browser lacks WebGL 2, or has it switched off.");
    say = () => {};  // what else it lacks doesn't matter
}
// The system may take it at any time, and gives it back only to who asks for that. The app can't begin without it: so
// this is the last thing that it waits for.
Module.canvas.addEventListener("webglcontextlost", event => event.preventDefault());
// Older iPhones show nothing of the new one until the canvas is laid out anew.
Module.canvas.addEventListener("webglcontextrestored", () => {
    canvas.style.display = "none";
    canvas.getBoundingClientRect();
    canvas.style.display = "";
});
Module.preRun.push(async () => {
    addRunDependency("graphics");
    do await soon(20); while (runDependencies > 1 || graphics?.isContextLost());
    removeRunDependency("graphics");
});

const program = coming["dashway.wasm"];
program.catch(problem => setTimeout(() => { throw problem; }));  // an error like any other: the page says so
Module.instantiateWasm = (imports, ready) => {
    program.then(compiled => WebAssembly.instantiate(compiled, imports)).then(ready);
    return {};
};

// Browsers' compilers fail once in a while, most of all WebKit's. The program would stand still for good, amid what it did:
// so nothing enters it any more, and the page begins anew as soon as it can be loaded.
const endFailure = async ({error, reason = error}) => {
    if (!(reason instanceof WebAssembly.RuntimeError)) return;
    getWasmTableEntry = () => () => {};
    await Module.written?.();
    do await soon(); while (!await isPageThere("default"));
    restart();
};
for (const type of ["error", "unhandledrejection"]) addEventListener(type, endFailure);

// Without a network, WebKit gives a thread's scripts to the page only.
const script = name => coming[name].then(bytes => URL.createObjectURL(new Blob([bytes], {type: "text/javascript"})));
const begins = Promise.all([program, script("dashway.js")]), decoder = script("decoder.js");

const pictures = {
    // By number: the pixels as the graphics side takes them, and where the picture is painted. Null until it comes.
    decoded: new Map(),
    last: 0,

    decode(file) {
        const number = ++pictures.last;
        pictures.threads[number % pictures.threads.length].then(thread => thread.postMessage({number, file}, [file.buffer]));
        pictures.decoded.set(number, null);
        return number;
    },

    // Sent nowhere, the pixels are free at once: WebKit lets half a gigabyte of them gather.
    forget(number) {
        const picture = pictures.decoded.get(number), nowhere = new MessageChannel().port1;
        pictures.decoded.delete(number);
        nowhere.close();
        if (picture) nowhere.postMessage(null, [picture.pixels.buffer, picture.silhouette.buffer]);
    },

    threads: [1, 2].map(async () => {
        const thread = new Worker(await decoder);
        thread.postMessage(await begins);
        thread.onmessage = ({data}) => {
            if (pictures.decoded.has(data.number)) pictures.decoded.set(data.number, data);  // else nobody wants it now
        };
        return thread;
    }),
};
