#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::frog {

/// Shoots straight up from the frog's mouth, and comes back.
class Tongue {
public:
    /// What one shot has met so far.
    struct Shot {
        bool touchedSomething = false, touchedHazard = false;
        bool isPreviousHazard = false;  // in the frame before this one
        bool wasForgiven = false;       // a hazard after the game's very last insect
        bool tookLastLife = false;
    };

    Tongue(const NeededSheet& sheet, Clock& clock, Container& layer, Point mouth)
        : sheet_(sheet), clock_(clock), layer_(layer), mouth_(mouth) {}

    bool isGoingOut() const { return tongueOut_ != nullptr; }
    void StartTongue();                  // not while it is going out; the one before may still be coming back
    Notice<Shot&, const Rect&> reached;  // on each of the last three frames of its way out
    Notice<const Shot&> returned;

    void Swallow(const DisplayPtr& insect, Point from);  // it rides down on the tip
    void Clear();

private:
    ClipPtr MakeClip(std::string_view prefix);
    void ReturnTongueIn();

    const NeededSheet sheet_;
    Clock& clock_;
    Container& layer_;
    const Point mouth_;

    ClipPtr tongueOut_, tongueIn_;
    Shot shot_;
    Scope moving_{nullptr};
};

}  // namespace game::frog
