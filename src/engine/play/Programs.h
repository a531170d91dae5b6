#pragma once

#include <functional>
#include <memory>

namespace engine {

class Loop;
class Player;

/// An app as the programs start it.
struct App {
    std::function<std::shared_ptr<void>(Loop&)> start;  // what it returns lives until the end
    std::function<void(Player&)> teach{};               // the player's commands for it
};

/// Shows the app in a window: --device, --language, --content.
int showApp(int count, char** words, const App& app);

/// Plays it without one, by the commands on the standard input.
int playApp(int count, char** words, const App& app);

}  // namespace engine
