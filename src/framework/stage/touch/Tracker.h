#pragma once

#include <memory>

#include "framework/Common.h"

namespace game {

/// What all recognisers of taps and drags can do for somebody who doesn't own them, as a price tag does.
class Tracker {
public:
    Tracker() = default;
    Tracker(const Tracker&) = delete;
    Tracker& operator=(const Tracker&) = delete;
    virtual ~Tracker() = default;

    virtual void Pause() = 0;                           // deaf, and still bound to its object
    virtual void ResumeOn(const DisplayPtr& item) = 0;  // listens again, on that object
    virtual void Tap() {}                               // as if it had been tapped; a drag does nothing

    /// Empty from when the tracker is gone.
    std::weak_ptr<Tracker> Weak() const { return self_; }

private:
    std::shared_ptr<Tracker> self_{this, [](Tracker*) {}};
};

}  // namespace game
