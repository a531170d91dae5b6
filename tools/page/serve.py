#!/usr/bin/python3
"""serve.py FOLDER [PORT]: the page for the phones at home. Any other web server does it, too."""
import functools
import gzip
import http.server
import os
import socket
import subprocess
import sys

PACKED = (".html", ".js", ".json", ".ttf", ".txt", ".wasm", ".webmanifest", ".xml")  # pictures and sounds are small


@functools.cache
def packed(path, changed):
    with open(path, "rb") as file:
        return gzip.compress(file.read())


class Page(http.server.SimpleHTTPRequestHandler):
    protocol_version = "HTTP/1.1"  # hundreds of files over the same few connections

    def do_GET(self):
        path = self.translate_path(self.path)
        if not path.endswith(PACKED) or not os.path.isfile(path):
            return super().do_GET()
        changed = os.path.getmtime(path)
        date = self.date_time_string(changed)
        if self.headers["If-Modified-Since"] == date:
            self.send_response(304)
            return self.end_headers()
        content = packed(path, changed)
        self.send_response(200)
        self.send_header("Content-Type", self.guess_type(path))
        self.send_header("Content-Encoding", "gzip")
        self.send_header("Content-Length", len(content))
        self.send_header("Last-Modified", date)
        self.end_headers()
        self.wfile.write(content)

    def send_response(self, code, message=None):
        super().send_response(code, message)
        # What is called by its sum never changes, but may come later.
        final = code < 400 and self.path.startswith("/parts/")
        self.send_header("Cache-Control", "max-age=31536000, immutable" if final else "no-cache")

    def log_message(self, *_):
        """Not what a phone asks for: many try https first, which is gibberish here."""


class Server(http.server.ThreadingHTTPServer):
    def handle_error(self, request, client):
        if not isinstance(sys.exc_info()[1], ConnectionError):  # a phone may go away
            super().handle_error(request, client)


def address_at_home():
    """That from which this machine would ask the world; asks nothing."""
    with socket.socket(socket.AF_INET, socket.SOCK_DGRAM) as way:
        try:
            way.connect(("192.0.2.1", 9))
        except OSError:
            return "localhost"
        return way.getsockname()[0]


if __name__ == "__main__":
    folder, port = sys.argv[1], int((sys.argv[2:] or [8000])[0])
    try:
        server = Server(("", port), functools.partial(Page, directory=folder))
    except OSError as problem:
        sys.exit(f"Port {port} can't be used: {problem.strerror}. Does another ./phone run?")
    address = f"http://{address_at_home()}:{port}"
    subprocess.run(["qrencode", "-t", "ANSIUTF8", address])
    print(f"Open {address} on a phone in this home's network. Ctrl+C ends it.", flush=True)
    try:
        server.serve_forever()
    except KeyboardInterrupt:
        pass
