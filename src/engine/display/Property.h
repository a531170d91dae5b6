#pragma once

#include <string_view>

namespace engine {

/// What a number can be read from, written to and changed over time, of any display object.
enum class Property {
    x,
    y,
    pivotX,
    pivotY,
    scale,
    scaleX,
    scaleY,
    width,
    height,
    rotation,
    skewX,
    skewY,
    alpha
};
Property propertyNamed(std::string_view name);  // an unknown name is an error

}  // namespace engine
