#include "engine/services/SystemOutside.h"

#include <emscripten.h>

namespace engine {

namespace {

class PageOutside : public Outside {
    /// A page has no store to lead to, and a child would lose the game.
    bool open(const std::string&) override { return false; }

    bool canShare() const override {
        return EM_ASM_INT({
            const file = new File([], "picture.png", {type : "image/png"});
            return navigator.canShare && navigator.canShare({files : [file]});
        });
    }

    /// Browsers allow it for a second or more after a touch.
    bool share(const std::string& text, BitmapPtr picture, const std::string& package) override {
        if (!package.empty()) return false;
        const Bytes file = picture ? picture->png() : Bytes();
        EM_ASM(
            {
                const what = {text : UTF8ToString($0)};
                const file = HEAPU8.slice($1, $1 + $2);
                if ($2) what.files = [new File([file], "picture.png", {type : "image/png"})];
                navigator.share(what).catch(function(){});  // nobody was chosen
            },
            text.c_str(), file.data(), file.size());
        return true;
    }

    bool installed(const std::string&, const std::string&) const override { return false; }
    std::string clipboard() const override { return ""; }
    void setClipboard(const std::string&) override {}
};

}  // namespace

std::unique_ptr<Outside> systemOutside() { return std::make_unique<PageOutside>(); }

}  // namespace engine
