/*
 * Casts the line by stretching and aiming the deer's wire, and brings home what bites. Cast runs
 * one tween out and, if nothing bites, ReelIn runs another back; TryToFish checks the hook on the
 * way. A bite starts ReelIn with the fish. Both movements share moving_, so the new one replaces
 * the old, and onHome_ gets the fish or null at the end.
 */
#include "activities/fishing/FishingLine.h"

#include <cmath>
#include <numbers>

#include "activities/common/Placing.h"

namespace game::fishing {

namespace {

constexpr const char *WIRE = "wire", *HOOK = "rod_end";
constexpr double DIAGONAL_SECONDS = 1.5;
constexpr double BITE_WIDTH = 0.8, BITE_HEIGHT = 0.5;  // of the hook's picture

double PixelsPerSecond() { return std::hypot(StageWidth() + 1, StageHeight() + 1) / DIAGONAL_SECONDS; }

}  // namespace

FishingLine::FishingLine(const SkeletonSpritePtr& deer, FishesPool& pool, Clock& clock, OnHome onHome)
    : deer_(deer), pool_(pool), clock_(clock), onHome_(std::move(onHome)) {
    // Measured while the wire hangs at rest, so that scale 1 stands for this length.
    const Rect hanging = deer->GetDisplay(WIRE)->boundsIn(*deer->parent());
    start_ = {hanging.centre().x, hanging.y};
    unitLength_ = hanging.height;
}

void FishingLine::Cast(Point target) {
    const double dx = target.x - start_.x, dy = target.y - start_.y, length = std::hypot(dx, dy);
    const double seconds = length / PixelsPerSecond();
    // The angle counts from straight down. A target 300 right and 400 below gives a length of 500
    // and about 0.64 radians; with a resting wire of 50 the scale becomes 10.
    angle_ = std::atan2(dx, dy);
    reelSeconds_ = seconds / DesignScale();
    deer_->aim(WIRE, deer_->matrix().back(target));
    Stretch(length / unitLength_, seconds, easeInOut).each([this] { TryToFish(); }).then([this] {
        ReelIn(nullptr);
    });
}

Tween FishingLine::Stretch(double to, double seconds, Transition transition) {
    // Starts from the present stretch, so a bite halfway out reels in from there.
    return clock_.tween(moving_.anew(), seconds, transition)
        .number(deer_->offset(WIRE).scaleX, to, [this](double u) { deer_->setOffset(WIRE, {.scaleX = u}); });
}

void FishingLine::TryToFish() {
    const Image& picture = *deer_->GetDisplay(HOOK);
    const Rect hook = HookBounds();
    const FishPtr fish = pool_.Hook({hook.x, hook.y, BITE_WIDTH * picture.width() * deer_->scale(),
                                     BITE_HEIGHT * picture.height() * deer_->scale()});
    if (!fish) return;
    // Left-facing fish turn by a quarter one way and mirrored ones the other, so both point up;
    // taking off the angle lines them up with the wire.
    const double noseUp = (fish->swimsRight ? -1 : 1) * std::numbers::pi / 2;
    fish->dbs->setRotation(fish->dbs->rotation() + noseUp - angle_);
    ReelIn(fish);
}

void FishingLine::ReelIn(const FishPtr& fish) {
    // An empty hook can still catch something on its way back.
    Stretch(1, reelSeconds_, linear)
        .each([this, fish] { fish ? GetFishWithYou(*fish) : TryToFish(); })
        .then([this, fish] {
            // Read before the aim is dropped, which lets the wire swing back.
            const Rect hook = HookBounds();
            deer_->aim(WIRE, std::nullopt);
            onHome_(fish, {hook.x, hook.y});
        });
}

void FishingLine::GetFishWithYou(const Fish& fish) const {
    const Rect hook = HookBounds();
    const bool pullsAway = fish.swimsRight && fish.dbs->x() >= start_.x;
    fish.dbs->setPlace(pullsAway ? hook.x : hook.centre().x, hook.y);
}

Rect FishingLine::HookBounds() const { return deer_->GetDisplay(HOOK)->boundsIn(*deer_->parent()); }

}  // namespace game::fishing
