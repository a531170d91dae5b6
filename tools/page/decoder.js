// Decodes pictures beside the game, by a program of its own.

let begun;

const begin = ([compiled, script]) => new Promise((ready, failed) => {
    self.Module = {
        noInitialRun: true,
        instantiateWasm: (imports, instantiated) => {
            WebAssembly.instantiate(compiled, imports).then(instantiated).catch(failed);
            return {};
        },
        onRuntimeInitialized: ready,
    };
    importScripts(script);
});

// First comes the program, then a picture at a time. Without pixels the page decodes it itself.
onmessage = async ({data}) => {
    if (!begun) return begun = begin(data);
    const answer = (pixels, silhouette) =>
        postMessage({number: data.number, pixels, silhouette}, [pixels.buffer, silhouette.buffer]);
    try {
        await begun;
        Object.assign(Module, {file: data.file, answer});
        Module._decodePicture(data.file.length);
    } catch (problem) {
        answer(new Uint8Array(), new Uint8Array());
        console.warn(`The page decodes a picture itself: ${problem}`);
    }
};
