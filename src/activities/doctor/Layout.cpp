#include "activities/doctor/Layout.h"

#include <cmath>

namespace game::doctor {

namespace {

constexpr double BOX_SHARE = 300.0 / 768;                          // of the stage's width
constexpr double BASE_WIDTH = 146, BASE_HEIGHT = 12, MARGIN = 15;  // design units
constexpr double SLOT_SHARE = 0.3, SLOT_LIFT = 0.03;               // of the box

constexpr struct {
    bool isRight;
    double baseY;       // of the box's height
    double leftOfBase;  // the part of the slot that lies left of its base's centre
    double height;      // of a full slot's
} PLACES[] = {
    {false, 0.45, 0.5, 0.6}, {true, 0.45, 0.5, 1}, {false, 0.95, 1.0 / 3, 1}, {true, 0.95, 0.25, 1}};

}  // namespace

Layout::Layout(double stageWidth, double stageHeight, double scale, double bannerHight) {
    using std::floor;
    const double boxWidth = floor(BOX_SHARE * stageWidth), boxHeight = stageHeight - bannerHight;
    toolBox = {stageWidth - boxWidth, 0, boxWidth, boxHeight};

    const double baseWidth = floor(BASE_WIDTH * scale), inset = (boxWidth / 2 - baseWidth) / 2;
    const double slotWidth = floor(SLOT_SHARE * boxWidth), lift = floor(SLOT_LIFT * boxHeight);
    for (std::size_t i = 0; i < bases.size(); ++i) {
        const auto& place = PLACES[i];
        bases[i] = {floor(place.isRight ? stageWidth - inset - baseWidth : toolBox.x + inset),
                    floor(place.baseY * boxHeight), baseWidth, floor(BASE_HEIGHT * scale)};
        const double height = floor(place.height * floor(SLOT_SHARE * boxHeight));
        slots[i] = {floor(bases[i].centre().x - place.leftOfBase * slotWidth), bases[i].y - lift - height,
                    slotWidth, height};
    }

    const double margins = 2 * MARGIN * scale;
    const double fit =
        std::min(floor(toolBox.x - margins) / ORIG_HAND_WIDTH, floor(boxHeight - margins) / ORIG_HAND_HEIGHT);
    const double width = ORIG_HAND_WIDTH * fit, height = ORIG_HAND_HEIGHT * fit;
    hand = {(toolBox.x - width) / 2, (boxHeight - height) / 2, width, height};
}

}  // namespace game::doctor
