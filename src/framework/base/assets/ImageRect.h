/*
 * Describes a rectangle and the alignments for fitting an image into it.
 */
#pragma once

#include "framework/Common.h"

namespace game {

/// A rectangle into which images are fitted without distortion.
class ImageRect {
public:
    // The values differ across both axes, so a vertical one passed as hAlignment is refused with
    // an error.
    static constexpr int VETRICAL_CENTER = 1;
    static constexpr int VETRICAL_BOTTOM = 2;
    static constexpr int HORIZINTAL_CENTER = 3;

    ImageRect(double x, double y, double width, double height);

    void InsertImage(DisplayObject& image, double rectScale, int hAlignment = HORIZINTAL_CENTER,
                     int vAlignment = VETRICAL_CENTER) const;

    double width() const { return rect_.width; }
    double height() const { return rect_.height; }

private:
    Rect rect_;
};

}  // namespace game
