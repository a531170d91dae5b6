#!/usr/bin/python3
"""Packs build/page/bin for both stores: build/store/android is for Android Studio, build/store/ios for Xcode. What an
owner has set in them stays: a later run brings the page of that day and a higher version."""
import json
import os
import pathlib
import plistlib
import re
import shutil
import subprocess
import sys
import xml.etree.ElementTree as xml

TOP, HERE = pathlib.Path(__file__).parents[2], pathlib.Path(__file__).parent
SITE, STORE = TOP / "build/page/bin", TOP / "build/store"
DATA = xml.parse(TOP / "content/data.xml")
APP = json.loads((SITE / "app.webmanifest").read_text())
SKY = APP["background_color"]
PAGE = DATA.find("os_info/android/app_site")
ID = PAGE.get("free_ad_link") or PAGE.get("default_link")


def run(*command):
    """Capacitor's own node comes first: Debian's is too old. As on a server, it neither asks nor tells who uses it."""
    own = *STORE.glob("node_modules/node-linux-*/bin"), STORE / "node_modules/.bin"
    how = os.environ | {"PATH": ":".join(map(str, [*own, os.environ["PATH"]])), "CI": "true"}
    done = subprocess.run(command, cwd=STORE, env=how, text=True, stdout=subprocess.PIPE, stderr=subprocess.STDOUT)
    if done.returncode:
        sys.exit(f"{done.stdout}\n{command[0]} has failed.")


def install():
    """What npm has left half done lacks the file that it writes last."""
    lock, wanted = STORE / "package-lock.json", (HERE / "package-lock.json").read_text()
    if (STORE / "node_modules/.package-lock.json").exists() and lock.read_text() == wanted:
        return
    print("Fetching Capacitor", flush=True)
    STORE.mkdir(exist_ok=True)
    shutil.copy(HERE / "package.json", STORE)
    lock.write_text(wanted)
    run("npm", "ci", "--ignore-scripts", "--no-audit", "--no-fund", "--no-update-notifier", "--loglevel=error")


def configure(system, ending=""):
    """An iPhone's app gets no plugin: Apple may want an account of each. Its stage keeps off the notch."""
    (STORE / "capacitor.config.json").write_text(json.dumps({
        "appId": ID,
        "appName": APP["name"],
        "webDir": os.path.relpath(SITE, STORE),
        "backgroundColor": SKY,
        "android": {"path": "android" + ending},
        "ios": {"path": "ios" + ending, "contentInset": "always", "includePlugins": []},
        "plugins": {"SystemBars": {"hidden": system == "android"}}}))  # of an iPhone's bars see GameViewController


def change(file, *changes):
    text = file.read_text()
    for old, new in changes:
        if old not in text:
            sys.exit(f"Capacitor makes another {file} now: it lacks {old}")
        text = text.replace(old, new)
    file.write_text(text)


def finish_android(main):
    # Capacitor's pictures, and its samples of tests, which name another app.
    for folder in *main.glob("res/drawable*"), *main.glob("res/mipmap-*dpi"), *main.parent.glob("*[tT]est"):
        shutil.rmtree(folder)
    (main / "res/mipmap-anydpi-v26/ic_launcher_round.xml").unlink()
    # Upright, on tablets too: there Android leaves that to games. Either way up, if the tablet's owner lets it turn.
    # Without OpenGL ES 3 there is no WebGL 2: Google's store then doesn't offer the app.
    change(main / "AndroidManifest.xml",
           ('\n        android:roundIcon="@mipmap/ic_launcher_round"', ""),
           ("<application", '<application\n        android:appCategory="game"'),
           ("<activity", '<activity\n            android:screenOrientation="userPortrait"'),
           ("</application>", '</application>\n\n    <uses-feature android:glEsVersion="0x00030000" />'))
    change(main / "res/values/ic_launcher_background.xml", ("#FFFFFF", SKY))
    # The sky comes before the app, and stays beside a camera in the screen.
    sky, none = "@color/ic_launcher_background</item>", '<item name="android:background">@null</item>'
    change(main / "res/values/styles.xml",
           (none, f'{none}\n        <item name="android:windowBackground">{sky}\n'
                  '        <item name="android:windowLayoutInDisplayCutoutMode">shortEdges</item>'),
           ('<item name="android:background">@drawable/splash</item>',
            f'<item name="windowSplashScreenBackground">{sky}\n'
            '        <item name="windowSplashScreenAnimatedIcon">@mipmap/ic_launcher</item>'))
    activity = next(main.rglob("MainActivity.java"))
    package = activity.read_text().splitlines()[0]
    activity.write_text(f"{package}\n\n{(HERE / 'MainActivity.java').read_text()}")
    shutil.copy(HERE / "gradle-daemon-jvm.properties", main.parents[2] / "gradle")


