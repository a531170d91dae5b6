#include "engine/life/Errors.h"

#include <cstdio>
#include <vector>

namespace engine {

namespace {

// Never destroyed: what ends with the process may still report and linger.
std::function<void(const std::string&)>& handler() {
    static auto& held = *new std::function<void(const std::string&)>;
    return held;
}

struct Lingerers {
    int callbacks = 0;
    std::vector<std::shared_ptr<void>> objects;
};

Lingerers& lingerers() {
    static auto& held = *new Lingerers;
    return held;
}

std::string messageOfPresentError() {
    try {
        throw;
    } catch (const std::exception& error) {
        return error.what();
    } catch (const std::string& text) {
        return text;
    } catch (const char* text) {
        return text;
    } catch (...) {
        return "an error of an unknown kind";
    }
}

}  // namespace

void setUncaughtErrorHandler(std::function<void(const std::string&)> newHandler) {
    handler() = std::move(newHandler);
}

void reportUncaughtError() noexcept {
    static bool reporting = false;  // an error of the handler's own callbacks would come back to it for ever
    if (reporting) return;
    reporting = true;
    try {
        const std::string message = messageOfPresentError();
        const auto present = handler();  // it may set another one
        if (present)
            present(message);
        else
            std::fprintf(stderr, "uncaught error: %s\n", message.c_str());
    } catch (...) {
    }
    reporting = false;
}

Lingering::Lingering() { ++lingerers().callbacks; }

Lingering::~Lingering() {
    auto& all = lingerers();
    if (all.callbacks == 1) {
        // Destructors may let go more: it joins the queue, however long the chain is.
        while (!all.objects.empty()) std::exchange(all.objects, {}).clear();
    }
    --all.callbacks;
}

void Lingering::keep(std::shared_ptr<void> object) {
    auto& all = lingerers();
    if (all.callbacks > 0 && object) all.objects.push_back(std::move(object));
}

}  // namespace engine
