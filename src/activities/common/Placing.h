#pragma once

#include "framework/Common.h"

/// Sizes and places of a game's pictures.
namespace game {

double StageWidth();
double StageHeight();
bool IsStageWide();    // wider than tall
double DesignScale();  // design units to stage pixels, the same across and down
/// A game's pictures to stage pixels. Those that are baked finer than design units say so: `extra_scale`.
double PictureScale(const Xml& entry);

void Resize(DisplayObject& object, double width, double height);  // in stage pixels
void FitWidth(DisplayObject& object, double width);               // the other side follows
void FitHeight(DisplayObject& object, double height);
void CentreOn(DisplayObject& object, Point centre);  // wherever its pivot is

// These hand their object on: `layer().addChild(OverStage(sheet_.MakeImage("background")))`.
template <class Ptr>
Ptr OverStage(Ptr background) {
    Resize(*background, StageWidth(), StageHeight());
    return background;
}

template <class Ptr>
Ptr Sized(Ptr object, double designWidth, double designHeight) {
    Resize(*object, designWidth * DesignScale(), designHeight * DesignScale());
    return object;
}

/// For a picture whose pixels are design units.
template <class Ptr>
Ptr Scaled(Ptr object, double factor = 1) {
    object->setScale(factor * DesignScale());
    return object;
}

/// As large as it fits there: another app's artist may have drawn it in other proportions.
template <class Ptr>
Ptr Fitted(Ptr object, double designWidth, double designHeight) {
    const Rect own = object->ownBounds();
    return Scaled(object, std::min(designWidth / own.width, designHeight / own.height));
}

/// Hands its object on, which then fills a rectangle of its parent.
template <class Ptr>
Ptr Stretched(Ptr object, const Rect& place) {
    Resize(*object, place.width, place.height);
    object->setPlace(place.x, place.y);
    return object;
}

/// For a picture that is shown much smaller than it was baked.
inline ImagePtr Smoothed(ImagePtr image) {
    image->setSmoothing(Smoothing::trilinear);
    return image;
}

inline double Area(const Rect& rect) { return rect.empty() ? 0 : rect.width * rect.height; }
inline double SharedArea(const Rect& one, const Rect& other) { return Area(one.common(other)); }

}  // namespace game
