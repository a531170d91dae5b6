#include "activities/common/hints/TapHint.h"

#include "framework/game/GameUtils.h"

namespace game {

namespace {

constexpr double REST_SECONDS = 2.5;  // also before the first taps
constexpr unsigned TAPS = 2;

}  // namespace

TapHint::TapHint(const ContainerPtr& layer, Point fingertip)
    : hand_(GameUtils::instance()->CoinsAtlas()->texture("hand_pointer"), 1, NONE, std::nullopt, layer) {
    hand_.Start();
    hand_.Wait(REST_SECONDS);
    hand_.Show({fingertip.x, fingertip.y + hand_.HintHeight() / 2});
    hand_.Click(TAPS);
    hand_.Hide();
}

}  // namespace game
