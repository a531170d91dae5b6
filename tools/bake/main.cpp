// Bakes content/ into the folder that the app reads.
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <iostream>

#include "Content.h"
#include "ImageFile.h"
#include "Show.h"
#include "ShowSounds.h"

namespace {

using namespace bake;
namespace fs = std::filesystem;

constexpr const char* help =
    R"(bake [--content FOLDER] [--out FOLDER]   bakes what changed (content -> build/content)
bake --show NAME [--out FILE.png]        draws a page with all pictures of sheets/NAME.txt, or all waves of sounds/NAME.txt
bake --find WORD                         names in the drawing collection that hold WORD
)";

struct Options {
    fs::path content = "content", out;
    std::string show, find;
};

int report(const Faults& faults) {
    for (auto& message : faults.sorted()) std::cerr << message << "\n";
    return faults.none() ? 0 : 1;
}

int show(const Options& options) {
    Faults faults;
    auto name = fs::path(options.show).replace_extension().string();
    auto recipe = [&](const char* folder) { return options.content / folder / (name + ".txt"); };
    auto out = options.out.empty() ? fs::path("build/show") / (name + ".png") : options.out;
    if (fs::exists(recipe("sheets")) || !fs::exists(recipe("sounds"))) {
        Drawings drawings(options.content);
        auto plan = readSheet(recipe("sheets"), name).at(0);
        checkNames(plan, faults);
        writePng(showPage(plan, drawings, faults), out);
    } else {
        writePng(showSounds(readSounds(readForFolders(recipe("sounds")).at(0).lines)), out);
    }
    std::cout << out.string() << "\n";
    return report(faults);
}

/// Says how far it is: in one line of a terminal, now and then in a file, not at all when nothing is to do.
int bakeAll(const Options& options) {
    using Clock = std::chrono::steady_clock;
    const bool terminal = isatty(STDOUT_FILENO);
    const std::chrono::milliseconds pause(terminal ? 100 : 5000);
    const auto start = Clock::now();
    auto next = start;
    auto tell = [&](size_t done, size_t all) {
        if (Clock::now() < next) return;
        next = Clock::now() + pause;
        std::printf("[%zu/%zu] Baking pictures and sounds%c", done, all, terminal ? '\r' : '\n');
        std::fflush(stdout);
    };
    Faults faults;
    auto out = options.out.empty() ? fs::path("build/content") : options.out;
    auto baked = bakeContent(options.content, out, faults, tell);
    std::chrono::duration<double> time = Clock::now() - start;
    if (next > start)  // longer than the line that it covers
        std::printf("Baked %zu of %zu pictures and sounds in %.1f s\n", baked.now, baked.all, time.count());
    return report(faults);
}

}  // namespace

int main(int count, char** values) {
    Options options;
    std::vector<std::string> words(values + 1, values + count);
    for (size_t i = 0; i < words.size(); ++i) {
        bool more = i + 1 < words.size();
        if (words[i] == "--content" && more)
            options.content = words[++i];
        else if (words[i] == "--out" && more)
            options.out = words[++i];
        else if (words[i] == "--show" && more)
            options.show = words[++i];
        else if (words[i] == "--find" && more)
            options.find = words[++i];
        else
            return std::cerr << help, 2;
    }
    try {
        if (!options.show.empty()) return show(options);
        if (options.find.empty()) return bakeAll(options);
        for (auto& name : Drawings(options.content).find(options.find)) std::cout << name << "\n";
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
