// The browser decodes and mixes on threads of its own.

const sounds = {
    context: new (window.AudioContext || webkitAudioContext)(),
    last: 0,
    samples: new Map(),  // by number: a call that fetches them, and gives the same ones from then on
    playing: new Map(),
    turn: Promise.resolve(),

    // Music comes when it is to be heard. All others come before that, one after another: pictures don't wait for them.
    add(address, isMusic) {
        const number = ++sounds.last;
        let samples;
        const bring = () => samples = samples || content.fetch(address).then(
            bytes => new Promise((done, failed) => sounds.context.decodeAudioData(bytes.buffer, done, failed)));
        sounds.samples.set(number, bring);
        if (!isMusic) sounds.turn = sounds.turn.then(() => sounds.samples.has(number) && bring()).catch(() => {});
        return number;
    },

    // In seconds. What comes before the first touch isn't heard later, except for music.
    start(number, from, length, passes, volume) {
        const {context, playing} = sounds, isEndless = passes < 0, asked = context.currentTime;
        if (context.state !== "running" && !isEndless) return 0;
        const name = ++sounds.last, source = context.createBufferSource(), gain = context.createGain();
        gain.gain.value = volume;
        source.connect(gain).connect(context.destination);
        source.onended = () => { gain.disconnect(); playing.delete(name); };
        playing.set(name, {source, gain});
        sounds.samples.get(number)().then(buffer => {
            if (!playing.has(name)) return;
            source.buffer = buffer;
            source.loop = passes !== 1;
            source.loopStart = from;
            source.loopEnd = length;
            // The app doesn't wait for it: one that comes late is heard from where it would be by now.
            source.start(0, passes === 1 ? from + context.currentTime - asked : from);
            if (!isEndless) source.stop(asked + passes * (length - from));
        }).catch(() => playing.delete(name));
        return name;
    },

    // Gliding: a jump would be heard as a click.
    setVolume(name, volume) {
        const playing = sounds.playing.get(name);
        if (playing) playing.gain.gain.setTargetAtTime(volume, sounds.context.currentTime, 0.02);
    },

    stop(name) {
        const stopped = sounds.playing.get(name);
        if (!stopped) return;
        sounds.setVolume(name, 0);
        sounds.playing.delete(name);
        if (stopped.source.buffer) stopped.source.stop(sounds.context.currentTime + 0.1);
    },
};

// It keeps silent until the page is touched, and again after a call.
for (const touch of ["pointerdown", "pointerup", "touchend", "keydown"])
    addEventListener(touch, () => sounds.context.state === "running" || sounds.context.resume(), true);
