/*
 * Takes one basket of clothes through the wash as a chain of steps, each opened by the end of the
 * one before. A drop on the drum closes the machine and creates the detergent step, whose callback
 * offers the power button; its tap starts the timer, and the timer's last frame leads to
 * onWashed_. Dragging stops for good at the first good drop, and power_ ends at the first tap, so
 * neither step can run twice.
 */
#include "activities/laundry/WashingPhase.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/stage/display/Display.h"

namespace game::laundry {

namespace {

constexpr const char *DRUM = "machine_down", *BASKET = "choosen_basket";
constexpr double WASH_HINT_DELAY = 1.5;
constexpr double BUNDLE_WIDTH = 0.9, BUNDLE_HEIGHT = 0.75;  // of the drum's
constexpr double TIMER_FPS = 2, TURN_SECONDS = 1, WASHED_SECONDS = 0.1;

}  // namespace

WashingPhase::WashingPhase(const Household& house, const Layout& shelf, Layout& machine, BasketPtr basket,
                           std::function<void()> onWashed)
    : Phase(house),
      shelf_(shelf),
      machine_(machine),
      basket_(std::move(basket)),
      onWashed_(std::move(onWashed)),
      washingClothesTracker_([this] { AllClothesStartDrag(); },
                             house.orGiveUp([this] { AllClothesStopDrag(); })) {
    machine_.Show(life(), *sprite_, {"machine_closed", "box", "color", "white", "timer", BASKET});
    machine_.Add(life(), *sprite_, "timer_1");
    sprite_->addChild(basket_);
    machine_.Enter(life(), BASKET, basket_);
    washingClothesTracker_.StartTracking(basket_->content);
    HintAfter(WASH_HINT_DELAY, [this] { ShowPutClothesInMachineHint(); });
}

void WashingPhase::ShowPutClothesInMachineHint() const {
    house_.ShowMoveHint(house_.Below(machine_.PlaceOf(BASKET).centre()),
                        house_.Below(machine_.PlaceOf(DRUM).centre(), 1.0 / 3), 1.5, 3);
}

// The clothes may be grabbed while the basket is still coming in, so its entrance is finished
// before the content is lifted out of it.
void WashingPhase::AllClothesStartDrag() {
    StopHint();
    machine_.FinishEntrance(BASKET);
    basket_->LiftContent(*sprite_);
    const Rect drum = machine_.PlaceOf(DRUM);
    // A drum of 200 by 160 makes a bundle of 180 by 120, which fits inside it with a rim left
    // over.
    Resize(*basket_->content, BUNDLE_WIDTH * drum.width, BUNDLE_HEIGHT * drum.height);
}

void WashingPhase::AllClothesStopDrag() {
    Container& bundle = *basket_->content;
    const Rect drum = machine_.PlaceOf(DRUM);
    // Touching the drum is enough; the bundle need not be inside. After a miss the tracker goes
    // on, so the clothes can be dragged again from the basket.
    if (!bundle.bounds().overlaps(drum)) {
        house_.sounds.incorrectDrop.Play();
        basket_->PutContentBack();
        return ShowPutClothesInMachineHint();
    }
    house_.sounds.correctDrop.Play();
    washingClothesTracker_.StopTracking();
    bundle.touchable = false;
    CentreOn(bundle, drum.centre());
    CloseWashMachine();
}

void WashingPhase::CloseWashMachine() {
    machine_.Add(life(), *sprite_, "machine_closed");
    machine_["machine_opened"]->setVisible(false);
    house_.sounds["door"].Play();
    // Created only now, so no detergent can be used before the clothes are in.
    detergent_.emplace(house_, shelf_, machine_, basket_->kind, [this] { OfferPowerButton(); });
}

void WashingPhase::OfferPowerButton() {
    // Both faces listen on power_, so a tap on either one ends the listening of both.
    for (const char* face : {"btn_off", "btn_on"})
        OnTap(power_, machine_[face], [this] { MachinePowerbuttonClicked(); });
    const Rect button = machine_.PlaceOf("btn_on");
    house_.ShowClickHint({button.centre().x, button.bottom()});
}

void WashingPhase::MachinePowerbuttonClicked() {
    power_.end();
    house_.StopHandHint();
    machine_["btn_on"]->setVisible(false);
    machine_["red"]->setVisible(false);
    StartTimer();
}

void WashingPhase::StartTimer() {
    // The number of timer pictures sets the length of the wash: ten at 2 a second last five
    // seconds. They must be numbered from 1 without a gap.
    const std::size_t count = machine_.Names("timer").size();
    std::vector<TexturePtr> frames;
    for (std::size_t frame = 1; frame <= count; ++frame)
        frames.push_back(machine_.sheet().texture("timer_" + std::to_string(frame)));
    const ClipPtr timer = machine_.MakeClip("timer_" + std::to_string(count), frames, TIMER_FPS);
    machine_["timer_1"]->setVisible(false);
    sprite_->addChild(timer);
    // The clip and the turning clothes share spinning_, so ending it at the last frame stops both
    // together. The final call hangs on life() instead, as spinning_ is over by then.
    house_.clock.add(spinning_, *timer);
    house_.clock.tween(spinning_, *basket_->content, TURN_SECONDS).rotation(Utils::deg2rad(360)).repeat(0);
    house_.clock.play(life(), house_.sounds["machine"]);
    timer->lastFrameShown.listen(life(), [this] {
        spinning_.end();
        house_.clock.call(life(), WASHED_SECONDS, onWashed_);
    });
}

}  // namespace game::laundry
