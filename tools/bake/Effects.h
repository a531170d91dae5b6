#pragma once
#include <string>
#include <vector>

#include "Surface.h"

namespace bake {

/// Changes to what was drawn: colours, rims, shadows.
bool isEffect(const std::string& name);

/// The room that an effect needs around the drawing, in pixels.
double effectMargin(const std::string& name, const std::vector<std::string>& values, const Surface& canvas,
                    const Where& where);

void applyEffect(Surface& surface, const std::string& name, const std::vector<std::string>& values,
                 const Where& where);

}  // namespace bake
