#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "framework/base/utils/Names.h"

namespace game {

/// A sheet's names as people count them: "hat_2" before "hat_10".
inline std::vector<std::string> InNaturalOrder(std::vector<std::string> names) {
    std::ranges::sort(names, [](const auto& a, const auto& b) { return Utils::SortAlphaNum(a, b) < 0; });
    return names;
}

}  // namespace game
