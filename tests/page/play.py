#!/usr/bin/python3
"""play.py [GAME...]: plays build/page/bin in Chromium and WebKit, by touches. Without names it plays all games."""
import contextlib
import os
import pathlib
import shutil
import signal
import sys
import tempfile
import threading
import time
import xml.etree.ElementTree as xml

TOP = pathlib.Path(__file__).parents[2]
sys.path.append(str(TOP / "tools/page"))
import version
from browsers import DENSITY, WIDTH, Chromium, WebKit
from child import START, Child
from ear import Ear
from serve import Page, Server

SITE = TOP / "build/page/bin"
PICTURES = TOP / "build/page/failed"
FOLDER = "/games/dashway"
TOMORROW = "<script>if (location.hash) { const now = Date.now; Date.now = () => now() + 864e5; }</script>"
GRAPHICS_LATE = """<script>canvas.getContext = (...how) => {
    delete canvas.getContext;
    const graphics = canvas.getContext(...how), way = graphics.getExtension("WEBGL_lose_context");
    way.loseContext();
    setTimeout(() => way.restoreContext(), 5000);
    return graphics;
}</script>"""


def part(name):
    """What the page calls a file of the app."""
    return next(line.split()[0] for line in (TOP / "build/page/files.txt").read_text().splitlines() if line.endswith(name))


class Phone(Page):
    """What the server sends goes over a phone's network. It is old, and nobody says how long it holds: browsers keep
    it for long. The page's folder shows it without the slash at its end, and with one leads to its index.html."""

    def do_GET(self):
        server, self.directory = self.server, str(self.server.site)
        self.close_connection = server.network == "none"
        if server.network == "none":
            return
        if self.path == FOLDER + "/":
            return self.lead(FOLDER + "/index.html")
        self.path = self.path.removeprefix(FOLDER) or "/index.html"
        if self.path.endswith(server.lacks):
            return self.send_error(404)
        while self.path.endswith(server.holds):
            time.sleep(1)
        if self.path.startswith("/parts/") and server.wrong:
            return self.answer_wrongly(server.wrong.pop())
        super().do_GET()

    def lead(self, address):
        self.send_response(302)
        self.send_header("Location", address)
        self.send_header("Content-Length", 0)
        self.end_headers()

    def answer_wrongly(self, how):
        if how in (404, 500):
            return self.send_error(how)
        self.send_response(200)  # with a café's page, whole or not
        self.send_header("Content-Length", how)
        self.end_headers()
        self.wfile.write(b"<h1>")
        self.close_connection = True

    def send_header(self, name, value):
        if name != "Cache-Control":
            super().send_header(name, value)

    def end_headers(self):
        if self.server.forgets:
            super().send_header("Cache-Control", "no-store")
        super().end_headers()

    def date_time_string(self, changed=None):
        return super().date_time_string(changed and changed - 1e7)

    def setup(self):
        super().setup()
        self.send, self.wfile.write = self.wfile.write, self.write

    def write(self, content):
        for at in range(0, len(content), 20000):
            if self.server.network == "slow":  # a megabyte a second
                with self.server.wire:
                    time.sleep(0.02)
            self.send(content[at:at + 20000])


