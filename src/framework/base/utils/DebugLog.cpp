/*
 * Writes lines to the standard error output, flushing each at once because of std::endl.
 */
#include "framework/base/utils/DebugLog.h"

#include <iostream>

#include "engine/host/Loop.h"

namespace game {

void DebugLog(std::string_view line) { std::cerr << line << std::endl; }

void DebugTrace(std::string_view line) {
    if (engine::Loop::current().device().debugger) DebugLog(line);
}

}  // namespace game
