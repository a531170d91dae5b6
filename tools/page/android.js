// The app from Android's store has no browser around its page: the phone gives it what it lacks, by way of Capacitor.
// An iPhone's lacks nothing.

const android = window.Capacitor?.Plugins.App && (({App, Filesystem, Preferences, Share}) => {
    const textOf = bytes => {
        let letters = "";
        for (let i = 0; i < bytes.length; i += 9999) letters += String.fromCharCode(...bytes.subarray(i, i + 9999));
        return btoa(letters);
    };
    const bytesOf = text => {
        const letters = atob(text);
        return new Uint8Array(letters.length).map((_, i) => letters.charCodeAt(i));
    };

    // Android lends its sheet of apps to browsers only.
    navigator.canShare = () => true;
    navigator.share = async ({text, files = []}) => {
        const written = files.map(async file => {
            const data = textOf(new Uint8Array(await file.arrayBuffer()));
            return (await Filesystem.writeFile({path: file.name, data, directory: "CACHE"})).uri;
        });
        await Share.share({text, files: await Promise.all(written)});
    };

    // When the phone is nearly full, Android throws away what a page has stored, but nothing of an app's own. The coins
    // are among its preferences, which are written whole or not at all, and each picture is a file. Its date is a preference
    // too: the phone dates a file by its own clock, which may have been wrong.
    const coins = "/kept/stores.db", folder = "pictures", directory = "DATA";
    const fileOf = path => ({path: `${folder}/${path.replace(/\//g, ",")}`, directory});
    const readPictures = async () => {
        for (const {name, mtime} of (await Filesystem.readdir({path: folder, directory})).files) {
            const path = name.replace(/,/g, "/");
            const {data} = await Filesystem.readFile(fileOf(path)).catch(() => ({data: ""}));  // the others still come
            FS.mkdirTree(path.slice(0, path.lastIndexOf("/")));
            FS.writeFile(path, bytesOf(data));
            const date = Number((await Preferences.get({key: path})).value) || mtime;
            FS.utime(path, date, date);
        }
    };
    const write = async path => {
        const data = FS.analyzePath(path).exists && textOf(FS.readFile(path));
        if (path === coins) await Preferences.set({key: coins, value: data});
        else if (data) await Promise.all([  // at once: the app may be ending
            Preferences.set({key: path, value: `${Number(FS.stat(path).mtime)}`}),
            Filesystem.writeFile({...fileOf(path), data, recursive: true}),
        ]);
        else await Filesystem.deleteFile(fileOf(path)).catch(() => {});  // it was never written
    };

    return {
        onBack: act => App.addListener("backButton", act),
        leave: () => App.exitApp(),
        async read() {
            const {value} = await Preferences.get({key: coins});
            if (value) FS.writeFile(coins, bytesOf(value));
            await readPictures().catch(() => {});  // there are none yet
        },
        write: paths => Promise.all(paths.map(write)),
    };
})(Capacitor.Plugins);
