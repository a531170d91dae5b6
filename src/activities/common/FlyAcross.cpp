/*
 * Sends an object up or down past the whole stage with one tween and lets a tap compete with it.
 * The end of the tween disposes the object and calls onLeft, a tap disposes it and calls onPopped.
 */
#include "activities/common/FlyAcross.h"

#include "activities/common/Between.h"
#include "activities/common/OnTap.h"
#include "activities/common/Placing.h"

namespace game {

void FlyAcross(Clock& clock, Scope& scope, const DisplayPtr& balloon, const BalloonFlight& flight) {
    const double above = -balloon->height(), below = StageHeight() + balloon->height();
    balloon->setPlace(Between(0, StageWidth() - balloon->width()), flight.rises ? below : above);

    const Tween way = clock.tween(scope, *balloon, flight.seconds).y(flight.rises ? above : below);
    way.then([balloon, onLeft = flight.onLeft] {
        balloon->dispose();
        onLeft();
    });
    OnTap(scope, balloon, [way, onPopped = flight.onPopped](const DisplayPtr& tapped) {
        const Rect place = tapped->bounds();
        // Without this the tween could still reach its end and call onLeft after onPopped.
        way.remove();
        tapped->dispose();
        onPopped(place);
    });
}

}  // namespace game
