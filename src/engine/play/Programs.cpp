#include "engine/play/Programs.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <map>

#include "engine/data/Text.h"
#include "engine/host/Loop.h"
#include "engine/host/SystemEvents.h"
#include "engine/play/Player.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

/// Words like "--seed 5", each with how it is set.
using Choices = std::map<std::string, std::function<void(const std::string&)>, std::less<>>;

void readWords(int count, char** words, const Choices& choices) {
    for (int i = 1; i < count; ++i) {
        const auto choice = choices.find(words[i]);
        if (choice == choices.end()) {
            std::string known;
            for (const auto& each : choices) known += " " + each.first;
            throw Error("unknown: " + std::string(words[i]) + "; there are" + known);
        }
        const bool alone = choice->first == "--debugger";
        if (!alone && i + 1 == count) throw Error(choice->first + " needs a value");
        choice->second(alone ? "" : words[++i]);
    }
}

/// The baked content lies beside the programs' folder, wherever they are started from.
fs::path builtContent() {
    std::error_code problem;
    const fs::path program = fs::read_symlink("/proc/self/exe", problem);
    return program.parent_path().parent_path().parent_path() / "content";
}

Choices choicesOf(Device& device) {
    const auto one = [](const std::string& name) {
        for (const char* known : {"android", "ios", "linux"})
            if (name == known) return name;
        throw Error("--device is android, ios or linux, not " + name);
    };
    return {
        {"--content",
         [&device](const std::string& folder) {
             if (!fs::exists(fs::path(folder) / "data.xml")) throw Error("there is no data.xml in " + folder);
             device.application = folder;
         }},
        {"--device", [&device, one](const std::string& name) { device.manufacturer = one(name); }},
        {"--language",
         [&device](const std::string& language) {
             device.languages = {language};
             device.systemLanguage = language.substr(0, 2);
         }},
        {"--storage",
         [&device](const std::string& folder) {
             fs::create_directories(folder);
             device.storage = folder;
         }},
        {"--debugger", [&device](const std::string&) { device.debugger = true; }},
    };
}

/// "768x1280"
void readSize(Device& device, const std::string& text) {
    const std::size_t by = std::min(text.find('x'), text.size());
    device.stageWidth = numberWord(text.substr(0, by)).value_or(0);
    device.stageHeight = numberWord(text.substr(by).erase(0, 1)).value_or(0);
    if (device.stageWidth < 1 || device.stageHeight < 1) throw Error("--stage is like 768x1280, not " + text);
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

int withErrorsTold(std::ostream& out, const std::function<int()>& program) {
    try {
        return program();
    } catch (const std::exception& error) {
        out << "error: " << error.what() << std::endl;
        return 1;
    }
}

fs::path homeFolder(const char* variable, const char* usual) {
    if (const char* given = std::getenv(variable); given && *given) return given;
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : ".") / usual;
}

}  // namespace

int showApp(int count, char** words, const App& app) {
    return withErrorsTold(std::cerr, [&] {
        Options options;
        options.screen = Screen::window;
        options.sound = true;
        options.waitForLoads = false;
        Device& device = options.device;
        device.application = builtContent();
        device.languages = systemLanguages();
        device.systemLanguage = device.languages.front().substr(0, 2);
        device.storage = homeFolder("XDG_DATA_HOME", ".local/share") / "dashway";
        device.cache = homeFolder("XDG_CACHE_HOME", ".cache") / "dashway";
        readWords(count, words, choicesOf(device));
        options.standIns = device.manufacturer != "linux";  // a desktop opens links by itself

        Loop loop(std::move(options));
        const std::shared_ptr<void> running = app.start(loop);
        return loop.run();
    });
}

int playApp(int count, char** words, const App& app) {
    return withErrorsTold(std::cout, [&] {
        Options options;
        options.screen = Screen::invisible;
        options.wallClock = 1767258000000;  // a Thursday in 2026, at 9 in the morning
        Device& device = options.device;
        device.manufacturer = "android";
        device.application = builtContent();
        Choices choices = choicesOf(device);
        choices["--stage"] = [&device](const std::string& size) { readSize(device, size); };
        choices["--seed"] = [&options](const std::string& seed) {
            const std::optional<double> number = numberWord(seed);
            if (!number) throw Error("--seed is a number, not " + seed);
            options.seed = unsignedFrom(*number);
        };
        readWords(count, words, choices);

        const FreshFolder fresh;
        if (device.storage.empty()) device.storage = fresh.path() / "storage";
        device.cache = fresh.path() / "cache";

        Loop loop(std::move(options));
        Scope scope{nullptr};
        loop.crashed.listen(scope,
                            [](const std::string& message) { std::cout << "uncaught: " << message << '\n'; });
        Player player(loop, std::cout);
        if (app.teach) app.teach(player);
        const std::shared_ptr<void> running = app.start(loop);
        const int status = player.play(std::cin);
        loop.leave();  // as at any end of the app: what is still in the air is paid
        return status;
    });
}

}  // namespace engine
