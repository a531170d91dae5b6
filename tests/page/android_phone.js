// A made-up Android phone around the page, with what Capacitor lends to its app. It keeps all in this browser, is slow with
// pictures, and writes none once the app has ended.
(() => {
    const wait = seconds => new Promise(then => setTimeout(then, 1000 * seconds));
    const kept = name => "phone " + name, take = async name => {
        if (!(kept(name) in localStorage)) throw new Error(`there is no ${name}`);
        return localStorage[kept(name)];
    };
    const App = {addListener: (event, act) => { window.backKey = act; }, exitApp: () => { window.hasLeft = true; }};
    const Preferences = {
        get: async ({key}) => ({value: await take(key).catch(() => null)}),
        set: async ({key, value}) => { localStorage[kept(key)] = value; },
    };
    const Filesystem = {
        writeFile: async ({path, data}) => {
            await wait(3);
            if (!window.hasLeft) localStorage[kept(path)] = data;
            return {uri: path};
        },
        readFile: async ({path}) => wait(6).then(async () => ({data: await take(path)})),
        deleteFile: async ({path}) => { await take(path); delete localStorage[kept(path)]; },
        readdir: async ({path}) => {
            const folder = kept(path + "/"), files = Object.keys(localStorage).filter(name => name.startsWith(folder));
            if (!files.length) throw new Error(`there is no ${path}`);
            return {files: files.map(file => ({name: file.slice(folder.length), mtime: 1e12}))};
        },
    };
    const Share = {share: async what => { window.shared = what; }};
    window.Capacitor = {Plugins: {App, Filesystem, Preferences, Share}};
    const ask = window.matchMedia.bind(window);
    window.matchMedia = what => /display-mode: fullscreen/.test(what) ? {matches: true} : ask(what);
})();
