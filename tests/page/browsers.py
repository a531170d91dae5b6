"""Real browsers on a phone's screen, touched as a child does. Each keeps what a page stores in a folder of its own."""
import atexit
import base64
import json
import os
import pathlib
import queue
import re
import signal
import subprocess
import threading
import time
import urllib.request

TOP = pathlib.Path(__file__).parents[2]
WIDTH, HEIGHT, DENSITY = 360, 780, 2
running = []


def start(command, **how):
    atexit.register(kill_all)  # not earlier: then their folders would be removed first
    running.append(subprocess.Popen(command, start_new_session=True, **how))
    return running[-1]


def kill(process):
    """With all that it has started."""
    running.remove(process)
    os.killpg(process.pid, signal.SIGKILL)
    process.wait()


def kill_all():
    for process in running.copy():
        kill(process)


class Chromium:
    def __init__(self, kept):
        line = ""
        while "successfully on port" not in line:
            if not line:  # it ends when somebody has just taken its port
                self.driver = start(["chromedriver", "--port=0"], stdout=subprocess.PIPE, text=True)
            line = self.driver.stdout.readline()
        self.session = f"http://localhost:{line.split()[-1].strip('.')}/session"
        screen = {"width": WIDTH, "height": HEIGHT, "pixelRatio": DENSITY, "touch": True}
        options = {"args": ["--headless", "--no-sandbox", "--use-angle=swiftshader", "--enable-unsafe-swiftshader",
                            "--disable-dev-shm-usage", f"--user-data-dir={kept}"],
                   "mobileEmulation": {"deviceMetrics": screen}}
        wanted = {"browserName": "chrome", "goog:chromeOptions": options, "goog:loggingPrefs": {"browser": "WARNING"}}
        self.session += "/" + self.ask("", {"capabilities": {"alwaysMatch": wanted}})["sessionId"]

    def ask(self, what, body=None):
        request = urllib.request.Request(self.session + what, body and json.dumps(body).encode(),
                                         {"Content-Type": "application/json"})
        return json.load(urllib.request.urlopen(request, timeout=120))["value"]

    def go(self, address):
        self.ask("/url", {"url": address})

    def js(self, body):
        return self.ask("/execute/sync", {"script": body, "args": []})

    def put_before_page(self, script):
        """Runs it before all that a page brings."""
        self.ask("/goog/cdp/execute", {"cmd": "Page.addScriptToEvaluateOnNewDocument", "params": {"source": script}})

    def slide(self, start, end, seconds):
        steps = [{"type": "pointerMove", "duration": 0, "x": round(start[0]), "y": round(start[1])},
                 {"type": "pointerDown"},
                 {"type": "pointerMove", "duration": round(1000 * seconds), "x": round(end[0]), "y": round(end[1])},
                 {"type": "pointerUp"}]
        finger = {"type": "pointer", "id": "finger", "parameters": {"pointerType": "touch"}, "actions": steps}
        self.ask("/actions", {"actions": [finger]})

    def save_picture(self, file):
        file.write_bytes(base64.b64decode(self.ask("/screenshot")))

    def complaints(self):
        return [entry["message"] for entry in self.ask("/se/log", {"type": "browser"})]

    def kill(self):
        kill(self.driver)


class WebKit:
    """What iPhones have: no driver gives it touches, so it runs in a window of our own."""

    def __init__(self, kept):
        read, write = os.pipe()
        self.screen = start(["Xvfb", "-displayfd", str(write), "-screen", "0", f"{WIDTH * DENSITY}x{HEIGHT * DENSITY}x24"],
                            pass_fds=[write], stderr=subprocess.DEVNULL)
        os.close(write)
        with os.fdopen(read) as display:
            number = display.readline().strip()
        env = dict(os.environ, DISPLAY=":" + number, GDK_BACKEND="x11", GDK_SCALE=str(DENSITY),
                   LIBGL_ALWAYS_SOFTWARE="1", WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS="1")
        self.window = start([TOP / "build/webkit", kept, str(WIDTH), str(HEIGHT)], env=env, text=True,
                            stdin=subprocess.PIPE, stdout=subprocess.PIPE, stderr=subprocess.PIPE)
        self.answers, self.said = queue.Queue(), []
        for read in self.hear_answers, self.hear_console:
            threading.Thread(target=read, daemon=True).start()
        self.answers.get(timeout=60)

    def hear_answers(self):
        for line in self.window.stdout:
            self.answers.put(line[2:-1])

    def hear_console(self):
        """Among what the system's libraries say."""
        for line in self.window.stderr:
            if re.search("CONSOLE (WARN|.*ERROR)", line):
                self.said.append(line[:-1])

    def tell(self, command):
        self.window.stdin.write(command + "\n")
        self.window.stdin.flush()
        try:
            return self.answers.get(timeout=120)
        except queue.Empty:
            raise TimeoutError("the page doesn't answer") from None

    def go(self, address):
        self.tell("go " + address)

    def js(self, body):
        answer = self.tell("js " + body)
        if answer.startswith("error "):
            raise RuntimeError(answer)
        return answer

    def slide(self, start, end, seconds):
        self.tell("touch begin 0 %f %f" % start)
        for step in range(1, 11):
            time.sleep(seconds / 10)
            x, y = (a + (b - a) * step / 10 for a, b in zip(start, end))
            self.tell(f"touch move 0 {x} {y}")
        self.tell("touch end 0 %f %f" % end)

    def cut_off(self):
        """As an iPhone does while a page sleeps: another process keeps what the page stores, and that one ends."""
        group = str(self.window.pid)
        keeper = subprocess.check_output(["pgrep", "-g", group, "-f", "WebKitNetworkProcess"], text=True)
        os.kill(int(keeper), signal.SIGKILL)

    def save_picture(self, file):
        self.tell(f"picture {file}")

    def complaints(self):
        said, self.said = self.said, []
        return said

    def kill(self):
        kill(self.window)
        kill(self.screen)
