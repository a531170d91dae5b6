#include "engine/effects/Clip.h"

#include <algorithm>

#include "engine/clock/Change.h"

namespace engine {

namespace {

TexturePtr firstOf(const std::vector<TexturePtr>& frames) {
    if (frames.empty()) throw Error("a clip needs at least one frame");
    return frames.front();
}

}  // namespace

Clip::Clip(std::vector<TexturePtr> frames, double framesPerSecond) : Image(firstOf(frames)) {
    for (auto& texture : frames) frames_.push_back({std::move(texture), 0, {}});
    setFramesPerSecond(framesPerSecond);
}

void Clip::play() { playing_ = true; }

void Clip::pause() { playing_ = false; }

void Clip::stop() {
    playing_ = false;
    jump(0);
}

void Clip::setCurrentFrame(int index) { jump(std::clamp(index, 0, frameCount() - 1)); }

void Clip::jump(int index) {
    ++jumps_;
    current_ = index;
    time_ = 0;
    told_ = ranOut_ = false;
    setTexture(frames_[index].texture);
}

TexturePtr Clip::frameTexture(int index) const { return has(index) ? frames_[index].texture : nullptr; }

void Clip::setFrameTexture(int index, TexturePtr texture) {
    if (!has(index)) return;
    frames_[index].texture = std::move(texture);
    if (index == current_) setTexture(frames_[index].texture);
}

void Clip::setFrames(std::vector<TexturePtr> frames) {
    firstOf(frames);
    frames_.clear();
    for (auto& texture : frames) frames_.push_back({std::move(texture), 1 / rate_, {}});
    jump(0);
}

void Clip::setFramesPerSecond(double rate) {
    if (!(rate > 0)) throw Error("a clip needs a rate above 0, not " + std::to_string(rate));
    time_ *=
        1 / rate / std::max(frames_[current_].seconds, timeTolerance);  // as far into its frame as before
    rate_ = rate;
    for (Frame& each : frames_) each.seconds = 1 / rate;
}

void Clip::setFrameDuration(int index, double seconds) {
    if (has(index)) frames_[index].seconds = std::max(0.0, seconds);
}

double Clip::totalTime() const {
    double time = 0;
    for (const Frame& each : frames_) time += each.seconds;
    return time;
}

void Clip::onFrame(int index, Scope& scope, Callback<Clip&> callback) {
    reached_[index].listen(scope, std::move(callback));
}

void Clip::setFrameSound(int index, std::function<void()> play) {
    if (has(index)) frames_[index].sound = std::move(play);
}

void Clip::dispose() {
    leaveClock();
    ++jumps_;
    reached_.clear();
    lastFrameShown.dropAll();
    passed.dropAll();
    Image::dispose();
}

void Clip::advance(double seconds) {
    if (!playing_) return;
    // Its listeners may send it elsewhere, take it off the clock, or be the last to have held it.
    const DisplayPtr self = weak_from_this().lock();
    const auto goesOn = [&, jumps = jumps_] {
        return playing_ && onClock() && jumps == jumps_ && self.use_count() != 1;
    };

    if (!told_) show(current_);
    for (double rest = seconds; goesOn();) {
        time_ += rest;
        const double length = frames_[current_].seconds;
        if (time_ + timeTolerance < length) return;

        if (current_ + 1 == frameCount()) {
            if (!std::exchange(ranOut_, true)) passed.tell(*this);
            if (!goesOn()) return;
            if (!loop_) {
                time_ = length;
                return;
            }
            ranOut_ = false;
        }
        rest = std::exchange(time_, 0) - length;
        show((current_ + 1) % frameCount());
        if (current_ == 0 && totalTime() < timeTolerance) return;  // frames without time: one pass a step
    }
}

void Clip::show(int index) {
    const int jumps = jumps_;
    current_ = index;
    told_ = true;
    setTexture(frames_[index].texture);
    if (const auto calls = reached_.find(index); calls != reached_.end()) calls->second.tell(*this);
    if (jumps != jumps_) return;
    if (const auto sound = frames_[index].sound) runGuarded(sound);
    if (jumps == jumps_ && index + 1 == frameCount()) lastFrameShown.tell(*this);
}

}  // namespace engine
