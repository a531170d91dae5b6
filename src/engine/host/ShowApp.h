#pragma once

#include <functional>
#include <memory>

namespace engine {

/// Shows an app in a window, set up by the program's words. What it stores lies in the user's home, in
/// folders of its name. What `start` returns lives until the end.
int showApp(const char* name, int count, char** words, const std::function<std::shared_ptr<void>()>& start);

}  // namespace engine
