"""Makes another version of the page, as a later build would."""
import hashlib
import os
import re
import shutil


def make(site, new, word):
    """Every XML file has changed, and kept.js; other parts are the same."""
    def change(part, content):
        (new / "parts" / part).unlink(missing_ok=True)
        name = hashlib.sha256(content).hexdigest() + part[part.index("."):]
        (new / "parts" / name).write_bytes(content)
        return name

    def content(part):
        return (site / "parts" / part).read_bytes()

    shutil.copytree(site, new, copy_function=os.link)
    page = (site / "index.html").read_text()
    parts = dict(re.findall(r'"([\w.-]+)": "(\w+\.\w+)"', page))
    files = content(parts["files.txt"]).decode()
    for part in set(re.findall(r"\w+\.xml\b(?= )", files)):
        newer = change(part, content(part) + f"<!--{word}-->".encode())
        files, page = files.replace(part, newer), page.replace(part, newer)
    page = page.replace(parts["files.txt"], change(parts["files.txt"], files.encode()))
    kept = parts["kept.js"]
    page = page.replace(kept, change(kept, content(kept) + f"// {word}\n".encode()))
    (new / "index.html").unlink()
    (new / "index.html").write_text(re.sub('(?<=const version = ")\\w+', word, page))
