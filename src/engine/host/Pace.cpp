#include "engine/host/Pace.h"

#include <algorithm>

namespace engine {

namespace {

constexpr double mostCaughtUp = 300;  // ms

/// So much of what a display is ahead of our clock or behind it is dropped at each picture. So 59 or 61
/// pictures a second are one round each, while a phone that is much too slow still plays all.
constexpr double dropped = 0.05;

/// After so many pictures in a row that came too early, by all that was dropped, the display doesn't wait:
/// some drivers only say so. Then our clock keeps the pace for good.
constexpr int enough = 300;

}  // namespace

void Pace::setRound(double length, bool displayWaited) {
    length_ = length;
    if (!displayWaited && waitedAlone_ < enough) waitedAlone_ = 0;
    displayWaited_ = displayWaited && waitedAlone_ < enough;
}

double Pace::early(double now) {
    const double early = due_ - leeway() - now;
    if (displayWaited_) waitedAlone_ = early > 0 ? waitedAlone_ + 1 : 0;
    return early;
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
