#pragma once

#include <cstddef>
#include <vector>

namespace game::tree {

inline constexpr std::size_t COPIES = 3;

/// What hangs in the tree and what is looked for, as items of a theme.
struct Riddle {
    std::size_t framed = 0;
    std::vector<std::size_t> hanging;  // one for each place; three are the framed one
};

Riddle DrawRiddle(std::size_t items);  // of two or more

}  // namespace game::tree
