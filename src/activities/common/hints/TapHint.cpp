#include "activities/common/hints/TapHint.h"

#include "framework/features/hub/GameUtils.h"

namespace game {

namespace {

constexpr double REST_SECONDS = 2.5;  // also before the first taps
constexpr unsigned TAPS = 2;

}  // namespace

TapHint::TapHint(const ContainerPtr& layer, Point fingertip) {
    const GameUtils* hub = GameUtils::instance();
    const AtlasPtr coins = hub ? hub->CoinsAtlas() : nullptr;
    if (!coins) return;
    HintManager& hand = hand_.emplace(coins->texture("hand_pointer"), 1, NONE, std::nullopt, layer);
    hand.Start();
    hand.Wait(REST_SECONDS);
    hand.Show({fingertip.x, fingertip.y + hand.HintHeight() / 2});
    hand.Click(TAPS);
    hand.Hide();
}

}  // namespace game
