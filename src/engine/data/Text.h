#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::vector<std::uint8_t>;

/// The number that the text begins with, else 0; "0x" for colours.
double numberFrom(std::string_view text);
int wholeFrom(std::string_view text);          // cuts fractions
unsigned unsignedFrom(std::string_view text);  // and wraps: "-1" is 4294967295
int wholeFrom(double number);
unsigned unsignedFrom(double number);
std::string textFrom(double number);  // 3.0 is "3"

std::string lowerCase(std::string_view text);
std::vector<std::string> split(std::string_view text, char at);
std::vector<std::string> listFrom(std::string_view text);  // between commas, without the blanks around
std::string trimmed(std::string_view text);

/// Of a name among all of its kind; one that isn't there is an error that tells the kind.
std::size_t indexOf(std::string_view name, std::span<const std::string_view> names, const char* kind);

}  // namespace engine
