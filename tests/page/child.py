"""A child who plays the page in a browser."""
import json
import random
import re
import time

from browsers import HEIGHT, WIDTH

PATIENCE = 90  # seconds: two busy cores take long
HARMLESS = ("AudioContext was not allowed to start",  # a touch starts it
            "Ignored attempt to cancel a touchstart",  # it came while the page was busy, which doesn't scroll
            "RuntimeError: Out of bounds",  # WebKit's compiler fails once in a while, and the page begins anew
            "BigInt",  # such files a test gives them
            "can't be written now",  # a test fills the phone
            # The page tries again.
            "Failed to load resource:", "integrity", "Fetch API cannot load", "TypeError: Load failed",
            "Cache API operation failed",
            # It ends amid this when it begins anew.
            "Cannot load blob:",
            # A child is led back from what hasn't come.
            "Missing or damaged: ", "No document element found")
START, CARDS = "start_scene", "activity_selection_scene"
TOUCH = f"""const touch = (type, x, y) => {{
    const touches = [{{identifier: 9, target: canvas, clientX: x * {WIDTH}, clientY: y * {HEIGHT}}}];
    canvas.dispatchEvent(Object.assign(new Event(type, {{bubbles: true}}),
                                       {{touches, changedTouches: touches, targetTouches: touches}}));
}};""".replace("\n", "")


