#pragma once

#include <iterator>

#include "framework/Common.h"
#include "framework/base/utils/Random.h"

namespace game {

/// One throw of the dice: any real from `least` to just below `most`.
inline double Between(double least, double most) { return least + (most - least) * Loop::current().random(); }

/// One throw of the dice: any item of a list that is not empty.
template <class List>
const auto& OneOf(const List& list) {
    return list[Utils::RandomIndex(std::size(list))];
}

}  // namespace game
