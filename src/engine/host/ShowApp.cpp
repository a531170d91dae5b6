#include "engine/host/ShowApp.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <random>
#include <thread>

#include "engine/host/Loop.h"
#include "engine/host/SystemEvents.h"
#include "engine/host/Words.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

/// The same one wherever the app is started from: a relative path doesn't count.
fs::path homeFolder(const char* variable, const char* usual) {
    const auto absolute = [](const char* path) { return path && *path == '/'; };
    if (const char* given = std::getenv(variable); absolute(given)) return given;
    const char* home = std::getenv("HOME");
    if (const passwd* user = absolute(home) ? nullptr : getpwuid(getuid())) home = user->pw_dir;
    return fs::path(home ? home : "") / usual;
}

/// Holds the storage for one copy of the app: two would overwrite each other's coins. The system lets go of
/// it however the app ends.
class OnlyCopy {
public:
    OnlyCopy(const fs::path& storage, const std::string& title) {
        std::error_code problem;
        fs::create_directories(storage, problem);
        folder_ = open(storage.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
        for (int tries = 0; tries < 20; ++tries) {  // one that was just closed outlives its window
            if (folder_ < 0 || flock(folder_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
        close(folder_);
        throw Error(title + " is running already");
    }
    ~OnlyCopy() {
        if (folder_ >= 0) close(folder_);
    }
    OnlyCopy(const OnlyCopy&) = delete;
    OnlyCopy& operator=(const OnlyCopy&) = delete;

private:
    int folder_;
};

}  // namespace

int showApp(const char* name, int count, char** words, const std::function<std::shared_ptr<void>()>& start) {
    try {
        Options options;
        options.screen = Screen::window;
        options.sound = true;
        options.waitForLoads = false;
        options.seed = std::random_device{}();
        Device& device = options.device;
        device.languages = systemLanguages();
        device.systemLanguage = device.languages.front().substr(0, 2);
        device.storage = homeFolder("XDG_DATA_HOME", ".local/share") / name;
        device.cache = homeFolder("XDG_CACHE_HOME", ".cache") / name;
        readWords(count, words, device);
        options.standIns = device.manufacturer != "linux";  // a desktop opens links by itself

        const OnlyCopy onlyCopy(device.storage, options.title);
        Loop loop(std::move(options));
        const std::shared_ptr<void> running = start();
        return loop.run();
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << std::endl;
        return 1;
    }
}

}  // namespace engine
