/*
 * Swaps the whole plank for two wobbling halves at a landing, and lets them fall when the
 * character leaves. left_ doubles as the state: null means whole, set means cracked and no longer
 * solid. Mend() makes it whole again, and reset() goes through it.
 */
#include "activities/jumper/stands/BrokenTile.h"

#include "activities/jumper/Events.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::jumper {

namespace {

constexpr double WOBBLE_DEGREES = 2, WOBBLE_SECONDS = 0.3, DROP_SECONDS = 1;

}  // namespace

void BrokenTile::reset() {
    TileBase::reset();
    Mend();
}

void BrokenTile::Mend() {
    // Stops a wobble or a fall still under way before its halves are let go.
    moving_.end();
    removeChildren();
    left_ = right_ = nullptr;
    tileImage_->setVisible(true);
    addChild(tileImage_);
}

CollisionResult BrokenTile::WillCollide(Jumper& jumper) {
    return left_ ? CollisionResult::NO_COLLISION : TileBase::WillCollide(jumper);
}

void BrokenTile::OnCollision(CollisionResult result, Jumper& jumper) {
    TileBase::OnCollision(result, jumper);
    info_.sounds.PlayWoodCollisionSound();
    left_ = AddHalf("left_cracked", WOBBLE_DEGREES);
    right_ = AddHalf("right_cracked", -WOBBLE_DEGREES);
    right_->setX(tileImage_->width() - right_->width());
    tileImage_->setVisible(false);
}

ImagePtr BrokenTile::AddHalf(const char* picture, double wobble) {
    const ImagePtr half = info_.MakeImage(picture);
    addChild(half);
    info_.AnimationJuggler.tween(moving_, *half, WOBBLE_SECONDS, easeInOutElastic)
        .rotation(Utils::deg2rad(wobble));
    return half;
}

void BrokenTile::RemoveCollidedJumper() {
    // A plank that was not landed on, or whose character is gone, does not break; the base class
    // still clears up below.
    if (left_ && !collidedJumper_.expired()) {
        info_.sounds.PlayWoodBreakSound();
        // The wobble has to end first, since it turns the same halves as the drop.
        moving_.end();
        Drop(*left_, Utils::RandomRange(100, 180));
        // Both drops last equally long, so one callback can clear both halves.
        Drop(*right_, Utils::RandomRange(-180, -100)).then([this] {
            left_->dispose();
            right_->dispose();
            SendAboutItself(TilesEvents::CRACKED_TILE_FINISHED);
        });
    }
    TileBase::RemoveCollidedJumper();
}

Tween BrokenTile::Drop(DisplayObject& half, double degrees) {
    return info_.AnimationJuggler.tween(moving_, half, DROP_SECONDS)
        .rotation(Utils::deg2rad(degrees))
        .y(info_.constants.W);
}

}  // namespace game::jumper
