#!/usr/bin/python3
"""play.py [GAME...]: plays build/page/bin in Chromium and WebKit, by touches. Without names it plays all games."""
import functools
import json
import pathlib
import signal
import sys
import tempfile
import threading
import time
import xml.etree.ElementTree as xml

TOP = pathlib.Path(__file__).parents[2]
sys.path.append(str(TOP / "tools/page"))
from browsers import HEIGHT, WIDTH, Chromium, WebKit
from serve import Page, Server

PATIENCE = 90  # seconds: two busy cores take long
START, CARDS = "start_scene", "activity_selection_scene"


class Phone(Page):
    """What the server sends goes over a phone's network."""

    def do_GET(self):
        self.close_connection = self.server.network == "none"
        if self.server.network != "none":
            super().do_GET()

    def setup(self):
        super().setup()
        self.send, self.wfile.write = self.wfile.write, self.write

    def write(self, content):
        for at in range(0, len(content), 20000):
            if self.server.network == "slow":  # a megabyte a second
                with self.server.wire:
                    time.sleep(0.02)
            self.send(content[at:at + 20000])


class Child:
    """Looks, touches, and looks what came of it."""

    def __init__(self, browser, address):
        self.browser, self.touched = browser, 0
        self.start(address)

    def start(self, address):
        self.browser.go(address)
        self.until("the start screen", lambda seen: seen["scene"] == START)

    def look(self):
        seen = self.browser.js("return window.Module?.calledRun ? UTF8ToString(Module._look()) : '{}'")
        return {"scene": "", "coins": 0, "places": {}} | json.loads(seen)

    def until(self, what, reached, act=lambda seen: None, pause=1):
        """Acts again and again: what has just come up takes no touches yet."""
        end = time.time() + PATIENCE
        while not reached(seen := self.look()):
            if time.time() > end:
                raise AssertionError(f"{what} hasn't come in {PATIENCE} s; the scene is \"{seen['scene']}\"")
            if seen["scene"] and time.time() > self.touched + pause:
                act(seen)
                self.touched = time.time()
            time.sleep(0.1)
        return seen

    def slide(self, start, end, seconds=0.1):
        self.browser.slide((start[0] * WIDTH, start[1] * HEIGHT), (end[0] * WIDTH, end[1] * HEIGHT), seconds)

    def tap(self, seen, *names):
        """The first of them that is there; whether one is."""
        place = next(filter(None, map(seen["places"].get, names)), None)
        if place:
            self.slide(place, place)
        return bool(place)

    def go(self, button, scene):
        return self.until(scene, lambda seen: seen["scene"] == scene, lambda seen: self.tap(seen, button))

    def race(self):
        self.go("play_control", "car_selection_scene")
        self.go("0", "car_bg_selection_scene")
        self.go("0", "level_selection_scene")
        return self.go("0", "play_scene")

    def earn(self):
        """Races until a coin is in the purse."""
        coins = self.race()["coins"]
        return self.until("a coin", lambda seen: seen["coins"] > coins,
                          self.steer, pause=0.2)["coins"]

    def steer(self, seen):
        if not self.tap(seen, "play_bt", "replay_btn") and seen.get("wantsToSwitch"):
            self.slide((0.5, 0.95), (0.5, 0.95), 0.02)

    def visit(self, game):
        self.go("activity_selection", CARDS)
        self.until("the game", lambda seen: seen["scene"] not in ("", CARDS),
                   lambda seen: self.tap(seen, game) or self.slide((0.85, 0.5), (0.15, 0.5)))
        self.back_to(CARDS)

    def press(self, *buttons):
        """Each until the next one can be touched."""
        for button, following in zip(buttons, buttons[1:]):
            self.until(following, lambda seen: following in seen["places"], lambda seen: self.tap(seen, button))

    def write(self, text):
        self.press("settings_dialog", "rate_us", "star_2", "feedback_text_input")
        self.browser.js(f"document.execCommand('insertText', false, '{text}'); return 0")
        self.until("what was written", lambda seen: seen.get("feedback") == text)
        self.until("the way back", lambda seen: "play_control" in seen["places"],
                   lambda seen: self.browser.js("history.back()"))

    def lay_palm_on(self, name):
        """The browser takes such a touch back."""
        x, y = self.look()["places"][name]
        self.browser.js(f"const touches = [{{identifier: 9, target: canvas, clientX: {x * WIDTH}, clientY: {y * HEIGHT}}}];"
                        "for (const type of ['touchstart', 'touchcancel']) canvas.dispatchEvent(Object.assign("
                        "    new Event(type, {bubbles: true}), {touches, changedTouches: touches, targetTouches: touches}))")

    def share(self):
        """A picture that is in the album already."""
        self.browser.js("return fetch('phone.png').then(answer => answer.arrayBuffer()).then(picture => {"
                        "    FS.mkdirTree('/kept/assets/global/Dressing');"
                        "    FS.writeFile('/kept/assets/global/Dressing/0.png', new Uint8Array(picture));"
                        "    navigator.canShare = () => true;"
                        "    navigator.share = async what => { window.shared = what.files[0].type; }; })")
        self.press("activity_selection", "style_dressing", "gallery_btn", "0", "share")
        self.until("what was shared", lambda seen: self.browser.js("return window.shared") == "image/png",
                   lambda seen: self.tap(seen, "share"))

    def back_to(self, scene):
        self.until(scene, lambda seen: seen["scene"] == scene,
                   lambda seen: self.tap(seen, "ok") or self.browser.js("history.back()"))


