/*
 * Fills in and steers the record behind a tween handle. The clock makes the record; each call here
 * changes it and returns the handle, so calls can be chained, and the record acts on them as the
 * clock moves it. Once the tween has ended or been removed, the building calls do nothing. Colours
 * have no property of their own and run as a number from 0 to 1 that mixes two colours.
 */
#include "engine/clock/Tween.h"

#include <cmath>
#include <optional>

#include "engine/clock/Change.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"

namespace engine {

namespace {

unsigned mixed(unsigned from, unsigned to, double part) {
    unsigned colour = 0;
    for (int shift = 0; shift <= 16; shift += 8) {
        const double start = from >> shift & 0xff, end = to >> shift & 0xff;
        // Clamped because an overshooting curve would otherwise spill into the next channel.
        // Halfway from 0x000000 to 0xff0000 gives 127.5, rounded to 0x80.
        colour |= static_cast<unsigned>(std::lround(std::clamp(start + (end - start) * part, 0.0, 255.0)))
                  << shift;
    }
    return colour;
}

template <class Painted>
std::function<void(double)> colouring(std::weak_ptr<Painted> object, unsigned end,
                                      unsigned (Painted::*read)() const, void (Painted::*write)(unsigned)) {
    // Mutable, as the closure remembers the start colour from its first call. It holds the object
    // weakly, so a tween does not keep a picture alive.
    return [=, start = std::optional<unsigned>()](double part) mutable {
        const auto painted = object.lock();
        if (!painted) return;
        if (!start) start = (*painted.*read)();
        (*painted.*write)(mixed(*start, end, part));
    };
}

}  // namespace

using Moment = Tween::Change::Moment;

Tween Tween::to(Property property, double end) const {
    if (!*this) return *this;
    if (!change_->object) throw Error("a tween of plain numbers has no object whose properties could change");
    change_->add(property, end);
    return *this;
}

Tween Tween::grow(double times) const {
    const auto object = change_ ? change_->objectLife.lock() : nullptr;
    // The goal is fixed now, not when the tween begins: a scale of 0.5 grown 2 times ends at 1,
    // whatever a delay brings. A mirrored object stays mirrored, since the sign is multiplied too.
    return object ? scaleX(times * object->scaleX()).scaleY(times * object->scaleY()) : *this;
}

Tween Tween::tint(unsigned end) const {
    if (!*this) return *this;
    const auto object = change_->objectLife.lock();
    if (const auto image = std::dynamic_pointer_cast<Image>(object))
        return number(0, 1, colouring<Image>(image, end, &Image::tint, &Image::setTint));
    if (const auto quad = std::dynamic_pointer_cast<Quad>(object))
        return number(0, 1, colouring<Quad>(quad, end, &Quad::colour, &Quad::setColour));
    // Reached by tweens of plain numbers as well, and when the object is already gone.
    throw Error("only pictures and quads have a tint that could change");
}

Tween Tween::number(double start, double end, std::function<void(double)> set) const {
    if (*this) change_->add(start, end, std::move(set));
    return *this;
}

Tween Tween::delay(double seconds) const {
    // Ignored once the tween has begun, because wait then counts the pauses between passes. A
    // second delay replaces the first.
    if (*this && !change_->begun) change_->wait = std::max(0.0, seconds);
    return *this;
}

Tween Tween::repeat(int passes, double pause) const {
    if (!*this) return *this;
    // A negative count becomes 0 and so means for ever.
    change_->passes = std::max(0, passes);
    change_->pause = std::max(0.0, pause);
    return *this;
}

Tween Tween::reverse() const {
    // Turns round the passes with odd numbers, counted from 0, so it shows from the second pass
    // on: repeat(2) with it goes there and back.
    if (*this) change_->reverse = true;
    return *this;
}

Tween Tween::started(std::function<void()> callback) const {
    if (*this) change_->add(Moment::started, std::move(callback));
    return *this;
}

Tween Tween::each(std::function<void()> callback) const {
    if (*this) change_->add(Moment::wrote, std::move(callback));
    return *this;
}

Tween Tween::repeated(std::function<void()> callback) const {
    if (*this) change_->add(Moment::repeated, std::move(callback));
    return *this;
}

Tween Tween::then(std::function<void()> callback) const {
    // Added after the end, a callback is dropped and not called.
    if (*this) change_->add(Moment::completed, std::move(callback));
    return *this;
}

Tween::operator bool() const { return change_ && change_->kept(); }
// The part of the time, before the curve is applied; it rises from 0 to 1 in a backward pass too.
double Tween::progress() const { return change_ ? change_->progress : 0; }
bool Tween::finished() const { return change_ && change_->finished; }

void Tween::finish() const {
    const auto change = change_;  // a callback may destroy this handle
    if (change) change->finish();
}

void Tween::remove() const {
    // Held for the same reason as in finish(): letting go may release captured things, this handle
    // among them.
    const auto change = change_;
    if (change) change->letGo();
}

void Tween::pause() const {
    // The tween stays on its clock and still counts as under way. Steps pass it by, delay
    // included, but finish() still ends it.
    if (change_) change_->paused = true;
}

void Tween::resume() const {
    if (change_) change_->paused = false;
}

}  // namespace engine
