#include "activities/honey_levels/Catcher.h"

#include "activities/common/Placing.h"

namespace game::honey_levels {

namespace {

constexpr Point CATCHER_SIZE{215, 256};  // design units
constexpr double STEP = 8;               // stage pixels a frame, on every stage
constexpr double HALVES_TOP = 0.2;       // of the stage's height

// In shares of her picture.
constexpr Rect BASKET{0, 50.0 / 160, 70.0 / 135, 1.0 / 20};
constexpr Rect HEAD{65.0 / 135, 0, 67.0 / 135, 1.0 / 20};

Rect PartOf(const Rect& whole, const Rect& share) {
    return {whole.x + share.x * whole.width, whole.y + share.y * whole.height, share.width * whole.width,
            share.height * whole.height};
}

}  // namespace

Catcher::Catcher(const Supplies& supplies, Container& ground, Container& layer)
    : nahol_(supplies.MakeClip("bee_new_", CATCHER_SIZE)),
      drag_(0, {.onHeld = [this] { isDragged_ = true; },
                .onLetGo = [this] { isDragged_ = false; },
                .onLed = [this] { isDragged_ = true; }}),
      halves_(ground, HALVES_TOP * StageHeight(),
              [this](Side side, const TouchEvent& event) { HearHalf(side, event); }) {
    nahol_->setPlace((StageWidth() - width()) / 2, StageHeight() - nahol_->height());
    nahol_->stop();
    layer.addChild(nahol_);
    supplies.show.add(life_, *nahol_);
    nahol_->frame.listen(life_, [this] { Step(); });
    AllowDrag(true);
}

Rect Catcher::Basket() const { return PartOf(nahol_->bounds(), BASKET); }

Rect Catcher::Head() const { return PartOf(nahol_->bounds(), HEAD); }

void Catcher::AllowDrag(bool allowed) {
    isDragged_ = false;
    allowed ? drag_.StartTracking(*nahol_) : drag_.StopTracking();
}

void Catcher::HearHalf(Side side, const TouchEvent& event) {
    const auto led = [](const Touch& touch) { return !touch.rests || !touch.mayBeTap; };
    if (event.on(event.listener, Touch::began) && std::ranges::none_of(event.allOn(*nahol_), led))
        isDragged_ = false;  // only a palm rests on her, or a finger until it leads her again
    bool& isPressed = side == Side::left ? leftPressed_ : rightPressed_;
    isPressed = std::ranges::any_of(event.allOn(event.listener), &Touch::isDown);
    if (isSteerable) halfTouched.tell(side);
}

/// A finger that holds her wins over a palm that rests on a half.
void Catcher::Step() {
    const bool isSteered = isSteerable && !isDragged_ && leftPressed_ != rightPressed_;
    if (isSteered && rightPressed_ && x() < StageWidth() - width()) nahol_->setX(x() + STEP);
    if (isSteered && leftPressed_ && x() >= 0) nahol_->setX(x() - STEP);

    const bool moves = isSteered || isDragged_;
    if (moves != nahol_->playing()) moves ? nahol_->play() : nahol_->stop();
}

}  // namespace game::honey_levels
