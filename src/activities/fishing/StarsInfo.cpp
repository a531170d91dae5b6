#include "activities/fishing/StarsInfo.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"

namespace game::fishing {

namespace {

constexpr const char* FULL_PICTURE = "star_2";
constexpr double SIZE = 40, SPACE = SIZE / 5;  // design units
constexpr double POP_SECONDS = 0.5;

}  // namespace

StarsInfo::StarsInfo(const Kit& kit, int full, std::string_view emptyPicture)
    : sheet_(kit.sheet), full_(full) {
    name = "stars";
    for (int slot = 0; slot < STARS; ++slot) Put(slot < full ? FULL_PICTURE : emptyPicture, slot);
}

void StarsInfo::AddStar(Clock& clock) {
    if (full_ >= STARS) return;
    pop_.finish();
    const ImagePtr empty = stars_[full_];
    Put(FULL_PICTURE, full_++);
    addChild(empty);
    Utils::AlignPivots(*empty);
    pop_ = clock.tween(life(), *empty, POP_SECONDS).scale(0).then([empty] { empty->dispose(); });
}

Rect StarsInfo::Slot(int index) const {
    const double size = std::trunc(SIZE * DesignScale()), space = std::trunc(SPACE * DesignScale());
    return {index * (size + space), 0, size, size};
}

void StarsInfo::Put(std::string_view picture, int slot) {
    const ImagePtr star = stars_[slot] = sheet_.MakeImage(picture);
    const Rect place = Slot(slot);
    star->setSmoothing(Smoothing::trilinear);
    star->setPlace(place.x, place.y);
    Resize(*star, place.width, place.height);
    addChild(star);
}

}  // namespace game::fishing
