#pragma once
#include "Sheet.h"

namespace bake {

/// A picture where the app puts it, on a stage of 768 x 1280.
struct Placed {
    const Picture* picture;
    double x, y, width, height;
};

/// "layout:scenes/race/town.xml,3": the pictures of the third layout in that file.
std::vector<Placed> readLayout(const std::string& source, Drawings& drawings, const Where& where);

}  // namespace bake
