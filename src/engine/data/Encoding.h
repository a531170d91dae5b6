#pragma once

#include <string>
#include <string_view>

#include "engine/data/Value.h"

namespace engine {

/// A value as bytes, which keep the kinds of all that is in it. An object can't be kept: an error.
std::string encoded(const Value& value);
Value decoded(std::string_view bytes);  // an error when they are no value

}  // namespace engine
