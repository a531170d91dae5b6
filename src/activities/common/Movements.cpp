/*
 * Ready-made motions that run on a given clock and end with a given scope: a blink, a clip played
 * once, and a flight across the stage. The last two dispose their object when they are through and
 * then report it by a callback.
 */
#include "activities/common/Movements.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"

namespace game {

namespace {

constexpr double FADE_SECONDS = 0.25;

}  // namespace

void Blink(Clock& clock, Scope& scope, DisplayObject& object, int times) {
    clock.removeTweens(object);
    // A blink that was cut short leaves the object half faded, and the new one has to start from
    // full.
    object.setAlpha(1);
    // One blink takes two runs, out and back: 3 times make 6 runs, and an even number ends at
    // alpha 1.
    clock.tween(scope, object, FADE_SECONDS).alpha(0).repeat(2 * times).reverse();
}

void PlayOnce(Clock& clock, Scope& scope, Clip& clip, std::function<void()> onGone) {
    clip.touchable = false;
    clip.setLoop(false);
    clip.passed.listen(scope, [onGone](Clip& played) {
        // The clip goes first, so onGone may already put something else in its place.
        played.dispose();
        if (onGone) onGone();
    });
    clock.add(scope, clip);
}

void FlyAcross(Clock& clock, Scope& scope, const DisplayPtr& balloon, const BalloonFlight& flight) {
    // On a stage 600 high, a balloon 80 high travels between y -80 and y 680.
    const double above = -balloon->height(), below = StageHeight() + balloon->height();
    balloon->setPlace(Between(0, StageWidth() - balloon->width()), flight.rises ? below : above);

    const Tween way = clock.tween(scope, *balloon, flight.seconds).y(flight.rises ? above : below);
    way.then([balloon, onLeft = flight.onLeft] {
        balloon->dispose();
        onLeft();
    });
    OnTap(scope, balloon, [way, onPopped = flight.onPopped](const DisplayPtr& tapped) {
        // The place is read while the balloon is still on the stage, because onPopped is called
        // after the disposal.
        const Rect place = tapped->bounds();
        way.remove();
        tapped->dispose();
        onPopped(place);
    });
}

}  // namespace game
