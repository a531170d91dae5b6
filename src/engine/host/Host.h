#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Painter;

/// What the app is told of the device that it runs on.
struct Device {
    std::string manufacturer = "linux";  // contains "android" or "ios" on phones, "apple" on an iPhone's page
    std::vector<std::string> languages = {"en"};
    std::string systemLanguage = "en";
    bool debugger = false;
    double stageWidth = 768, stageHeight = 1280;
    std::filesystem::path application{};  // data.xml and the assets; read only
    std::filesystem::path storage{};
    std::filesystem::path cache{};
};

/// Where pictures go.
enum class Screen {
    window,     // a real one
    invisible,  // real pixels, nothing to see
    none,       // sizes known, nothing drawn
};

/// The time that rounds wait for when the app runs on its own. A test lets it pass as it likes.
struct RealTime {
    std::function<double()> now;  // ms, from whenever on
    std::function<void(double milliseconds)> sleep;  // none: who calls for each picture does it

    static RealTime ofTheSystem();
};

struct Options {
    Device device{};
    Screen screen = Screen::none;
    bool sound = false;        // a real sound device
    bool waitForLoads = true;  // a round waits for the loads asked for before it
    unsigned seed = 1;
    double wallClock = 0;  // ms since 1970 at the start; 0: the real one, which then runs on its own
    bool standIns = true;  // ads, links and the like are played
    std::string title = "Dashway";
    std::shared_ptr<Painter> painter{};  // a display that tests play; none: that of the screen
};

}  // namespace engine
