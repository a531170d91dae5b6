#pragma once

#include "framework/Common.h"

namespace game {

/// The rectangle on the stage that a strip's element describes.
Rect StripPlace(const Xml& xml);

/// At which an item fits into a square, cut to whole pixels; never above the design's.
double ScaleToFit(const DisplayObject& item, double side);

/// What lies behind a strip's cells.
std::shared_ptr<Quad> DarkBand(double width, double height, double alpha);

}  // namespace game
