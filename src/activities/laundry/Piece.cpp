#include "activities/laundry/Piece.h"

#include "framework/stage/display/Display.h"

namespace game::laundry {

namespace {

constexpr unsigned PULSE_GREY = 0xc0c0c0;
constexpr double PIECE_PULSE_SECONDS = 0.6;

}  // namespace

Piece::Piece(Scope& scope, Layout& layout, Container& parent, const std::string& name)
    : image(layout.Add(scope, parent, name)), layout_(layout), ownTint_(image->tint()) {
    Utils::AlignPivots(*image);
}

void Piece::Track(Handler onPickUp, Handler onDrop) {
    tracker_.emplace(
        [this, onPickUp] {
            layout_.FinishEntrance(image->name);
            start_ = {image->x(), image->y()};
            isHeld_ = true;
            onPickUp(*this);
        },
        [this, onDrop] {
            isHeld_ = false;
            onDrop(*this);
        });
    tracker_->StartTracking(image);
}

void Piece::StopTracking() {
    tracker_.reset();
    isHeld_ = false;
    image->touchable = false;
}

void Piece::StartTweenClotheColor(Clock& clock) {
    if (pulse_.busy()) return;
    clock.tween(pulse_, *image, PIECE_PULSE_SECONDS).tint(PULSE_GREY).repeat(0).reverse();
}

void Piece::StopTweenClotheColor() {
    pulse_.end();
    image->setTint(ownTint_);
}

}  // namespace game::laundry
