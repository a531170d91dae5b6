#include "engine/host/Pace.h"

#include <algorithm>

namespace engine {

namespace {

constexpr double mostCaughtUp = 300;  // ms

/// So much of what a display is ahead of our clock or behind it is dropped at each picture. So 59 or 61
/// pictures a second are one round each, while a phone that is much too slow still plays all.
constexpr double dropped = 0.05;

}  // namespace

void Pace::setRound(double length, bool displayWaited) {
    length_ = length;
    displayWaited_ = displayWaited;
}

int Pace::take(double now) {
    due_ = std::max(due_, now - mostCaughtUp);
    const double late = now - due_;
    const int rounds = 1 + static_cast<int>((late + leeway()) / length_);
    due_ += rounds * length_;
    if (displayWaited_) due_ += dropped * (late - (rounds - 1) * length_);
    return rounds;
}

}  // namespace engine
