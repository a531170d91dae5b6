/*
 * Reads numbers out of loose text, writes them as text, and cuts, trims and looks up texts. The
 * number readers don't fail: what can't be read counts as 0. The whole and unsigned readings of a
 * text go through numberFrom() and then share one wrapping rule in unsignedFrom(double).
 */
#include "engine/data/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <cstdlib>

#include "engine/life/Errors.h"

namespace engine {

namespace {

constexpr std::string_view spaces = " \t\r\n\v\f";

bool isDigit(char letter) { return letter >= '0' && letter <= '9'; }

}  // namespace

double numberFrom(std::string_view text) {
    // Of blanks alone the search finds npos, and min() then removes the whole text.
    text.remove_prefix(std::min(text.find_first_not_of(spaces), text.size()));
    bool negative = text.starts_with('-');
    if (negative || text.starts_with('+')) text.remove_prefix(1);

    double number = 0;
    if (text.starts_with("0x") || text.starts_with("0X")) {
        std::uint64_t whole = 0;
        // Without digits, or with more than 64 bits of them, whole stays 0.
        std::from_chars(text.data() + 2, text.data() + text.size(), whole, 16);
        number = static_cast<double>(whole);
    } else if (!text.empty() && (isDigit(text[0]) || text[0] == '.')) {  // not "inf" and "nan"
        // Phones' libraries have no std::from_chars for it.
        const std::string digits(text.substr(0, text.find_first_not_of("0123456789.eE+-")));
        number = std::strtod(digits.c_str(), nullptr);
        if (std::isinf(number)) number = 0;
    }
    return negative ? -number : number;
}

int wholeFrom(std::string_view text) { return wholeFrom(numberFrom(text)); }

unsigned unsignedFrom(std::string_view text) { return unsignedFrom(numberFrom(text)); }

// By way of unsigned, so that 4294967295 becomes -1.
int wholeFrom(double number) { return static_cast<int>(unsignedFrom(number)); }

unsigned unsignedFrom(double number) {
    if (!std::isfinite(number)) return 0;
    // fmod keeps the sign and brings the number into the range of int64; the step through int64
    // lets negatives wrap, which a direct cast to unsigned leaves undefined. 4294967298.7 becomes
    // 2.
    return static_cast<unsigned>(static_cast<std::int64_t>(std::fmod(std::trunc(number), 4294967296.0)));
}

std::string textFrom(double number) {
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number < 0 ? "-Infinity" : "Infinity";
    // Also catches negative zero, which would be written as "-0".
    if (number == 0) return "0";
    double size = std::abs(number);
    auto format = size >= 1e-6 && size < 1e21 ? std::chars_format::fixed : std::chars_format::scientific;
    char letters[64];
    // Without a precision, to_chars writes the fewest digits that read back as the same number:
    // 0.1 stays "0.1", and 1e21 is "1e+21".
    return {letters, std::to_chars(letters, letters + sizeof letters, number, format).ptr};
}

std::string lowerCase(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}

std::vector<std::string> split(std::string_view text, char at) {
    std::vector<std::string> parts;
    for (;;) {
        std::size_t end = text.find(at);
        // Empty parts are kept: "a,,b" gives three, and an empty text gives one empty part.
        parts.emplace_back(text.substr(0, end));
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::vector<std::string> listFrom(std::string_view text) {
    std::vector<std::string> list = split(text, ',');
    for (std::string& part : list) part = trimmed(part);
    return list;
}

std::string trimmed(std::string_view text) {
    std::size_t start = text.find_first_not_of(spaces);
    if (start == std::string_view::npos) return "";
    return std::string(text.substr(start, text.find_last_not_of(spaces) - start + 1));
}

std::size_t indexOf(std::string_view name, std::span<const std::string_view> names, const char* kind) {
    const auto found = std::find(names.begin(), names.end(), name);
    if (found == names.end())
        throw Error(std::string("no ") + kind + " is called \"" + std::string(name) + "\"");
    return found - names.begin();
}

}  // namespace engine
