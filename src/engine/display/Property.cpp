#include "engine/display/Property.h"

#include <array>

#include "engine/data/Text.h"

namespace engine {

namespace {

constexpr std::array<std::string_view, 13> propertyNames = {
    "x",     "y",      "pivotX",   "pivotY", "scale", "scaleX", "scaleY",
    "width", "height", "rotation", "skewX",  "skewY", "alpha"};

}  // namespace

Property propertyNamed(std::string_view name) {
    return static_cast<Property>(indexOf(name, propertyNames, "property"));
}

}  // namespace engine
