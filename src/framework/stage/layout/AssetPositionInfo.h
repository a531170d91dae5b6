#pragma once

#include <optional>
#include <string>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/stage/layout/AssetPositionerAnimation.h"

namespace game {

/// How an object is fitted into a rectangle.
struct Fitting {
    bool fill = true;    // stretched over all of it; scale and center then don't matter
    bool scale = true;   // as large as it fits, unstretched
    bool center = true;  // else at the top left
    bool flipped = false;
    bool flippedX = false;
};

/// One named place of a layout, and the object that stands there.
class AssetPositionInfo {
public:
    AssetPositionInfo(const Xml& object, double scaleX, double scaleY, const Stage& stage,
                      unsigned soundSceneId);

    const std::string name;
    const std::string id;  // free for the owner
    const Xml xml;
    AssetDimensions dim;      // in stage pixels, now
    AssetDimensions origDim;  // as read: the base for moving and scaling
    Fitting fitting;
    unsigned level;  // NONE: on top of all levels
    unsigned color;  // NONE: no tint
    std::string SpritesheetId;
    std::string OrderGroup;
    unsigned Order;

    bool OwnsImage() const { return assetNumber_ != NONE; }
    unsigned assetNumber() const { return assetNumber_; }
    ImagePtr LoadedImage() const;  // an error when it owns none that is loaded

    const DisplayPtr& image() const { return image_; }
    void SetImage(const DisplayPtr& object);
    /// A place without a size takes the object's own.
    void Fit(DisplayObject& object, const Fitting& how);
    void Fit(DisplayObject& object) { Fit(object, fitting); }

    void Animate(Scope& scope);
    void FinishAnimation() { entry_.Finish(); }
    void PlaySound() const;

private:
    void RestorePivot();
    void TakeSizeOf(const DisplayObject& object);

    unsigned assetNumber_ = NONE;
    unsigned soundIndex_ = NONE;
    double pivotX_, pivotY_;  // NONE: as it is
    AssetPositionerAnimation animation_;
    DisplayPtr image_;
    AssetPositionerAnimation::Entry entry_;  // the last one
    Point ownPivot_;                         // of the image, before an entry animation
    std::optional<Point> entryPivot_;        // where one has put it
};

}  // namespace game
