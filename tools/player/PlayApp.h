#pragma once

#include <functional>
#include <memory>

namespace tools {

class Player;

/// Plays an app without a window, by the commands on the standard input; `teach` adds some. What `start`
/// returns lives until the end.
int playApp(int count, char** words, const std::function<std::shared_ptr<void>()>& start,
            const std::function<void(Player&)>& teach = nullptr);

}  // namespace tools
