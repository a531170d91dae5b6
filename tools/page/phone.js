// What a phone gives the app: its back key, a screen that stays awake, and room for the stage.

Module.appear = () => {
    canvas.style.visibility = "visible";
    document.querySelector("img").remove();
    say("");
};

const press = (code, keyCode) => {
    for (const type of ["keydown", "keyup"]) dispatchEvent(new KeyboardEvent(type, {code, keyCode}));
};

// A phone's back key is the app's: each press leads one entry of the page back. Browsers pass over those that came
// without a touch, so a touch adds as many as may be needed until the next one. Each takes a moment. A restored tab has
// some of an earlier page: those lead to a start of the app. An iPhone's home screen has no such key: there they would only
// lead back whoever slides a thumb in from the edge.
const place = () => history.state || 0;
let last = place(), most = last + 9;
const add = () => {
    if (place() >= most) return;
    last = place() + 1;
    history.pushState(last, "");
    setTimeout(add);
};
if (android) android.onBack(() => press("Escape", 27));
else if (!navigator.standalone) addEventListener("pointerup", add);
addEventListener("popstate", () => {
    const isBack = place() < last;
    last = place();
    if (isBack) press("Escape", 27);
});
// A reload would need a network.
const restart = () => location.replace(location.href.split("#")[0]);
// To the page before, which may take a while to come. Without one, or back from there, the app begins anew.
Module.leave = async () => {
    await Module.written();
    if (android) return android.leave();
    most = 0;  // from here on touches add none
    // One more ends those ahead: then their number tells whether another page's lies before. At home there is only one.
    if (history.length > 1) history.pushState(place() + 1, "");
    if (history.length <= 1 + place()) return restart();
    addEventListener("pageshow", restart);
    setTimeout(restart, 20000);
    history.go(-1 - place());
};

// Browsers forget it when the page is put away.
Module.keepAwake = () => {
    const hold = () => document.hidden || navigator.wakeLock?.request("screen").catch(() => {});
    document.addEventListener("visibilitychange", hold);
    hold();
};

// The stage keeps the upright shape that it begins with. It lies whole in the room that the phone and the browser
// leave it, and beside it the page shows.
const room = document.body;
const fit = () => {
    if (!Module.stage || document.querySelector("textarea:focus")) return;  // a keyboard covers it for a while
    // Whole ones, as SDL counts them: what it leaves out would show as a white line, above a turned phone's stage and below.
    const [width, height] = Module.stage;
    const across = Math.floor(Math.min(room.clientWidth, room.clientHeight * width / height));
    canvas.style.width = `${across}px`;
    canvas.style.height = `${Math.floor(across * height / width)}px`;
};
addEventListener("resize", fit);  // before SDL, which draws as many pixels as it then has
// Other browsers than Safari tell it on an iPhone before they know the new size.
new ResizeObserver(() => setTimeout(() => dispatchEvent(new Event("resize")))).observe(room);
// A "desktop site" is laid out wide and shown small: SDL would draw many more pixels than there are. It cuts off what
// isn't a whole one.
const density = Object.getOwnPropertyDescriptor(window, "devicePixelRatio").get;
Object.defineProperty(window, "devicePixelRatio", {
    get: () => density.call(window) * Math.min(1.000001 * (window.visualViewport?.scale ?? 1), 1),
});
// Not before the app begins: the keyboard that has written the address may still be there, or the phone turns. One on
// its side knows the shape of its screen only.
Module.takeStage = () => {
    Module.stage = room.clientWidth < room.clientHeight ? [room.clientWidth, room.clientHeight]
        : [screen.width, screen.height].sort((a, b) => a - b);
    fit();
};
