#pragma once

#include <cstddef>

namespace game {

/// When a flying insect lets a drop go: after a rest, then by luck, and never too many at once.
/// All insects of a game share one, and each asks in every frame of its flight.
class DropRule {
public:
    static constexpr std::size_t MAX_FALLING = 5;

    bool Attempt(std::size_t falling);  // true: now, and the rest begins anew

private:
    int lastDrop_ = 0;  // attempts since then
};

}  // namespace game
