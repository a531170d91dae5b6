/*
 * Shows the bear in the middle of the bottom edge and lets a finger drag him sideways. His clip
 * joins the clock when he is held and leaves it when he is let go.
 */
#include "activities/honey_run/Catcher.h"

#include "activities/common/Placing.h"

namespace game::honey_run {

namespace {

constexpr double WIDTH = 184, HEIGHT = 254;  // design units
constexpr double OVERHANG = 0.5;             // of his width, on either side

}  // namespace

Catcher::Catcher(const ClipPtr& clip, Clock& clock, Container& layer, std::function<void()> onHeld)
    : clip_(Sized(clip, WIDTH, HEIGHT)),
      drag_(OVERHANG,
            {.onHeld = [this, on = &clock, onHeld] { clip_->play(), on->add(trotting_, *clip_), onHeld(); },
             .onLetGo = [this] { StopNahol(); }}) {
    clip_->setPlace((StageWidth() - width()) / 2, StageHeight() - clip_->height());
    layer.addChild(clip_);
    drag_.StartTracking(*clip_);
}

Rect Catcher::CatchZone() const {
    const Rect box = clip_->bounds();
    // Only a thin strip of the left half catches: of the 184 by 254 box it is 92 wide and 12.7
    // high, and begins 84.7 below the top.
    return {box.x, box.y + box.height / 3, box.width / 2, box.height / 20};
}

void Catcher::Stop() {
    drag_.StopTracking();
    StopNahol();
}

void Catcher::StopNahol() {
    trotting_.end();
    clip_->stop();
}

}  // namespace game::honey_run
