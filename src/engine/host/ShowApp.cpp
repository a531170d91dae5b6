#include "engine/host/ShowApp.h"

#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "engine/host/Loop.h"
#include "engine/host/SystemEvents.h"
#include "engine/host/Words.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

fs::path homeFolder(const char* variable, const char* usual) {
    if (const char* given = std::getenv(variable); given && *given) return given;
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : ".") / usual;
}

}  // namespace

int showApp(const char* name, int count, char** words, const std::function<std::shared_ptr<void>()>& start) {
    try {
        Options options;
        options.screen = Screen::window;
        options.sound = true;
        options.waitForLoads = false;
        Device& device = options.device;
        device.languages = systemLanguages();
        device.systemLanguage = device.languages.front().substr(0, 2);
        device.storage = homeFolder("XDG_DATA_HOME", ".local/share") / name;
        device.cache = homeFolder("XDG_CACHE_HOME", ".cache") / name;
        readWords(count, words, device);
        options.standIns = device.manufacturer != "linux";  // a desktop opens links by itself

        Loop loop(std::move(options));
        const std::shared_ptr<void> running = start();
        return loop.run();
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << std::endl;
        return 1;
    }
}

}  // namespace engine
