#include "activities/whack_levels/StarsInfo.h"

#include "activities/whack_levels/Rules.h"
#include "framework/stage/display/Display.h"

namespace game::whack_levels {

namespace {

constexpr double STAR_GAP = 10;
constexpr double PULSE_SCALE = 1.2, STAR_PULSE_SECONDS = 1;

}  // namespace

StarsInfo::StarsInfo(const NeededSheet& sheet) : full_(sheet.texture("score_star_full")) {
    for (int i = 0; i < STARS_NUM; ++i) {
        const ImagePtr slot = slots_.emplace_back(sheet.MakeImage("score_star_empty"));
        slot->setX(i * (slot->width() + STAR_GAP));
        slot->setSmoothing(Smoothing::trilinear);
        Utils::AlignPivots(*slot);
        addChild(slot);
    }
}

Point StarsInfo::GetNextStarPos() const { return toGlobal(slots_.at(collected_)->bounds().centre()); }

void StarsInfo::SetNextStar(Clock& clock) {
    Image& slot = *slots_.at(collected_++);
    slot.setTexture(full_);
    clock.tween(life(), slot, STAR_PULSE_SECONDS).scale(PULSE_SCALE).repeat(2).reverse();
}

}  // namespace game::whack_levels
