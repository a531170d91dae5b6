#include "tools/player/PlayApp.h"

#include <unistd.h>

#include <filesystem>
#include <iostream>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "engine/host/Words.h"
#include "tools/player/Player.h"

namespace tools {

using namespace engine;
namespace fs = std::filesystem;

namespace {

/// "768x1280"
void readSize(Device& device, const std::string& text) {
    const std::size_t by = std::min(text.find('x'), text.size());
    device.stageWidth = numberWord(text.substr(0, by)).value_or(0);
    device.stageHeight = numberWord(text.substr(by).erase(0, 1)).value_or(0);
    if (device.stageWidth < 1 || device.stageHeight < 1) throw Error("--stage is like 768x1280, not " + text);
}

unsigned seedFrom(const std::string& text) {
    if (const std::optional<double> number = numberWord(text)) return unsignedFrom(*number);
    throw Error("--seed is a number, not " + text);
}

/// Gone at the end, with all that was stored in it.
class FreshFolder {
public:
    FreshFolder() {
        std::string name = (fs::temp_directory_path() / "play-XXXXXX").string();
        if (!mkdtemp(name.data())) throw Error("can't make a folder like " + name);
        path_ = name;
    }
    ~FreshFolder() {
        std::error_code problem;
        fs::remove_all(path_, problem);
    }
    FreshFolder(const FreshFolder&) = delete;
    FreshFolder& operator=(const FreshFolder&) = delete;
    const fs::path& path() const { return path_; }

private:
    fs::path path_;
};

}  // namespace

int playApp(int count, char** words, const std::function<std::shared_ptr<void>()>& start,
            const std::function<void(Player&)>& teach) {
    try {
        Options options;
        options.screen = Screen::invisible;
        options.wallClock = 1767258000000;  // a Thursday in 2026, at 9 in the morning
        Device& device = options.device;
        device.manufacturer = "android";
        readWords(count, words, device,
                  {{"--stage", [&device](const std::string& size) { readSize(device, size); }},
                   {"--seed", [&options](const std::string& seed) { options.seed = seedFrom(seed); }}});

        const FreshFolder fresh;
        if (device.storage.empty()) device.storage = fresh.path() / "storage";
        device.cache = fresh.path() / "cache";

        Loop loop(std::move(options));
        Scope scope{nullptr};
        loop.crashed.listen(scope,
                            [](const std::string& message) { std::cout << "uncaught: " << message << '\n'; });
        Player player(loop, std::cout);
        if (teach) teach(player);
        const std::shared_ptr<void> running = start();
        const int status = player.play(std::cin);
        loop.leave();  // as at any end of the app: what is still in the air is paid
        return status;
    } catch (const std::exception& error) {
        std::cout << "error: " << error.what() << std::endl;
        return 1;
    }
}

}  // namespace tools
