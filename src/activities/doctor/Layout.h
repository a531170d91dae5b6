#pragma once

#include <array>

#include "framework/Common.h"

namespace game::doctor {

inline constexpr double ORIG_HAND_WIDTH = 1110, ORIG_HAND_HEIGHT = 1536;

/// Places in the tool box: upper left and right, lower left and right.
enum ToolPos { BLOOD_TOOL_POS_INDEX, PLASTER_TOOL_POS_INDEX, GERMS_TOOL_POS_INDEX, STITCH_TOOL_POS_INDEX };

/// Where everything stands, in stage pixels.
struct Layout {
    Layout(double stageWidth, double stageHeight, double scale, double bannerHight);

    Rect toolBox, hand;
    std::array<Rect, 4> bases, slots;  // by ToolPos
};

}  // namespace game::doctor
