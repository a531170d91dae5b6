#pragma once

#include "framework/Common.h"
#include "framework/base/sound/HeldSound.h"

namespace game::doctor {

/// A sound that comes again and again, never two at once, until it is stopped.
class RepeatedSound {
public:
    void Start(Clock& clock, double firstAfter, double thenEvery, std::function<ChannelPtr()> play) {
        clock.call(waiting_, firstAfter, [this, on = &clock, thenEvery, play] {
            sound_ = play();
            Start(*on, thenEvery, thenEvery, play);
        });
    }

    void Stop() {
        waiting_.end();
        sound_ = {};
    }

private:
    HeldSound sound_;
    Scope waiting_{nullptr};
};

}  // namespace game::doctor
