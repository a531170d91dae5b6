// The browser decodes and mixes on threads of its own.

const sounds = {
    context: new (window.AudioContext || webkitAudioContext)(),
    last: 0,
    samples: new Map(),  // by number: `bring` fetches them once; as soon as they are there, they are its `buffer`
    playing: new Map(),
    waiting: [],
    turn: Promise.resolve(),

    // Music comes when it is to be heard. All others come before that, one after another: pictures don't wait for them.
    // The newest is the first of them: the click of the start screen, the sounds of the game that has just opened.
    add(part, isMusic) {
        const number = ++sounds.last, sound = {};
        sound.bring = () => sound.coming = sound.coming || bring(part, 2)
            .then(bytes => new Promise((done, failed) =>  // after an empty one WebKit decodes none
                bytes.length ? sounds.context.decodeAudioData(bytes.buffer, done, failed) : failed()))
            .then(buffer => sound.buffer = buffer)
            .catch(problem => { sound.coming = undefined; throw problem; });  // the next time it is asked for again
        sounds.samples.set(number, sound);
        if (isMusic) return number;
        sounds.waiting.push(number);
        sounds.turn = sounds.turn.then(() => sounds.samples.get(sounds.waiting.pop())?.bring()).catch(() => {});
        return number;
    },

    // In seconds.
    start(number, from, length, passes, volume) {
        const {context, playing} = sounds, isEndless = passes < 0, asked = context.currentTime;
        const name = ++sounds.last, source = context.createBufferSource(), gain = context.createGain();
        gain.gain.value = volume;
        source.connect(gain).connect(context.destination);
        source.onended = () => { gain.disconnect(); playing.delete(name); };
        playing.set(name, {source, gain, isEndless});
        const begin = (buffer, at) => {
            if (!playing.has(name)) return;
            source.buffer = buffer;
            source.loop = passes !== 1;
            source.loopStart = from;
            source.loopEnd = length;
            // For so long, not until some time: the clock that a page sees is late.
            source.start(0, at, isEndless ? undefined : Math.max(passes * (length - from) + from - at, 0));
        };
        const sound = sounds.samples.get(number);
        // The app doesn't wait for it: one that comes late is heard from where it would be by now. Music may come much later.
        const late = () => playing.has(name) && sound.bring()
            .then(buffer => begin(buffer, passes === 1 ? from + context.currentTime - asked : from))
            .catch(() => isEndless ? soon(5000).then(late) : playing.delete(name));
        // Within this round: what is left of a long one would cost the sound its first tones.
        if (sound.buffer) begin(sound.buffer, from);
        else late();
        // The browser takes a moment to begin after the first touch. What is older by then isn't heard any more.
        if (!isEndless && !sounds.areHeard()) setTimeout(() => sounds.areHeard() || sounds.stop(name), 500);
        return name;
    },

    // Before the first touch and during a call they aren't, and the clock stands still: a fade would be heard after it.
    areHeard: () => sounds.context.state === "running",

    // Gliding: a jump would be heard as a click.
    setVolume(name, volume) {
        const {context, playing} = sounds, seconds = sounds.areHeard() ? 0.02 : 0;
        playing.get(name)?.gain.gain.setTargetAtTime(volume, context.currentTime, seconds);
    },

    stop(name) {
        const stopped = sounds.playing.get(name);
        if (!stopped) return;
        stopped.isEndless = false;
        sounds.setVolume(name, 0);
        if (stopped.source.buffer) stopped.source.stop(sounds.context.currentTime + (sounds.areHeard() ? 0.1 : 0));
        else sounds.playing.delete(name);
    },
};

// A call takes the sound away. After it only what is endless goes on: the rest of a sentence would come too late.
sounds.context.onstatechange = () => {
    if (sounds.areHeard()) return;
    for (const [name, {isEndless}] of sounds.playing) if (!isEndless) sounds.stop(name);
};

for (const touch of ["pointerdown", "pointerup", "touchend", "keydown"])
    addEventListener(touch, () => sounds.areHeard() || sounds.context.resume(), true);

// After a while away an iPhone's may stand still for good: interrupted, or though it says that it runs. Halted, it can be
// woken. Not in the same moment: other browsers with WebKit may then hang. But an interrupted one never tells that it has
// halted. During a call it can't be woken: so this tries again every five seconds.
const watchClock = (before, times) => {
    const {context} = sounds, now = context.currentTime;
    if (times % 10 === 2) {
        context.suspend();
        setTimeout(() => context.resume(), 500);
    }
    const stands = now === before && context.state !== "suspended" && !document.hidden;
    setTimeout(watchClock, 500, now, stands ? times + 1 : 0);
};
watchClock();
