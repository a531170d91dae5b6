/*
 * Turns sown spots into ripe plants while the can is held over them. The can's handler visits the
 * spots: soil under the can becomes a young plant with a growth tween, and a plant's tween runs or
 * pauses as the can comes and goes. When a tween completes, the ripe product replaces the plant.
 * The sound follows the entries of growing_, and the last ripe spot puts the can away and calls
 * onDone_.
 */
#include "activities/farm/Watering.h"

#include <algorithm>

#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::farm {

namespace {

constexpr double CAN_SCALE = 0.7, ARROW_SCALE = 0.3;
constexpr double GROW_SECONDS = 1, GROWTH = 1.5;
constexpr double ARROW_GAP = 0.35;  // of its height
constexpr double BLINK_MILLISECONDS = 500;

}  // namespace

Watering::Watering(Field& field, Point button, NeededSound sprinkling, HintCounter& arrowCounter,
                   std::function<void()> onDone)
    : field_(field),
      sprinkling_(sprinkling),
      arrowCounter_(arrowCounter),
      onDone_(std::move(onDone)),
      can_(field, Scaled(field.sheet.MakeImage("water"), CAN_SCALE), button,
           [this] { WaterHolderTouchHandler(); }) {
    std::vector<std::string> kinds = {"cabbage", "onion", "radish"};
    for (const std::string& kind : kinds) field.sheet.Require({kind + "_"}, 3);  // young, ripe and reaped
    Utils::RandomizeArray(kinds);
    // The shuffled list gives each row a different product.
    for (std::size_t i = 0; i < NUM_FARMING_ROWS; ++i) field.rows[i].productName = kinds[i];
    if (arrowCounter.isHintDue() && field.sheet.has("shem")) ShowArrow();
}

void Watering::ShowArrow() {
    const Rect& spot = field_.rows[0].spots.back().ground;
    arrow_ = field_.Add("shem", ARROW_SCALE * DesignScale());
    arrow_->setRotation(Utils::deg2rad(180));
    // The centre lies 0.35 + 0.5 = 0.85 of the arrow's height below the soil, which leaves a gap
    // of 0.35.
    CentreOn(*arrow_, {spot.centre().x, spot.bottom() + (ARROW_GAP + 0.5) * arrow_->height()});
    blinker_.Start(arrow_, BLINK_MILLISECONDS);
}

void Watering::WaterHolderTouchHandler() {
    for (FarmingRowInfo& row : field_.rows) {
        for (Spot& spot : row.spots) {
            if (spot.plant) {
                // Sprout sets the plant and its entry together and PlantTweenCompleted removes
                // both, so at() finds an entry for a growing plant. It would throw if the two got
                // out of step.
                Growth& growth = growing_.at(&spot);
                growth.isWatered = can_.Covers(*spot.plant, spot);
                growth.isWatered ? growth.tween.resume() : growth.tween.pause();
            } else if (spot.soil && can_.Covers(*spot.soil, spot)) {
                Sprout(spot, row.productName);
            }
        }
    }
    SoundWhileAnyGrows();
}

/// It grows about the middle of its lower edge.
void Watering::Sprout(Spot& spot, const std::string& productName) {
    Release(spot.soil);
    Release(spot.seed);
    spot.plant = field_.Add(productName + "_1", 1);
    FitWidth(*spot.plant, spot.ground.width);
    spot.plant->setPlace(spot.ground.x, spot.ground.y);
    // The corner shifts to keep the foot in place at 1.5 times the size. A plant 80 wide and 60
    // high moves 20 left and 30 up while it grows to 120 by 90.
    growing_[&spot].tween =
        field_.clock.tween(life_, *spot.plant, GROW_SECONDS)
            .scale(GROWTH * spot.plant->scale())
            .x(spot.ground.x - (GROWTH - 1) / 2 * spot.plant->width())
            .y(spot.ground.y - (GROWTH - 1) * spot.plant->height())
            .then([this, at = &spot, productName] { PlantTweenCompleted(*at, productName); });
}

void Watering::PlantTweenCompleted(Spot& spot, const std::string& productName) {
    spot.product = field_.Add(productName + "_2", spot.plant->scale());
    // On the same foot: it may spread wider than the young one.
    const Rect young = spot.plant->bounds();
    // Placed from the young plant's final bounds, so this must come before the plant is released.
    spot.product->setPlace(young.centre().x - spot.product->width() / 2,
                           young.bottom() - spot.product->height());
    Release(spot.plant);
    // Erased before the sound is checked, or the ripe spot would still count as growing.
    growing_.erase(&spot);
    SoundWhileAnyGrows();
    // The first plant to ripen ends the hint, and the hint is counted here rather than when it is
    // shown.
    if (arrow_) {
        arrowCounter_.Count();
        blinker_.Stop();
        Release(arrow_);
    }
    if (++currCompletedWater_ < field_.spotCount()) return;
    can_.PutAway();
    onDone_();
}

void Watering::SoundWhileAnyGrows() {
    const bool grows = std::ranges::any_of(growing_, [](const auto& each) { return each.second.isWatered; });
    // Acts on a change alone: a second plant starting under the can does not restart the loop.
    if (grows == std::exchange(isSprinkling_, grows)) return;
    sounding_.end();
    if (grows) sprinkling_.PlayLoop(sounding_);
}

}  // namespace game::farm
