/*
 * Turns the animation attributes of a layout object into a tween on the shared clock. Animate lets
 * Prepare set the start values and options, sends the tween to the end values and returns an
 * Entry. The tween's end callback and the Entry share two things: the resting values, which are
 * emptied when the tween is done, and the holder of the sound that then starts. Entry::Finish uses
 * both to cut an entry short or silence its sound.
 */
#include "framework/stage/layout/AssetPositionerAnimation.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Names.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

double NumberOr(const Xml& object, std::string_view attribute, double otherwise) {
    return object.has(attribute) ? object.number(attribute) : otherwise;
}

std::string TextOr(const Xml& object, std::string_view attribute, const char* otherwise) {
    return object.given(attribute).value_or(otherwise);
}

}  // namespace

// loopDelay_ reads loop_ and transition_ reads kind_, so these have to stay declared first.
// Without a time an entry takes 200 ms.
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

AssetPositionerAnimation::Entry AssetPositionerAnimation::Animate(Scope& scope, const DisplayPtr& object,
                                                                  unsigned soundIndex) const {
    if (kind_.empty()) return {};
    // Created before Prepare, which may set repeats and reversal on it. The clock counts in
    // seconds, so 200 ms become 0.2.
    const Tween tween =
        Loop::current().clock().tween(scope, *object, duration_ / 1000, transitionNamed(transition_));
    const auto rest = std::make_shared<Targets>(Prepare(tween, *object));
    for (const auto& [property, value] : *rest) tween.to(property, value);
    if (loop_) tween.repeat(0, loopDelay_).reverse();
    // Has to come before the resting values are read again below, because moving the pivot changes
    // the object's x and y as well.
    if (alignPivot_) Utils::AlignPivots(*object);
    // Free values that go to and fro are at rest where they began.
    if (kind_.starts_with('{') && (loop_ || Value::fromJson(kind_)["reverse"].toBool()))
        for (auto& [property, value] : *rest) value = object->get(property);
    // Empty until the tween ends. It is shared so that Finish can stop a sound that the callback
    // started later.
    const auto sound = std::make_shared<HeldSound>();
    tween.then([rest, sound, soundIndex] {
        // From here on Finish has nothing to set, so it can't overwrite values that the object's
        // owner changes after the entry.
        rest->clear();
        if (soundIndex != NONE) *sound = GlobalGameInfo::Instance().soundMngr().PlaySound(soundIndex);
    });
    // A fresh delay for each start: limits of 500 and 1500 give something between 0.5 and 1.5
    // seconds.
    tween.delay(Utils::RandomRange(minDelay_, maxDelay_) / 1000);

    Entry entry;
    entry.tween_ = tween;
    entry.object_ = object;
    entry.rest_ = rest;
    entry.sound_ = sound;
    return entry;
}

void AssetPositionerAnimation::Entry::Finish() {
    // The tween goes first, so that it can't write over the resting values set below.
    tween_.remove();
    if (sound_) *sound_ = {};
    const DisplayPtr object = object_.lock();
    // Also the way out for an Entry that was never started: it has no object, and its rest_ is
    // null and must not be read.
    if (!object) return;
    // The exchange empties the shared list, so a second call changes nothing.
    for (const auto& [property, value] : std::exchange(*rest_, {})) object->set(property, value);
}

/// Gives the object its start values and the tween its options.
AssetPositionerAnimation::Targets AssetPositionerAnimation::Prepare(const Tween& tween,
                                                                    DisplayObject& object) const {
    // No value changes; the tween just lets the time pass until the sound.
    if (kind_ == "rotate") return {};
    if (kind_ == "fade_in") {
        object.setAlpha(startValue_);
        return {{Property::alpha, 1}};
    }
    if (kind_ == "resize_in") {
        Utils::AlignPivots(object);
        // The layout's scale is the target, so it is read before it is reduced. With scale 2 and a
        // start value of 0.5 the object grows from 1 to 2 about its middle.
        const double scaleX = object.scaleX(), scaleY = object.scaleY();
        object.setScale(scaleX * startValue_, scaleY * startValue_);
        return {{Property::scaleX, scaleX}, {Property::scaleY, scaleY}};
    }
    // What begins with a brace is read as JSON, such as {"alpha": 1, "repeatCount": 2}: alpha
    // becomes a target and repeatCount an option of the tween. Any other unknown kind is an error.
    if (!kind_.starts_with('{')) throw Error("no animation is called \"" + kind_ + '"');
    Targets ends;
    const Value targets = Value::fromJson(kind_);
    for (const auto& [key, value] : targets.asMap()) {
        const std::string name = Utils::KeyText(key);
        if (name == "repeatCount")
            tween.repeat(static_cast<int>(value.toWhole()), targets["repeatDelay"].toNumber());
        else if (name == "reverse")
            value.toBool() ? tween.reverse() : tween;
        else if (name != "repeatDelay" && name != "delay" && name != "transition")
            ends.emplace_back(propertyNamed(name), value.toNumber());
    }
    return ends;
}

}  // namespace game
