/*
 * Lays out the rows and holds the ground on which the farming steps put their pictures. The
 * constructor fixes the rows' positions once. Add places pictures on the ground, and Reset clears
 * them for a new cycle while the positions stay.
 */
#include "activities/farm/Field.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"

namespace game::farm {

namespace {

constexpr double FIELD_TOP = 300, ROW_HEIGHT = 82;  // design units
constexpr double ROW_GAP = 50;                      // stage pixels
constexpr double RIDING_DEPTH = 0.9;                // of a row's height

}  // namespace

Field::Field(NeededSheet pictures, Clock& mainClock, Container& root)
    : sheet(std::move(pictures)), clock(mainClock), layer(root), scaleY(GameInfo::gloablGameInfo().scaleY()) {
    // At a scaleY of 2 a row takes 164 plus the unscaled gap of 50, so the tops are 600, 814 and
    // 1028.
    double top = FIELD_TOP * scaleY;
    for (FarmingRowInfo& row : rows) {
        row.y = std::floor(top);
        row.ridingLine = row.y + RIDING_DEPTH * ROW_HEIGHT * scaleY;
        top += ROW_HEIGHT * scaleY + ROW_GAP;
    }
    ground->touchable = false;
    layer.addChild(ground);
}

ImagePtr Field::Add(std::string_view picture, double scale) const {
    const ImagePtr image = Smoothed(sheet.MakeImage(picture));
    image->setScale(scale);
    ground->addChild(image);
    return image;
}

void Field::Reset() {
    ground->removeChildren();
    // The rows' own pointers must go along with the children, or the next cycle would find old
    // spots.
    for (FarmingRowInfo& row : rows) {
        row.grooves = nullptr;
        row.spots.clear();
    }
}

void Release(ImagePtr& image) {
    // The caller's pointer is emptied first, so the spot reads as bare; a null pointer is
    // accepted.
    if (const ImagePtr gone = std::exchange(image, nullptr)) gone->dispose();
}

}  // namespace game::farm
