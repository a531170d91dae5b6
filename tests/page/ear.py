"""Hears how much the page plays of a tone."""
import time

TONE = 0.3  # seconds
JS = f"""
const {{context}} = sounds, rate = context.sampleRate, buffer = context.createBuffer(1, {TONE} * rate, rate);
buffer.getChannelData(0).fill(1);
sounds.samples.set("tone", {{buffer}});
window.heard = 0;
const listen = `registerProcessor("ear", class extends AudioWorkletProcessor {{
    process([[wave]]) {{
        const heard = wave ? wave.filter(value => value).length : 0;
        if (heard) this.port.postMessage(heard);
        return true;
    }}
}})`;
return context.audioWorklet.addModule(URL.createObjectURL(new Blob([listen], {{type: "text/javascript"}}))).then(() => {{
    const ear = new AudioWorkletNode(context, "ear");
    ear.port.onmessage = ({{data}}) => {{ heard += data / rate; }};
    ear.connect(context.destination);
    window.playTone = times => {{
        Object.defineProperty(context, "destination", {{value: ear, configurable: true}});
        sounds.start("tone", 0, {TONE}, times, 0.1);
        delete context.destination;
    }};
    return 0;
}})""".replace("\n", " ")


class Ear:
    def __init__(self, browser):
        self.browser = browser
        browser.js(JS)

    def hears_touch(self, touch):
        """The tone that is played in the round after it."""
        self.do("addEventListener('touchend', () => requestAnimationFrame(() => playTone(1)), {once: true})")
        return self.hears(touch)

    def hears_long_round(self):
        return self.hears(lambda: self.do("playTone(1); for (const end = Date.now() + 100; Date.now() < end;)"))

    def hears_after_call(self):
        """The rest of a tone that is played nine times."""
        self.do("playTone(9); setTimeout(() => sounds.context.suspend(), 200)")
        time.sleep(1)
        return self.hears(lambda: self.do("sounds.context.resume()"), 0, patience=1)

    def hears(self, act, least=0.95 * TONE, patience=10):
        before, end = self.heard(), time.time() + patience
        act()
        while self.heard() - before <= least and time.time() < end:
            time.sleep(0.1)
        return self.heard() - before > least

    def heard(self):
        return float(self.browser.js("return heard"))

    def do(self, what):
        self.browser.js(what + "; return 0")
