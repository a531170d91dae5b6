// Shows the tests' app in a window; after the word "play" plays it from a script.
#include <string_view>

#include "engine/host/ShowApp.h"
#include "tests/app/Toys.h"
#include "tools/player/PlayApp.h"

int main(int count, char** words) {
    const auto start = [] { return std::make_shared<tests::Toys>(engine::Loop::current()); };
    if (count > 1 && words[1] == std::string_view("play")) return tools::playApp(count - 1, words + 1, start);
    return engine::showApp("toybox", count, words, start);
}
