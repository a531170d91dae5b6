/*
 * Shared measures for scrolling strips: the place that the XML gives, scaled for the present game,
 * the scale of an item in its square, and the band behind.
 */
#include "framework/stage/strips/StripLayout.h"

#include <cmath>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/base/state/GlobalGameInfo.h"

namespace game {

Rect StripPlace(const Xml& xml) {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    AssetDimensions dim;
    dim.InitFromXml(xml, info.scaleX(), info.scaleY(), info.stage());
    return {dim.x, dim.y, dim.width, dim.height};
}

double ScaleToFit(const DisplayObject& item, double side) {
    const Rect own = item.ownBounds();
    const double whole = std::trunc(side + 1e-9);  // 153.6 / 1.2 is 128
    // An item of 200 by 100 in a square of 128 gets 0.64, unless the game's scale is smaller. The
    // floor of 1 guards against empty bounds.
    return std::min(whole / std::max({own.width, own.height, 1.0}), GlobalGameInfo::Instance().scale());
}

std::shared_ptr<Quad> DarkBand(double width, double height, double alpha) {
    const auto band = std::make_shared<Quad>(width, height, 0);
    band->setAlpha(alpha);
    return band;
}

}  // namespace game
