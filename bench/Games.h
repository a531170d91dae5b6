#pragma once

#include <string>
#include <vector>

#include "engine/host/Loop.h"

namespace bench {

/// A wild child plays each card that long, with a line of figures for each; then all of them once more, for
/// what memory they leave behind. No cards: every one that data.xml has.
void games(engine::Loop& loop, int seconds, std::vector<std::string> cards);

}  // namespace bench
