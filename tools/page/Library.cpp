// What the standard library of Debian 12's emscripten lacks, and its newer headers promise.
#include <charconv>
#include <cstdio>
#include <cstdlib>

#if _LIBCPP_VERSION < 170000

/// The shortest one that is read as the same number.
std::to_chars_result std::to_chars(char* first, char* last, double number, chars_format format) {
    const auto room = static_cast<std::size_t>(last - first);
    int length = 0;
    for (int digits = 0; digits <= 40; ++digits) {
        length = std::snprintf(first, room, format == chars_format::fixed ? "%.*f" : "%.*e", digits, number);
        if (std::strtod(first, nullptr) == number) break;
    }
    return {first + length, {}};
}

#endif
