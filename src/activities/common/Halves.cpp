/*
 * Lays two transparent touch areas side by side and passes each touch event on them to one
 * handler, along with its side. When a finger comes down, both halves are first checked for
 * fingers that have been there too long.
 */
#include "activities/common/Halves.h"

#include "activities/common/Placing.h"
#include "engine/display/Touches.h"

namespace game {

namespace {

constexpr double LONGEST_MS = 3000;  // from one edge of a tablet to the other takes 2.3 s

}  // namespace

Halves::Halves(Container& parent, double top, Handler onTouched) : onTouched_(std::move(onTouched)) {
    for (const Side side : {Side::left, Side::right}) {
        const bool isLeft = side == Side::left;
        const auto area = std::make_shared<Quad>(StageWidth() / 2, StageHeight() - top);
        area->name = isLeft ? "left_half" : "right_half";
        area->setPlace(isLeft ? 0 : StageWidth() / 2, top);
        area->setAlpha(0);
        area->touched.listen(life_, [this, side](TouchEvent& event) { Hear(side, event); });
        parent.addChild(area);
        halves_[static_cast<std::size_t>(side)].area = area;
    }
}

void Halves::Hear(Side side, const TouchEvent& event) {
    if (const Touch* finger = event.on(event.listener, Touch::began)) {
        const double now = Loop::current().milliseconds();
        const auto isOther = [finger](const Touch& touch) { return touch.id != finger->id; };
        for (Half& half : halves_) {
            const std::vector<Touch> touches = event.allOn(*half.area);
            const bool isHeld = std::ranges::any_of(touches, isOther);
            // A finger lands left at 1000 ms and another right at 3500: the left one has held for
            // 2500 ms and stays. A third at 4200 finds it there after 3200 ms, so what rests on
            // the left is let go.
            if (isHeld && now - half.heldSince < LONGEST_MS) continue;
            if (std::ranges::any_of(touches, &Touch::rests))
                Loop::current().stage().touches().letGoOf(*half.area, finger->id);
            // A half without another finger starts anew here as well, even when the new finger
            // came down on the other side.
            half.heldSince = now;
        }
    }
    onTouched_(side, event);
}

}  // namespace game