def finish_ios(main):
    change(main.parent / "App.xcodeproj/project.pbxproj",
           ("IPHONEOS_DEPLOYMENT_TARGET = 15.0", "IPHONEOS_DEPLOYMENT_TARGET = 15.4"))  # which the page needs
    change(main / "SceneDelegate.swift", ("CAPBridgeViewController()", "GameViewController()"))
    with (main / "SceneDelegate.swift").open("a") as file:  # one of its own would have to be named in the project
        file.write("\n" + (HERE / "GameViewController.swift").read_text())
    codes, upright = {"en_gb": "en-GB", "zh": "zh-Hans"}, ["UIInterfaceOrientationPortrait"]
    info = plistlib.loads((main / "Info.plist").read_bytes()) | {
        # For the App Store's list, and so that an iPhone tells the page which one its owner speaks.
        "CFBundleLocalizations": [codes.get(each.get("name"), each.get("name")) for each in DATA.iter("language")],
        # Without a reason, an iPhone ends the app when a parent saves the child's picture.
        "NSPhotoLibraryAddUsageDescription": "Your child's picture goes to your photos.",
        "ITSAppUsesNonExemptEncryption": False,  # else Apple asks about it after each upload
        "UIRequiresFullScreen": True,  # else Apple wants the app to turn on an iPad
        "UISupportedInterfaceOrientations": upright,
        # An iPad is held either way up: Apple has refused apps that then stood on their heads.
        "UISupportedInterfaceOrientations~ipad": [*upright, "UIInterfaceOrientationPortraitUpsideDown"]}
    (main / "Info.plist").write_bytes(plistlib.dumps(info, sort_keys=False))


def bake(folder):
    """From the app's own drawings, as its other pictures."""
    shutil.rmtree(folder, ignore_errors=True)
    (folder / "sheets").mkdir(parents=True)
    (folder / "art").symlink_to(TOP / "content/art")
    shutil.copy(HERE / "pictures.txt", folder / "sheets")
    run(TOP / "build/release/bin/bake", "--content", folder, "--out", folder)
    for icon in folder.rglob("AppIcon*.png"):
        run("optipng", "-quiet", icon)  # Apple takes none that has room for transparency
    return folder / "assets/global"


def make(system, main, finish):
    """It comes to its place when it is whole, and never in the place of what an owner may have set."""
    pictures, new = bake(TOP / "build/pictures"), STORE / f"{system}.new"
    shutil.rmtree(new, ignore_errors=True)
    configure(system, ".new")
    run("cap", "add", system)
    finish(new / main)
    shutil.copytree(pictures / system, new, dirs_exist_ok=True)
    new.rename(STORE / system)


def enter_id(file, known):
    """One that has changed in data.xml. Another one than Capacitor knows was set by the owner."""
    old = json.loads(known.read_text())["appId"] if known.exists() else ID
    place = rf'((?:applicationId|PRODUCT_BUNDLE_IDENTIFIER)[ ="]+){re.escape(old)}(?=[";])'
    file.write_text(re.sub(place, rf"\g<1>{ID}", file.read_text()))


def raise_version(file, version):
    """Each upload needs a higher number: 1.2.3 is 10203. One that is as high already was set by the owner."""
    number = r"((?:versionCode|CURRENT_PROJECT_VERSION)[ =]+)(\d+)[0-9.]*"
    name = r'((?:versionName|MARKETING_VERSION)[ ="]+)[^";]+'
    major, minor, patch = ([int(part) for part in version.split(".")] + [0, 0])[:3]
    wanted, text = 10000 * major + 100 * minor + patch, file.read_text()
    there = re.search(number, text)
    if there and int(there[2]) < wanted:
        text = re.sub(number, rf"\g<1>{wanted}", text)
        file.write_text(re.sub(name, rf"\g<1>{version}", text))


install()
for system, main, site, settings, finish in (
        ("android", "app/src/main", "assets/public", "app/build.gradle", finish_android),
        ("ios", "App/App", "public", "App/App.xcodeproj/project.pbxproj", finish_ios)):
    if not (STORE / system).exists():
        make(system, main, finish)
    page, settings = STORE / system / main / site, STORE / system / settings
    enter_id(settings, page.parent / "capacitor.config.json")
    raise_version(settings, DATA.find(f"os_info/{system}/version").get("version"))
    configure(system)
    run("cap", "sync", system)
    shutil.copytree(SITE, page, dirs_exist_ok=True)  # Capacitor goes on when its copy fails
    with (page / "licences.txt").open("a") as licences:
        licences.writelines(each.read_text() for each in STORE.glob("node_modules/@capacitor/*/LICENSE*"))
print("Android Studio builds build/store/android, Xcode build/store/ios.")
