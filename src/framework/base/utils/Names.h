#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Common.h"

namespace game::Utils {

std::string KeyText(const Value::Key& key);

/// The keys of a dictionary or a map; sorted as texts: "10" before "9".
template <class Map>
std::vector<typename Map::key_type> DictionaryKeys(const Map& map, bool sorted = true) {
    std::vector<typename Map::key_type> keys;
    for (const auto& [key, value] : map) keys.push_back(key);
    if (sorted) {
        std::sort(keys.begin(), keys.end(),
                  [](const auto& a, const auto& b) { return KeyText(a) < KeyText(b); });
    }
    return keys;
}

std::string AddLeadingZero(double value, unsigned digits);

/// By their letters (capitals first), then by their digits as one number: img_2 before img_10. -1, 0 or 1.
int SortAlphaNum(std::string_view a, std::string_view b);

std::vector<TexturePtr> GetAlfaNumTexturesFromAtlas(const Atlas& atlas, std::string_view prefix = "");

}  // namespace game::Utils
