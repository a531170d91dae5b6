#include "engine/services/SystemOutside.h"

#include <SDL.h>

namespace engine {

namespace {

class SystemOutside : public Outside {
    bool open(const std::string& address) override { return SDL_OpenURL(address.c_str()) == 0; }
    bool canShare() const override { return false; }
    bool share(const std::string&, BitmapPtr, const std::string&) override { return false; }
    bool installed(const std::string&, const std::string&) const override { return false; }
    std::string clipboard() const override {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        return text ? text.get() : "";
    }
    void setClipboard(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
};

}  // namespace

std::unique_ptr<Outside> systemOutside() { return std::make_unique<SystemOutside>(); }

}  // namespace engine
