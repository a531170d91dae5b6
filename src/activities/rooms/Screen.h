#pragma once

#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"

namespace game::rooms {

/// The measures of the stage that a room is laid out by.
struct Screen {
    static constexpr double DESIGN_WIDTH = 768, DESIGN_HEIGHT = 1280, RIBBON_HEIGHT = 150;

    static Screen Present() {
        const GlobalGameInfo& info = GameInfo::gloablGameInfo();
        return {info.stage().stageWidth(), info.stage().stageHeight()};
    }

    double scaleX() const { return width / DESIGN_WIDTH; }
    double scaleY() const { return height / DESIGN_HEIGHT; }
    double scale() const { return std::min(scaleX(), scaleY()); }
    double bannerStartY() const { return height - RIBBON_HEIGHT * scaleY(); }
    Rect ribbon() const { return {0, bannerStartY(), width, height - bannerStartY()}; }

    double width, height;
};

/// Hands its picture on, which fills the rectangle and lets touches through.
inline ImagePtr AsDecor(ImagePtr image, const Rect& place) {
    image->touchable = false;
    return Stretched(image, place);
}

}  // namespace game::rooms