class Afternoon:
    """In one browser; each step passes or fails."""
    passed = failed = 0
    talk = threading.Lock()

    def __init__(self, Browser, games):
        self.Browser, self.kept = Browser, tempfile.TemporaryDirectory()
        self.server = Server(("localhost", 0), functools.partial(Phone, directory=TOP / "build/page/bin"))
        self.server.network, self.server.wire = "quick", threading.Lock()
        threading.Thread(target=self.server.serve_forever, daemon=True).start()

        self.begin()
        self.step("what a race has earned outlives a kill", self.earn_and_kill)
        self.step("another page takes over until this one is touched", self.give_way)
        self.step("keyboard and sharing, after the graphics were lost", self.use_phone)
        self.server.network = "slow"
        for game in games:
            self.step(game, functools.partial(self.child.visit, game))
        self.step("a race and another one without a network", self.race_on)
        self.step("a race from the home screen, without a network", self.race_offline)
        self.browser.kill()

    def begin(self):
        self.browser = self.Browser(self.kept.name)
        self.child = Child(self.browser, f"http://localhost:{self.server.server_port}")

    def earn_and_kill(self):
        coins = self.child.earn()
        time.sleep(1)  # it may lose half a second
        self.browser.kill()
        self.begin()
        assert self.child.look()["coins"] >= coins, f"of {coins} coins {self.child.look()['coins']} are left"

    def use_phone(self):
        """Its keyboard, and its sheet of apps; the system takes the graphics and gives them back."""
        self.browser.js("const way = canvas.getContext('webgl2').getExtension('WEBGL_lose_context');"
                        "way.loseContext(); setTimeout(() => way.restoreContext(), 100)")
        self.child.lay_palm_on("play_control")
        time.sleep(1)
        assert self.child.look()["scene"] == START, "a palm has tapped a button"
        self.child.write("Grüße!")
        self.child.share()
        self.child.back_to(START)

    def race_on(self):
        """The first crash since the page was opened comes after the network has gone."""
        self.server.network = "quick"
        self.child.back_to(START)
        self.child.race()
        time.sleep(5)  # what the race shows later comes meanwhile
        self.server.network = "none"
        self.child.until("the end of the race", lambda seen: "replay_btn" in seen["places"],
                         lambda seen: self.child.tap(seen, "play_bt"))
        self.child.back_to(START)
        self.child.earn()

    def give_way(self):
        """To another page, which begins as kept.js does."""
        coins = self.child.look()["coins"]
        self.browser.js("const other = document.body.appendChild(document.createElement('iframe'));"
                        "other.contentWindow.localStorage.newestPage = 'other'; window.isOld = 'yes'")
        self.child.until("the page anew", lambda seen: seen["scene"] == START and not self.has("window.isOld"),
                         lambda seen: self.child.slide((0.5, 0.95), (0.5, 0.95)))
        assert self.child.look()["coins"] == coins

    def has(self, what):
        return self.browser.js(f"return ({what}) ? 'yes' : 'no'") == "yes"

    def race_offline(self):
        self.server.network = "quick"
        self.browser.js("navigator.serviceWorker.register('worker.js');"  # as index.html does there
                        "navigator.serviceWorker.ready.then(() => { window.isWhole = true; })")
        while not self.has("window.isWhole"):
            time.sleep(1)
        time.sleep(3)  # until WebKit has noted it
        self.browser.kill()
        self.server.network = "none"
        self.begin()
        self.child.earn()

    def step(self, name, play):
        start, problems = time.time(), []
        try:
            play()
        except Exception as problem:
            problems.append(problem)
        problems = dict.fromkeys(map(str, problems + self.browser.complaints()))
        with self.talk:
            print("FAILED" if problems else "passed", f"{self.Browser.__name__}: {name}, {time.time() - start:.0f} s")
            print(*(f"    {problem}\n" for problem in problems), sep="", end="", flush=True)
            Afternoon.failed += bool(problems)
            Afternoon.passed += not problems
        if problems:
            picture = TOP / f"build/page/failed/{self.Browser.__name__} {name}.png"
            picture.parent.mkdir(exist_ok=True)
            self.browser.save_picture(picture)
            self.server.network = "quick"
            self.browser.kill()
            self.begin()


data = xml.parse(TOP / "build/content/data.xml").find(".//activity_selection_scene")
cards = sorted(data.iter("section"), key=lambda card: int(card.get("priority")))
games = sys.argv[1:] or [card.get("id") for card in cards]
days = [threading.Thread(target=Afternoon, args=(Browser, games), daemon=True) for Browser in (Chromium, WebKit)]
signal.signal(signal.SIGTERM, lambda *_: sys.exit(1))
for day in days: day.start()
for day in days: day.join()
print(f"{Afternoon.passed} passed, {Afternoon.failed} failed")
sys.exit(Afternoon.failed > 0)
