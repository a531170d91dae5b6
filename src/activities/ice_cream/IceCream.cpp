/*
 * Builds an order piece by piece and takes it apart again by bites. clips_ runs parallel to
 * order_, so its size is the index of the next element; left_ counts down from the top once eating
 * begins.
 */
#include "activities/ice_cream/IceCream.h"

#include "activities/common/Placing.h"
#include "activities/ice_cream/Glow.h"
#include "framework/stage/display/Display.h"

namespace game::ice_cream {

namespace {

constexpr double DROP_SECONDS = 0.3, SQUASH = 0.85, SQUASH_SECONDS = 0.15;

double Factor() { return 2 * DesignScale(); }

}  // namespace

IceCream::IceCream(Clock& clock, NeededSheet sheet, Order order, Point coneCentre)
    : clock_(clock), sheet_(std::move(sheet)), order_(order), left_(order.size()) {
    name = "served";
    const Point cone = order.front().centre;
    setPlace(coneCentre.x - cone.x * Factor(), coneCentre.y - cone.y * Factor());
}

void IceCream::Add(std::function<void()> onLanded) {
    const Element& element = expected();
    const ClipPtr clip = clips_.emplace_back(sheet_.MakeClip(element.name, 1));
    Place(*clip, element, Factor());
    addChildAt(clip, element.behind ? 0 : childCount());

    // The tween takes its target from the clip's final place, so it must be made before the next
    // line lifts the clip above the stage. Subtracting y() there allows for the container's own
    // place.
    const Tween drop = clock_.tween(life(), *clip, DROP_SECONDS).y(clip->y());
    clip->setY(-(y() + clip->height()));
    if (!isComplete()) drop.then([this, clip, onLanded] { Squash(clip), onLanded(); });
}

void IceCream::Squash(const ClipPtr& clip) {
    Utils::AlignPivots(*clip, "center", "bottom");
    clock_.tween(life(), *clip, SQUASH_SECONDS)
        .scaleY(SQUASH * clip->scaleY())
        .repeat(2)
        .reverse()
        .then([clip] { Utils::AlignPivots(*clip); });
}

void IceCream::Glow() { PulseGlow(clock_, life(), *this); }

void IceCream::Bite() {
    // A clip of 4 frames takes three bites: the third shows the last frame and passes on to the
    // element below. Calling this with left_ at 0 would make at() throw.
    Clip& clip = *clips_.at(left_ - 1);
    const int last = clip.frameCount() - 1;
    clip.setCurrentFrame(std::min(clip.currentFrame() + 1, last));
    if (clip.currentFrame() == last) --left_;
}

}  // namespace game::ice_cream