class Child:
    """Looks, touches, and looks what came of it."""

    def __init__(self, browser, address):
        self.browser, self.touched = browser, 0
        browser.go(address)
        self.until("the start screen", lambda seen: seen["scene"] == START)

    def look(self):
        """Stops at the page's first complaint: a picture then shows what it is about."""
        complaints = [line for line in self.browser.complaints() if not any(each in line for each in HARMLESS)]
        if complaints:
            raise AssertionError("\n    ".join(dict.fromkeys(complaints)))
        seen = self.browser.js("try { return window.Module?.calledRun ? UTF8ToString(Module._look()) : '{}'; }"
                               "catch (problem) { reportError(problem); return '{}'; }")  # as the app itself fails
        return {"scene": "", "coins": 0, "places": {}} | json.loads(seen)

    def has(self, what):
        return self.browser.js(f"return ({what}) ? 'yes' : 'no'") == "yes"

    def until(self, what, reached, act=lambda seen: None, pause=1, patience=PATIENCE):
        """Acts again and again: what has just come up takes no touches yet. A new day's present covers the start screen: it is
        taken first, as midnight may pass at any time."""
        end = time.time() + patience
        while not reached(seen := self.look()):
            if time.time() > end:
                raise AssertionError(f"{what} hasn't come in {patience} s; the scene is \"{seen['scene']}\"")
            if seen["scene"] and time.time() > self.touched + pause:
                self.tap(seen, "day_0") or act(seen)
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

    def press(self, *buttons):
        """Each until the next one can be touched."""
        for button, following in zip(buttons, buttons[1:]):
            self.until(following, lambda seen: following in seen["places"], lambda seen: self.tap(seen, button))

    def go(self, button, scene):
        return self.until(scene, lambda seen: seen["scene"] == scene, lambda seen: self.tap(seen, button))

    def back_to(self, scene):
        self.until(scene, lambda seen: seen["scene"] == scene,
                   lambda seen: self.tap(seen, "ok") or self.browser.js("history.back()"))

    def race(self):
        self.go("play_control", "car_selection_scene")
        self.go("0", "car_bg_selection_scene")
        self.go("0", "level_selection_scene")
        return self.go("0", "play_scene")

    def earn(self):
        """Races until a coin is in the purse."""
        coins = self.race()["coins"]
        return self.until("a coin", lambda seen: seen["coins"] > coins, self.steer, pause=0.2)["coins"]

    def steer(self, seen):
        if not self.tap(seen, "play_bt", "replay_btn") and seen.get("wantsToSwitch"):
            self.slide((0.5, 0.95), (0.5, 0.95), 0.02)

    def open(self, game, cards):
        self.go("activity_selection", CARDS)
        self.until("the game", lambda seen: seen["scene"] not in ("", CARDS),
                   lambda seen: self.tap(seen, game) or self.turn_page(seen, game, cards))

    def visit(self, game, cards):
        """Plays it for a moment, always in the same wild way."""
        self.open(game, cards)
        chance = random.Random(game)
        for _ in range(6):
            self.slide(*((chance.uniform(0.1, 0.9), chance.uniform(0.25, 0.9)) for _ in "ab"))
            self.look()
        self.back_to(CARDS)

    def turn_page(self, seen, game, cards):
        """Towards the game's card, which may have been passed over. A card at the edge is of another page."""
        if shown := seen["places"].keys() & cards:
            middle = min(shown, key=lambda card: abs(seen["places"][card][0] - 0.5))
            ends = (0.85, 0.5), (0.15, 0.5)
            self.slide(*ends if cards.index(middle) < cards.index(game) else reversed(ends))

    def hurry(self, times):
        """From now on so many seconds pass in one."""
        self.browser.js("const begun = Date.now(), before = performance.now();"
                        f"performance.now = () => before + {times} * (Date.now() - begun)")

    def bake_and_eat(self, seen):
        """What comes next of a pizza."""
        bottle = seen["places"].get("tomato_sauce_tool")
        if self.tap(seen, "pizza_dough_1", "fwd"):
            return
        if bottle:  # from side to side, and further down each time
            x, y = bottle
            self.slide(bottle, (0.62 if x < 0.42 else 0.22, 0.34 if y > 0.53 else y + 0.018), 0.3)
        else:
            self.tap(seen, "full_pizza")

    def wash(self, seen):
        """What comes next of a laundry."""
        places = seen["places"]
        garments = [name for name in places if re.match("clo?_(dirty|clean|ironed)", name)]
        if "iron" in places:
            self.rub(places["iron"], (0.5, 0.5))
        elif garments:
            garment = random.choice(garments)
            kind, state, _ = garment.split("_")
            hook = random.uniform(0.1, 0.9), random.choice((0.2, 0.37))
            from_basket = {"dirty": (0.67, 0.45), "clean": hook, "ironed": (0.5, 0.45)}
            otherwise = {"dirty": (0.75 if kind == "cl" else 0.25, 0.75), "clean": (0.5, 0.8), "ironed": hook}
            self.slide(places[garment], (from_basket if "bundle" in places else otherwise)[state])
        elif bottle := places.get("white_detergent_open") or places.get("color_detergent_open"):
            self.tap(seen, "btn_on") or self.slide(bottle, (0.5, 0.36))
        else:
            self.tap(seen, "white_basket_up")

    def write(self, text):
        self.press("settings_dialog", "rate_us", "star_2", "feedback_text_input")
        self.until("the keyboard", lambda seen: self.has("document.querySelector('textarea:focus')"),
                   lambda seen: self.tap(seen, "feedback_text_input"))
        self.browser.js(f"document.execCommand('insertText', false, '{text}'); return 0")
        self.until("what was written", lambda seen: seen.get("feedback") == text)
        self.until("the way back", lambda seen: "play_control" in seen["places"],
                   lambda seen: self.browser.js("history.back()"))

    def lay_palm_on(self, name):
        """The browser takes such a touch back."""
        x, y = self.until(name, lambda seen: name in seen["places"])["places"][name]
        self.browser.js(f"{TOUCH} touch('touchstart', {x}, {y}); touch('touchcancel', {x}, {y})")

    def rub(self, start, place):
        """To and fro for two seconds, without a pause."""
        (x, y), (to_x, to_y) = start, place
        self.browser.js(f"{TOUCH} touch('touchstart', {x}, {y}); let turns = 0; return new Promise(then => {{"
                        f"    const rubs = setInterval(() => {{ touch('touchmove', {to_x} + 0.05 * (++turns % 2), {to_y});"
                        f"        if (turns === 200) then(clearInterval(rubs), touch('touchend', {to_x}, {to_y})); }}, 10); }})")

    def share(self):
        """A picture that is in the album already. Answers the words that go with it."""
        self.browser.js("return fetch('phone.png').then(answer => answer.arrayBuffer()).then(picture => {"
                        "    FS.mkdirTree('/kept/assets/global/Dressing');"
                        "    FS.writeFile('/kept/assets/global/Dressing/0.png', new Uint8Array(picture));"
                        "    navigator.canShare = () => true;"
                        "    navigator.share = async what => { window.shared = what; }; })")
        self.press("activity_selection", "style_dressing", "gallery_btn", "0", "share")
        self.until("what was shared", lambda seen: self.has("window.shared?.files[0].type === 'image/png'"),
                   lambda seen: self.tap(seen, "share"))
        return self.browser.js("return shared.text")
