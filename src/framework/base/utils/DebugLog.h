#pragma once

#include <string_view>

namespace game {

/// A line for whoever develops the app, on the standard error output.
void DebugLog(std::string_view line);

/// The same, only when the device says that a debugger runs.
void DebugTrace(std::string_view line);

}  // namespace game
