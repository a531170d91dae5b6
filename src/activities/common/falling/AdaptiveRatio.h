#pragma once

#include <algorithm>

namespace game {

/// Stretches the time between two falling things to suit the child: less after a win, more after a loss.
/// It lasts as long as its game and is not stored.
class AdaptiveRatio {
public:
    double value() const { return tenths_ / 10.0; }

    void Won() { tenths_ = std::max(tenths_ - 1, LEAST_TENTHS); }
    void Lost() { ++tenths_; }

private:
    static constexpr int FIRST_TENTHS = 14, LEAST_TENTHS = 8;

    int tenths_ = FIRST_TENTHS;
};

}  // namespace game
