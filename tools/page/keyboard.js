// A phone's keyboard comes up only for a field of the browser's, on an iPhone only while a touch is told. So a field
// that nobody sees takes what is written, and the app gets it as keys.

Module.preRun.push(() => {
    const field = document.querySelector("textarea"), view = window.visualViewport;
    let isWanted = false, written;
    const begin = () => { written = field.value = " "; };  // there is always something to delete

    let isUp = false, height;  // of the page without it
    Module.showKeyboard = shown => {
        isWanted = shown;
        if (!shown) return field.blur();
        height = view?.height;
        begin();
        field.focus();
    };
    addEventListener("touchend", () => {
        if (!isWanted) return;
        begin();  // the caret may be elsewhere now
        field.focus();
    });

    // A suggestion changes whole words.
    field.addEventListener("input", () => {
        const before = [...written], now = [...field.value];
        let same = 0;
        while (same < before.length && before[same] === now[same]) ++same;
        for (let i = same; i < before.length; ++i) press("Backspace", 8);
        for (const letter of now.slice(same)) {
            if (letter === "\n") press("Enter", 13);
            else dispatchEvent(new KeyboardEvent("keypress", {charCode: letter.codePointAt(0)}));
        }
        written = field.value;
        if (!written) begin();
    });
    for (const type of ["keydown", "keypress", "keyup"]) {
        field.addEventListener(type, event => {
            if (!/^(Arrow|Home|End|Delete|Escape)/.test(event.key)) event.stopPropagation();  // it comes as input, too
        });
    }

    // Who puts the keyboard away has written enough. On Android the field doesn't hear of it.
    view?.addEventListener("resize", () => {
        const wasUp = isUp;
        isUp = isWanted && view.height < height - 100;
        if (wasUp && !isUp) field.blur();
    });
    field.addEventListener("blur", () => {
        if (isWanted) press("Escape", 27);
        setTimeout(() => dispatchEvent(new Event("resize")), 500);  // the phone may have been turned meanwhile
    });
});
