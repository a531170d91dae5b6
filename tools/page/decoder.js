// Decodes pictures beside the game, by a program of its own.

let begun;

const begin = ([compiled, script]) => new Promise(ready => {
    self.Module = {
        noInitialRun: true,
        instantiateWasm: (imports, instantiated) => {
            WebAssembly.instantiate(compiled, imports).then(instantiated);
            return {};
        },
        onRuntimeInitialized: ready,
    };
    importScripts(script);
});

// First comes the program, then a picture at a time.
onmessage = async ({data}) => {
    if (!begun) return begun = begin(data);
    await begun;
    Module.file = data.file;
    Module.answer = (pixels, silhouette) =>
        postMessage({number: data.number, pixels, silhouette}, [pixels.buffer, silhouette.buffer]);
    Module._decodePicture(data.file.length);
};
