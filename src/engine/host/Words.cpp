/*
 * Turns the command line into device settings: a table maps each word to a function that stores
 * its value, and a loop looks up the words and runs their functions. The content folder is preset
 * before the loop, so that a word can replace it, and checked after.
 */
#include "engine/host/Words.h"

#include "engine/life/Errors.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

Choices choicesOf(Device& device) {
    const auto one = [](const std::string& name) {
        for (const char* known : {"android", "ios", "linux"})
            if (name == known) return name;
        throw Error("--device is android, ios or linux, not " + name);
    };
    return {
        {"--content", [&device](const std::string& folder) { device.application = folder; }},
        {"--device", [&device, one](const std::string& name) { device.manufacturer = one(name); }},
        {"--language",
         [&device](const std::string& language) {
             device.languages = {language};
             // The first two letters alone: "de-DE" gives "de".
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

}  // namespace

fs::path builtContent() {
    std::error_code problem;
    const fs::path program = fs::read_symlink("/proc/self/exe", problem);
    // Three steps up: /a/build/bin/app gives /a/content. If the link can't be read, the path is
    // empty and the result is the relative "content".
    return program.parent_path().parent_path().parent_path() / "content";
}

void readWords(int count, char** words, Device& device, Choices choices) {
    device.application = builtContent();
    // merge leaves entries that are there already, so a program's own choice wins over a common
    // one of the same name.
    choices.merge(choicesOf(device));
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
    if (!fs::exists(device.application / "data.xml"))
        throw Error("there is no data.xml in " + device.application.string());
}

}  // namespace engine
