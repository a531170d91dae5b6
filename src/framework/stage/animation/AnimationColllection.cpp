#include "framework/stage/animation/AnimationColllection.h"

#include <cmath>
#include <numbers>

#include "framework/stage/display/Display.h"

namespace game::AnimationColllection {

namespace {

constexpr double TURN = 2 * std::numbers::pi;

double StageWidth() { return Loop::current().stage().stageWidth(); }

void CallAfter(Clock& clock, Scope& scope, double seconds, Done done) {
    if (done) clock.call(scope, seconds, std::move(done));
}

Tween ThereAndBack(Clock& clock, Scope& scope, DisplayObject& obj, double seconds,
                   Transition transition = linear) {
    return clock.tween(scope, obj, seconds, transition).repeat(2).reverse();
}

bool IsResizing(const Clock& clock, const DisplayObject& obj) {
    using enum Property;
    return clock.hasTweens(obj, {scale, scaleX, scaleY, width, height});
}

bool IsTurning(const Clock& clock, const DisplayObject& obj) {
    return clock.hasTweens(obj, {Property::rotation});
}

}  // namespace

void Jump(Clock& clock, Scope& scope, DisplayObject& obj, Done onComplete) {
    CallAfter(clock, scope, 3, std::move(onComplete));
    if (IsResizing(clock, obj) || IsTurning(clock, obj)) return;
    Utils::AlignPivots(obj, "center", "bottom");
    const double wide = obj.scaleX() * 1.2, low = obj.scaleY() * 0.8;
    ThereAndBack(clock, scope, obj, 0.5, easeInOutBack).scaleX(wide).scaleY(low);
    ThereAndBack(clock, scope, obj, 0.5, easeOut).y(obj.height()).delay(0.8);
    ThereAndBack(clock, scope, obj, 0.5, easeInOutBack).scaleX(wide).scaleY(low).delay(1.5);
}

void JumpDown(Clock& clock, Scope& scope, DisplayObject& obj, double targetY, Done onComplete,
              bool withJumpTime) {
    const bool isResizing = IsResizing(clock, obj);
    Utils::AlignPivots(obj, "center", "bottom");
    targetY += obj.height();
    const double jumpTime = std::abs(obj.y() - targetY) / Loop::current().stage().stageHeight() * 2;
    clock.tween(scope, obj, withJumpTime ? jumpTime : 0.5, easeIn).y(targetY);
    if (isResizing) return CallAfter(clock, scope, 1 + (withJumpTime ? jumpTime : 0), std::move(onComplete));
    ThereAndBack(clock, scope, obj, 0.5, easeOutBack)
        .scaleX(obj.scaleX() * 1.1)
        .scaleY(obj.scaleY() * 0.9)
        .delay(withJumpTime ? jumpTime : 0)
        .then(std::move(onComplete));
}

void RollForthAndBack(Clock& clock, Scope& scope, DisplayObject& obj, double targetX, Done onComplete) {
    if (IsResizing(clock, obj) || IsTurning(clock, obj))
        return CallAfter(clock, scope, 2, std::move(onComplete));
    const Point pivot{obj.pivotX(), obj.pivotY()};
    const double way = targetX - obj.x();
    Utils::AlignPivots(obj);
    const std::weak_ptr<DisplayObject> rolled = obj.weak_from_this();
    ThereAndBack(clock, scope, obj, 1, easeInOutBack)
        .rotation(way < 0 ? -TURN : TURN)
        .x(obj.x() + way)
        .then([=] {
            if (const DisplayPtr object = rolled.lock()) Utils::MovePivot(*object, pivot);
        });
    CallAfter(clock, scope, 2, std::move(onComplete));
}

void RollForth(Clock& clock, Scope& scope, DisplayObject& obj, double targetX, double fullScreenAnimationTime,
               Done onComplete, Done onComplete2) {
    const double way = targetX - obj.x(), screens = std::abs(way) / StageWidth();
    const double turns = std::ceil(4 * screens - 1e-6);  // a rounding of the way begins none
    Utils::AlignPivots(obj);
    clock.tween(scope, obj, screens * fullScreenAnimationTime, easeOutBack)
        .rotation(std::copysign(TURN * turns, way))
        .x(obj.x() + way)
        .then(std::move(onComplete2));
    CallAfter(clock, scope, 2, std::move(onComplete));
}

void ExitScreen(Clock& clock, Scope& scope, DisplayObject& obj, double fullScreenAnimationTime, bool loop) {
    const double way = (StageWidth() - obj.x()) / StageWidth();
    const std::weak_ptr<DisplayObject> moved = obj.weak_from_this();
    const Tween exit = clock.tween(scope, obj, way * fullScreenAnimationTime).x(StageWidth());
    if (!loop) return;
    exit.then([&clock, &scope, moved, fullScreenAnimationTime] {
        const DisplayPtr object = moved.lock();
        if (!object) return;
        object->setX(-object->width());
        ExitScreen(clock, scope, *object, fullScreenAnimationTime, true);
    });
}

void PumpOnce(Clock& clock, Scope& scope, DisplayObject& obj, Done onComplete, double scale) {
    CallAfter(clock, scope, 3, std::move(onComplete));
    if (IsResizing(clock, obj)) return;
    Utils::AlignPivots(obj);
    ThereAndBack(clock, scope, obj, 0.25).grow(scale);
}

void PumpForever(Clock& clock, Scope& scope, DisplayObject& obj, double scale, double time) {
    Utils::AlignPivots(obj);
    clock.tween(scope, obj, time).grow(scale).repeat(0).reverse();
}

void PumpTwice(Clock& clock, Scope& scope, DisplayObject& obj) {
    Utils::AlignPivots(obj);
    if (clock.hasTweens(obj)) return;
    const double scaleX = obj.scaleX(), scaleY = obj.scaleY();
    clock.tween(scope, obj, 0.25).scaleY(scaleY / 1.3).scaleX(scaleX * 1.1);
    clock.tween(scope, obj, 0.75, easeOutElastic).scaleY(scaleY).scaleX(scaleX).delay(0.25);
}

}  // namespace game::AnimationColllection
