/*
 * Moves a tool out of its button, lets it be dragged over the field and returns it. The
 * constructor starts the flight and the tracking together, so the tool can be caught before it
 * arrives. The given work runs at drag events and can ask Covers what lies under the tool; PutAway
 * ends the dragging.
 */
#include "activities/farm/HandTool.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/KeepInReach.h"

namespace game::farm {

namespace {

constexpr double POP_OUT_SECONDS = 1.5, PUT_AWAY_SECONDS = 2;
constexpr double ABOVE_FIELD = 60;  // design units

}  // namespace

HandTool::HandTool(const Field& field, ImagePtr image, Point button, const std::function<void()>& work)
    : clock_(field.clock),
      image_(std::move(image)),
      button_(button),
      drag_([this, work] { flying_.end(), work(); },  // caught on its way, it stays in the hand
            [this, work] { KeepInReach(*image_), work(); }, work) {
    const FarmingRowInfo& first = field.rows[0];
    // The goals of both tweens are read from the picture's real size, so they must be set up
    // before the scale becomes 0. Growing runs in a scope of its own and goes on when a catch ends
    // the flight.
    clock_.tween(flying_, *image_, POP_OUT_SECONDS)
        .x(first.spots.back().ground.centre().x - image_->width() / 2)
        .y(first.y - image_->height() - ABOVE_FIELD * field.scaleY);
    clock_.tween(life_, *image_, POP_OUT_SECONDS).scale(image_->scale());
    image_->setScale(0);
    image_->setPlace(button.x, button.y);
    field.layer.addChild(image_);
    drag_.StartTracking(image_);
}

bool HandTool::Covers(const DisplayObject& thing, const Spot& spot) const {
    // For soil of 100 by 40, the shared area must exceed 2000.
    return SharedArea(image_->bounds(), thing.bounds()) > 0.5 * Area(spot.ground);
}

void HandTool::PutAway() {
    drag_.StopTracking();
    image_->touchable = false;
    clock_.tween(life_.anew(), *image_, PUT_AWAY_SECONDS).x(button_.x).y(button_.y).scale(0).then([this] {
        image_->dispose();
    });
}

}  // namespace game::farm
