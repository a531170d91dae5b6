#pragma once

#include "framework/stage/needs/Needed.h"

namespace game {

class AssetsPositionerInfo;

/// What somebody peeps out of: a picture, and before it its lip, the picture of the same name with "_1".
///
///     const ContainerPtr sprite = hole.Lower(mole, 0.8);
///     juggler().tween(run(), *mole, 1).y(0).repeat(2).reverse().then([sprite] { sprite->dispose(); });
class Hole {
public:
    /// As large as it fits into that position of the layout, and not shown yet.
    Hole(const NeededSheet& sheet, AssetsPositionerInfo& holesMatrix, const std::string& textureName,
         const std::string& position);

    void Attach(Container& sprite) const;
    void BringCloseImageToFront() const;
    const ImagePtr& GetImage() const { return image_; }
    double GetClosedY() const { return closeImage_->y(); }  // the top of the lip

    /// Puts a figure of its final size behind the lip, in a new container that takes no touches and shows
    /// nothing below the cut line. That lies `cutShare` of the hole's height below its top. The figure's y
    /// is its height now, out of sight; at 0 it is fully up.
    ContainerPtr Lower(const DisplayPtr& figure, double cutShare) const;

private:
    ImagePtr image_, closeImage_;
};

}  // namespace game
