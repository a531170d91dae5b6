#include "activities/frog/Tongue.h"

#include <numbers>

#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"

namespace game::frog {

namespace {

constexpr double FIRST_FRAME_SECONDS = 0.1, FRAME_SECONDS = 0.013;
constexpr int TESTED_FRAMES = 3;
constexpr double SWALLOW_DELAY = 0.12, SWALLOW_SECONDS = 0.1, SWALLOWED_SIZE = 0.6;

}  // namespace

void Tongue::StartTongue() {
    shot_ = {};
    tongueOut_ = MakeClip("ton_");
    const int frames = tongueOut_->frameCount();
    for (int frame = std::max(0, frames - TESTED_FRAMES); frame < frames; ++frame)
        tongueOut_->onFrame(frame, moving_, [this](Clip& clip) { reached.tell(shot_, clip.bounds()); });
    tongueOut_->passed.listen(moving_, [this] { ReturnTongueIn(); });
}

void Tongue::Swallow(const DisplayPtr& insect, Point from) {
    const Point middle = insect->ownBounds().centre();
    insect->name = "morsel";
    insect->touchable = false;
    insect->setPivot(middle.x, middle.y);
    insect->setRotation(std::numbers::pi);
    insect->setPlace(from.x, from.y);
    layer_.addChild(insect);
    clock_.tween(moving_, *insect, SWALLOW_SECONDS)
        .delay(SWALLOW_DELAY)
        .x(mouth_.x)
        .y(mouth_.y)
        .scale(insect->scale() * SWALLOWED_SIZE)
        .then([insect] { insect->dispose(); });
}

void Tongue::Clear() {
    for (ClipPtr* clip : {&tongueOut_, &tongueIn_}) Utils::Destroy(std::exchange(*clip, nullptr));
}

ClipPtr Tongue::MakeClip(std::string_view prefix) {
    const ClipPtr clip = Scaled(sheet_.MakeClip(prefix, 1 / FRAME_SECONDS));
    clip->setFrameDuration(0, FIRST_FRAME_SECONDS);
    clip->setLoop(false);
    clip->touchable = false;
    clip->setPivot(0, clip->ownBounds().height / 2);
    clip->setPlace(mouth_.x, mouth_.y);
    clip->setRotation(-std::numbers::pi / 2);  // it is drawn pointing right
    layer_.addChild(clip);
    clock_.add(moving_, *clip);
    return clip;
}

void Tongue::ReturnTongueIn() {
    const int depth = layer_.indexOf(*tongueOut_);  // below what it has caught
    Clear();
    tongueIn_ = MakeClip("rev_ton_");
    layer_.addChildAt(tongueIn_, depth);
    tongueIn_->passed.listen(moving_, [this, shot = shot_] {
        std::exchange(tongueIn_, nullptr)->dispose();
        returned.tell(shot);
    });
}

}  // namespace game::frog