class Afternoon(threading.Thread):
    """In one browser; each step passes or fails."""
    talk = threading.Lock()

    def __init__(self, Browser, games, cards):
        super().__init__(daemon=True)
        self.Browser, self.games, self.cards, self.failures = Browser, games, cards, 0
        self.kept = tempfile.TemporaryDirectory()
        self.server = Server(("localhost", 0), Phone)
        self.address = f"http://localhost:{self.server.server_port}{FOLDER}"
        self.server.network, self.server.wire, self.server.site, self.server.forgets = "quick", threading.Lock(), SITE, False
        self.profile = self.kept.name
        self.server.lacks, self.server.holds = part("click.mp3"), part("games/cards.xml")
        self.server.wrong = 5 * [404, 500, 4, 9999]
        threading.Thread(target=self.server.serve_forever, daemon=True).start()

    def run(self):
        self.step("the start, with wrong answers at first", self.begin)
        self.step("back from a tent that doesn't come, and all sounds but one", self.do_without)
        self.step("what is heard from the first touch on", self.listen)
        self.step("what a race has earned outlives a kill", self.earn_and_kill)
        self.step("a game whose pictures no thread decodes", self.fail_threads)
        self.step("a newer version takes this one's place", self.update)
        self.step("another page takes over until this one is touched", self.give_way)
        self.step("keyboard and sharing, after the graphics were lost", self.use_phone)
        for game in self.games:
            self.server.network = "slow"
            self.step(game, lambda: self.child.visit(game, self.cards))
        self.step("a laundry, and a pizza with its gift, whose ends come without a network", self.end_offline)
        self.step("a race and another one without a network", self.race_on)
        self.step("a start without a network", self.start_offline)
        self.step("the second day from the home screen, and a race, without a network", self.race_tomorrow)
        self.step("a copy whose program and page the phone has spoilt, and a picture beside the coins", self.spoil_copy)
        self.step("a newer version at home", self.update_at_home)
        self.step("a full phone", self.fill_phone)
        self.step("a race in the app from a store", self.play_iphone_app if self.Browser is WebKit else self.play_android_app)
        self.browser.kill()

    def step(self, name, play):
        start, problem = time.time(), ""
        try:
            play()
            self.child.look()
        except Exception as failure:
            problem = f"\n    {failure}"
        with self.talk:
            print("FAILED" if problem else "passed",
                  f"{self.Browser.__name__}: {name}, {time.time() - start:.0f} s{problem}", flush=True)
        if problem:
            self.failures += 1
            with contextlib.suppress(TimeoutError):  # a page that hangs shows nothing
                self.browser.save_picture(PICTURES / f"{self.Browser.__name__} {name}.png")
            self.server.network = "quick"
            self.browser.kill()
            self.begin()

    def begin(self, slash=""):
        self.browser = self.Browser(self.profile)
        self.child = Child(self.browser, self.address + slash)

    def do_without(self):
        """By a child who taps at once, on a network that stands still."""
        self.child.until("the way to the tent", lambda seen: seen["scene"] != START,
                         lambda seen: self.child.tap(seen, "activity_selection"))
        self.child.until("the way back", lambda seen: seen["scene"] == START)
        self.server.lacks = self.server.holds = ()
        self.browser.complaints()  # of what it lacked
        self.child.until("the other sounds", lambda seen: self.child.has(
            "[...sounds.samples.values()].filter(sound => sound.buffer).length > 5"))

    def listen(self):
        ear = Ear(self.browser)
        assert ear.hears_touch(lambda: self.child.slide((0.5, 0.95), (0.5, 0.95))), "the first touch makes no sound"
        assert ear.hears_long_round(), "a sound has lost its beginning"
        assert not ear.hears_after_call(), "the rest of a sound comes after a call"

    def earn_and_kill(self):
        coins = self.child.earn()
        # Once it may have begun anew meanwhile, as the browser's compiler had failed: then it knows another page.
        assert not self.rests_alone(coins) or not self.rests_alone(coins), "the only page rests as if another one had begun"

    def rests_alone(self, coins):
        """After a kill, when a full phone forgets what the page has noted."""
        time.sleep(1)  # it may lose half a second
        noted = self.browser.js("return localStorage.lastBegun")
        self.browser.kill()
        self.begin()
        assert self.child.look()["coins"] >= coins, f"of {coins} coins {self.child.look()['coins']} are left"
        self.browser.js(f"localStorage.lastBegun = {noted}; dispatchEvent(new Event('storage')); return 0")
        return self.child.has("document.hidden")

    def fail_threads(self):
        """They get files that make them fail, until the app itself fails: then the page begins anew."""
        self.browser.js("const post = Worker.prototype.postMessage;"
                        "Worker.prototype.postMessage = function({number}) { post.call(this, {number, file: [1n]}); }")
        self.child.visit(self.cards[0], self.cards)
        self.browser.js("window.isOld = 'yes'; getWasmTableEntry = () => {"
                        "    throw new WebAssembly.RuntimeError('Out of bounds memory access'); }; return 0")
        time.sleep(3)
        self.child.until("the start screen", lambda seen: seen["scene"] == START)
        assert not self.child.has("window.isOld"), "the app stands still"

    def give_way(self):
        """To another page, which begins as kept.js does. The clock was ahead when this one began."""
        coins = self.child.look()["coins"]
        self.browser.js("const other = document.body.appendChild(document.createElement('iframe'));"
                        "other.contentWindow.localStorage.lastBegun = 1; window.isOld = 'yes'")
        self.child.until("the page anew", lambda seen: not self.child.has("window.isOld"),
                         lambda seen: self.child.slide((0.5, 0.95), (0.5, 0.95)))
        seen = self.child.until("the start screen", lambda seen: seen["scene"] == START)
        assert seen["coins"] == coins, f"of {coins} coins the page anew has {seen['coins']}"

    def update(self):
        """The server no longer has what the next game needs. The system takes the graphics while that version loads."""
        coins = self.child.look()["coins"]
        self.server.site = pathlib.Path(self.kept.name, "newer")
        version.make(SITE, self.server.site, "newer")
        page = self.server.site / "index.html"
        page.write_text(page.read_text() + GRAPHICS_LATE + TOMORROW)  # some hosts add lines to each page
        self.child.until("the newer version", lambda seen: self.child.has("window.Module && version === 'newer'"),
                         lambda seen: self.child.tap(seen, "activity_selection", self.cards[1]))
        seen = self.child.until("the start screen", lambda seen: seen["scene"] == START)
        assert seen["coins"] >= coins, f"of {coins} coins the newer version has {seen['coins']}"

    def use_phone(self):
        """Its keyboard, and its sheet of apps; the system takes the graphics and gives them back, and the sound stands still."""
        self.show_desktop_site()
        self.lose_graphics(0.1)
        self.child.lay_palm_on("play_control")
        time.sleep(1)
        assert self.child.look()["scene"] == START, "a palm has tapped a button"
        self.lose_graphics(1)  # WebKit then makes no program to draw with: the first dialog needs one
        self.child.write("Grüße!")
        for state in "running", "interrupted":
            self.halt_sound(state)
        store = "apps.apple.com" if self.Browser is WebKit else "play.google.com"
        assert store in self.child.share(), f"what goes with a picture doesn't lead to {store}"
        self.child.back_to(START)

    def show_desktop_site(self):
        """Laid out twice as wide, and shown half as large. Nobody tells the page."""
        whole = f"canvas.width === {WIDTH * DENSITY} && canvas.clientWidth === "
        self.browser.js("Object.defineProperty(visualViewport, 'scale', {value: 0.5, configurable: true});"
                        "document.body.style = 'width: 200%; height: 200%'; return 0")
        self.child.until("a picture of that size, with no more pixels", lambda seen: self.child.has(f"{whole} {2 * WIDTH}"))
        self.browser.js("delete visualViewport.scale; document.body.style = ''; return 0")
        self.child.until("the size before", lambda seen: self.child.has(f"{whole} {WIDTH}"))

    def lose_graphics(self, seconds):
        self.browser.js("const way = canvas.getContext('webgl2').getExtension('WEBGL_lose_context');"
                        f"way.loseContext(); setTimeout(() => way.restoreContext(), {1000 * seconds})")

    def halt_sound(self, state):
        """Its clock stands, whatever it says. The page halts and wakes it, the first time in vain, as during a call. That it has
        halted it never tells. An ear would make WebKit hang there."""
        self.browser.js("const {context} = sounds; let isCall = true; return context.suspend().then(() => {"
                        f"    Object.defineProperty(context, 'state', {{value: '{state}', configurable: true}});"
                        "    context.resume = async () => {};"
                        "    context.suspend = () => {"
                        "        if (!isCall) for (const own of ['state', 'resume', 'suspend']) delete context[own];"
                        "        isCall = false; return new Promise(() => {}); };"
                        "    window.stood = context.currentTime; return 0; })")
        self.child.until("the sound", lambda seen: self.child.has("sounds.context.currentTime > window.stood"))

    def end_offline(self):
        for game, act, end in ("new_washer", self.child.wash, "done"), ("pizza", self.child.bake_and_eat, "gifts_scene"):
            self.server.network = "quick"
            self.child.back_to(START)
            self.child.open(game, self.cards)
            self.child.until("what is shown later", lambda seen: self.child.has("!content.bringsRest"))
            self.server.network = "none"
            self.child.hurry(4)
            self.child.until("the end", lambda seen: end in (seen["scene"], *seen["places"]), act, pause=0.1, patience=300)
            self.child.hurry(1)

    def race_on(self):
        """The first crash since the page was opened comes after the network has gone. A newer version waits for it."""
        self.server.network = "quick"
        self.child.back_to(START)
        self.child.race()
        time.sleep(5)  # what the race shows later comes meanwhile
        self.browser.js("beginAnew([])")
        self.child.until("a newer version", lambda seen: self.child.has("isReplaced"))
        self.server.network = "none"
        self.child.until("the end of the race", lambda seen: "replay_btn" in seen["places"],
                         lambda seen: self.child.tap(seen, "play_bt"))
        self.child.back_to(START)
        self.child.earn()

    def start_offline(self, slash=""):
        self.server.network = "none"
        self.browser.kill()
        self.begin(slash)

    def race_tomorrow(self):
        """The phone has only the start, and the browser remembers nothing: in time it forgets."""
        self.server.network, self.server.forgets = "quick", True
        self.browser.kill()
        self.profile += "/home"
        self.begin("/")
        self.browser.js("caches.open('another worker').then(kept => kept.put(folder, new Response('an older page'))); return 0")
        self.server.lacks = part("rewards/daily.png")
        assert self.put_at_home() == "redundant", "half of a start was taken"
        self.server.lacks = ()
        assert self.put_at_home() == "activated", "the start didn't come"
        time.sleep(3)  # until WebKit has noted it
        self.start_offline("/#tomorrow")
        if self.Browser is WebKit:
            self.browser.cut_off()
        self.child.until("the day's present", lambda seen: "day_0" in seen["places"])
        self.child.earn()

    def put_at_home(self):
        """As home.js does; how it ends."""
        self.browser.js("window.end = ''; navigator.serviceWorker.register('worker.js').then(({installing}) => {"
                        "    installing.onstatechange = () => { window.end = installing.state; }; })")
        self.child.until("the app at home", lambda seen: self.child.has("/redundant|activated/.test(window.end)"), patience=300)
        return self.browser.js("return window.end")

    def spoil_copy(self):
        """The next start has a network, and the one after it none. Then the coins are spoilt, too: `fill_phone` earns others."""
        self.server.network = "quick"
        coins = self.child.look()["coins"]
        self.keep("picture", "new Uint8Array(Float64Array.from({length: 2e4}, Math.random).buffer)")
        self.browser.kill()
        wholes = [file.read_bytes() for file in (*SITE.glob("parts/*.wasm"), self.server.site / "index.html")]
        files = [file for file in pathlib.Path(self.profile).rglob("*") if file.is_file()]
        for middle in (whole[len(whole) // 2:][:99] for whole in wholes):
            spoilt = [file for file in files if middle in file.read_bytes()]
            assert spoilt, "the phone keeps its copy in a way that this test doesn't know"
            for file in spoilt:
                file.write_bytes(file.read_bytes().replace(middle, bytes(99)))
        for picture in pathlib.Path(self.profile).rglob("*.indexeddb.blob/*/*/*"):  # only Chromium has files for them
            picture.unlink()
        self.begin("/")
        assert self.child.look()["coins"] >= coins, "a spoilt picture takes the coins along"
        self.browser.js("window.isWhole = false; setInterval(async () => {"
                        "    isWhole = Boolean(await caches.match(`parts/${parts['dashway.wasm']}`) && await keptPage()); }, 500)")
        self.child.until("the whole copy", lambda seen: self.child.has("isWhole"))
        self.keep("stores.db", "'spoilt'")
        self.start_offline("/#tomorrow")

    def keep(self, name, content):
        self.browser.js(f"FS.writeFile('/kept/{name}', {content}); FS.utime('/kept/{name}', 1, 1)")
        time.sleep(1)

    def update_at_home(self):
        """Its host no longer has what the tent needs."""
        self.server.network, older = "quick", self.server.site
        self.server.site = pathlib.Path(self.kept.name, "newest")
        version.make(older, self.server.site, "newest")
        self.child.back_to(START)
        coins = self.child.look()["coins"]
        self.child.until("the newer version", lambda seen: self.child.has("window.Module && version === 'newest'"),
                         lambda seen: self.child.tap(seen, "activity_selection"), patience=200)
        self.start_offline("/#tomorrow")
        assert self.child.has("version === 'newest'"), "the older version plays"
        assert self.child.look()["coins"] >= coins, f"of {coins} coins {self.child.look()['coins']} are left"

    def fill_phone(self):
        """Coins find no room until only the start of the app is left."""
        self.server.network = "quick"
        self.browser.js("window.isMore = false; setInterval(async () => {"
                        "    isMore = (await (await caches.open(folder)).keys()).length > start.size + 50; }, 500)")
        self.child.until("more than the start", lambda seen: self.child.has("isMore"))
        self.browser.js("const {readFile} = FS; FS.readFile = path => {"
                        "    if (isMore && path.startsWith('/kept/')) throw new Error('it is full'); return readFile(path); }; return 0")
        coins = self.child.earn()
        self.child.until("room", lambda seen: self.child.has("!isMore && !Module.keepingFails"))
        self.start_offline("/#tomorrow")
        assert self.child.look()["coins"] >= coins, f"of {coins} coins {self.child.look()['coins']} are left"

    def play_iphone_app(self):
        """No server answers at its address."""
        self.child = Child(self.browser, "capacitor://localhost/")
        self.child.earn()

    def play_android_app(self):
        """The phone keeps what it earns, and has a back key. It still has the copy that the home screen got."""
        self.server.network = "quick"
        self.browser.put_before_page((TOP / "tests/page/android_phone.js").read_text())
        open_app = lambda: Child(self.browser, self.address + "/")
        self.child = open_app()
        coins, picture = self.child.earn(), "/kept/assets/global/Dressing/0.png"
        go_back = lambda seen: self.child.tap(seen, "ok") or self.browser.js("backKey()")
        self.child.until("the start screen", lambda seen: seen["scene"] == START, go_back)
        self.browser.js(f"FS.mkdirTree('/kept/assets/global/Dressing'); FS.writeFile('{picture}', 'x'.repeat(9));"
                        f"FS.utime('{picture}', 1, 1)")
        self.child.until("the way out", lambda seen: self.child.has("window.hasLeft"), go_back)
        self.child = open_app()
        assert self.child.look()["coins"] >= coins, f"of {coins} coins {self.child.look()['coins']} are left"
        assert self.child.has(f"FS.stat('{picture}').size === 9"), "a picture is gone"
        assert self.child.has(f"Number(FS.stat('{picture}').mtime) === 1"), "a picture has lost its date"
        assert self.child.has("!navigator.serviceWorker.controller"), "a copy of the app plays in its place"


os.environ["SITE"] = str(SITE)  # see webkit.c
data = xml.parse(TOP / "build/content/data.xml").find(".//activity_selection_scene")
cards = [card.get("id") for card in sorted(data.iter("section"), key=lambda card: int(card.get("priority")))]
shutil.rmtree(PICTURES, ignore_errors=True)
PICTURES.mkdir()
days = [Afternoon(Browser, sys.argv[1:] or cards, cards) for Browser in (Chromium, WebKit)]
signal.signal(signal.SIGTERM, lambda *_: sys.exit(1))
for day in days: day.start()
for day in days: day.join()
failures = sum(day.failures for day in days)
print(f"{failures} failed: see the pictures in {PICTURES}" if failures else "All passed")
sys.exit(failures > 0)
