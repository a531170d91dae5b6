/*
 * Builds the tween that brings in an object of a layout. The constructor reads the element once;
 * for each object Animate makes a tween, has AddTargets set the starting state and the goals, and
 * adds the loop, the sound and a random delay. The kind is empty, one of three known words, or
 * else JSON that maps properties to their end values.
 */
#include "framework/layout/AssetPositionerAnimation.h"

#include "framework/state/GameInfo.h"
#include "framework/state/GlobalGameInfo.h"
#include "framework/utils/Utils.h"

namespace game {

namespace {

double NumberOr(const Xml& object, std::string_view attribute, double otherwise) {
    return object.has(attribute) ? object.number(attribute) : otherwise;
}

std::string TextOr(const Xml& object, std::string_view attribute, const char* otherwise) {
    return object.given(attribute).value_or(otherwise);
}

}  // namespace

// Members are set in the header's order, and two read earlier ones: loopDelay_ needs loop_, and
// transition_ needs kind_. Their declarations must keep that order.
AssetPositionerAnimation::AssetPositionerAnimation(const Xml& object)
    : kind_(object.attribute("animation")),
      minDelay_(object.number("min_delay_ms")),
      maxDelay_(object.number("max_delay_ms")),
      duration_(NumberOr(object, "animation_time_ms", 200)),
      startValue_(object.number("start_value")),
      loop_(object.isTrue("loop")),
      loopDelay_(loop_ ? object.number("loop_delay_sec") : 0),
      alignPivot_(TextOr(object, "animation_align_pivot", "true") == "true"),
      transition_(TextOr(object, "animation_transition", kind_ == "resize_in" ? "easeOutBounce" : "linear")) {
}

void AssetPositionerAnimation::Animate(Scope& scope, const DisplayPtr& object, unsigned soundIndex) const {
    if (kind_.empty()) return;
    Tween tween =
        Loop::current().clock().tween(scope, *object, duration_ / 1000, transitionNamed(transition_));
    // This changes the object at once, not after the delay: a fade from 0 keeps it unseen while it
    // waits.
    tween = AddTargets(tween, *object);
    if (loop_) tween.repeat(0, loopDelay_).reverse();
    if (alignPivot_) Utils::AlignPivots(*object);
    if (soundIndex != NONE)
        tween.then([soundIndex] { GameInfo::gloablGameInfo().soundMngr().PlaySound(soundIndex); });
    // Milliseconds become seconds for the clock: a drawn delay of 400 gives 0.4.
    tween.delay(Utils::RandomRange(minDelay_, maxDelay_) / 1000);
}

Tween AssetPositionerAnimation::AddTargets(const Tween& tween, DisplayObject& object) const {
    // No goal is added, so the tween only measures the time until the sound.
    if (kind_ == "rotate") return tween;
    if (kind_ == "fade_in") {
        object.setAlpha(startValue_);
        return tween.alpha(1);
    }
    if (kind_ == "resize_in") {
        Utils::AlignPivots(object);
        // Read before setScale overwrites them, as they are the goal: with a start value of 0.5, a
        // scale of 0.8 begins at 0.4 and grows back to 0.8.
        const double scaleX = object.scaleX(), scaleY = object.scaleY();
        object.setScale(scaleX * startValue_, scaleY * startValue_);
        return tween.scaleX(scaleX).scaleY(scaleY);
    }
    const Value targets = Value::fromJson(kind_);
    // With {"x": 100, "repeatCount": 2, "repeatDelay": 1}, x goes to 100 and a single repeat call
    // takes both 2 and 1. A repeatDelay without a repeatCount has no effect, and delay and
    // transition are passed over because the element's own attributes give them.
    for (const auto& [key, value] : targets.asMap()) {
        const std::string name = Utils::KeyText(key);
        if (name == "repeatCount")
            tween.repeat(static_cast<int>(value.toWhole()), targets["repeatDelay"].toNumber());
        else if (name == "reverse")
            value.toBool() ? tween.reverse() : tween;
        else if (name != "repeatDelay" && name != "delay" && name != "transition")
            tween.to(propertyNamed(name), value.toNumber());
    }
    return tween;
}

}  // namespace game
