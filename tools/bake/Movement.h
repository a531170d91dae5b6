#pragma once
#include <string>
#include <vector>

#include "Fault.h"

namespace bake {

/// Which picture of a clip is drawn.
struct Frame {
    int index = 0, count = 1;
    double round() const { return static_cast<double>(index) / count; }  // 0 .. just below 1
    double way() const { return count > 1 ? static_cast<double>(index) / (count - 1) : 0; }  // 0 .. 1
};

/// How a drawing stands in its place. Lengths are shares of the picture's size.
struct Pose {
    double x = 0, y = 0, turn = 0, scaleX = 1, scaleY = 1, alpha = 1;
    double pivotX = 0.5, pivotY = 0.5;  // in the drawing
    double rim = 0;                     // how far a turning coin shows its edge
};

bool isMovement(const std::string& name);
void applyMovement(Pose& pose, const std::string& name, const std::vector<std::string>& values,
                   const Frame& frame, const Where& where);

/// "0~30~0" is a way from value to value over the clip's frames; also with colours. Other text stays.
std::string atFrame(const std::string& text, const Frame& frame, const Where& where);

}  // namespace bake
