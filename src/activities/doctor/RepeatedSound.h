#pragma once

#include "activities/common/Silence.h"
#include "framework/Common.h"

namespace game::doctor {

/// A sound that comes again and again, never two at once, until it is stopped.
class RepeatedSound {
public:
    void Start(Clock& clock, double firstAfter, double thenEvery, std::function<ChannelPtr()> play) {
        clock.call(waiting_, firstAfter, [this, on = &clock, thenEvery, play] {
            Stop();
            channel_ = play();
            Start(*on, thenEvery, thenEvery, play);
        });
    }

    void Stop() {
        waiting_.end();
        Silence(channel_);
    }

private:
    ChannelPtr channel_;
    Scope waiting_{nullptr};
};

}  // namespace game::doctor
