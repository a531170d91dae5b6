#pragma once

#include <limits>

#include "framework/Common.h"

namespace game {

inline constexpr double SPRINT_CHANCE = 0.2;

/// How a game lets its things fall. Each game has one row of these; times are seconds.
struct FallingRules {
    int count;
    double firstRelease = 0.3;
    double sameTimeChance;                              // that one comes together with the one before it
    int sameTimeCap = std::numeric_limits<int>::max();  // how often in a run
    double gapBase;                // else it comes 0.4 times this later, and up to 1.2 s more
    double wideGapBase = gapBase;  // on a stage that is wider than tall
    double fallBase;               // a fall takes from 0.8 of this to all of it
    double wideFallBase = fallBase;
    bool sprints = true;  // some fall faster
    double sprintChance = SPRINT_CHANCE;
};

/// Of dinosaurs and of turtles.
inline constexpr FallingRules EGG_FALLS = {
    .count = 10, .sameTimeChance = 0.15, .sameTimeCap = 3, .gapBase = 3.5, .fallBase = 4, .wideFallBase = 3};

/// Releases the things of a run, each at its time, and counts them until all are done.
///
///     schedule_.Start(juggler(), run(), EGG_FALLS, [this](double seconds) { ShowEgg(seconds); });
///     ...
///     if (schedule_.Done()) onAnimComplete();
class FallingSchedule {
public:
    using Release = Callback<double, int>;  // the seconds of its fall, and its slot from 0

    /// Nothing is kept of the run before. The releases that are still to come end with the scope.
    void Start(Clock& clock, Scope& scope, const FallingRules& rules, const Release& release);

    /// One more has come to the end of its story. True once in a run: for the last.
    [[nodiscard]] bool Done();
    int left() const { return left_; }  // not yet done, released or not

    static bool IsSprint();  // one throw in five

private:
    int left_ = 0;
};

}  // namespace game
