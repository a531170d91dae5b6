/*
 * Turns keys and numbers into text and puts names into a natural order. That order compares the
 * letters first, then all digits as one number; other characters don't count. Textures fetched
 * from an atlas follow it, so numbered pictures come in counting order.
 */
#include "framework/base/utils/Names.h"

#include <limits>

namespace game::Utils {

namespace {

bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string Only(std::string_view name, bool (*wanted)(char)) {
    std::string left;
    std::copy_if(name.begin(), name.end(), std::back_inserter(left), wanted);
    return left;
}

/// Of all digits of the name; one that is too long counts as the greatest.
int Number(std::string_view name) {
    constexpr int GREATEST = std::numeric_limits<int>::max();
    std::int64_t number = 0;
    for (const char digit : Only(name, IsDigit)) {
        // Capping at each step, not at the end, keeps number * 10 within 64 bits however many
        // digits come.
        number = std::min<std::int64_t>(GREATEST, number * 10 + (digit - '0'));
    }
    return static_cast<int>(number);
}

int Compared(const auto& a, const auto& b) { return a == b ? 0 : a > b ? 1 : -1; }

}  // namespace

std::string KeyText(const Value::Key& key) {
    const auto* text = std::get_if<std::string>(&key);
    return text ? *text : std::to_string(std::get<std::int64_t>(key));
}

std::string AddLeadingZero(double value, unsigned digits) {
    std::string text = textFrom(value);
    // The check keeps digits - text.size() from wrapping: 7 with 3 digits gives 007, and 1234
    // stays as it is.
    if (text.size() < digits) text.insert(0, digits - text.size(), '0');
    return text;
}

int SortAlphaNum(std::string_view a, std::string_view b) {
    const int letters = Compared(Only(a, IsLetter), Only(b, IsLetter));
    return letters != 0 ? letters : Compared(Number(a), Number(b));
}

std::vector<TexturePtr> GetAlfaNumTexturesFromAtlas(const Atlas& atlas, std::string_view prefix) {
    std::vector<std::string> names = atlas.names(prefix);
    // Names such as a_1 and a1 compare as equal; the stable sort leaves them in the atlas's order.
    std::stable_sort(names.begin(), names.end(),
                     [](const auto& a, const auto& b) { return SortAlphaNum(a, b) < 0; });
    std::vector<TexturePtr> textures;
    for (const std::string& name : names) textures.push_back(atlas.texture(name));
    return textures;
}

}  // namespace game::Utils
