#pragma once

#include <iterator>

#include "framework/base/utils/Random.h"

namespace game {

/// One throw of the dice: any item of a list that is not empty.
template <class List>
const auto& OneOf(const List& list) {
    return list[Utils::RandomIndex(std::size(list))];
}

}  // namespace game
