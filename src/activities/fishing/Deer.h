#pragma once

#include "activities/fishing/Kit.h"

namespace game::fishing {

/// The angler on the jetty: how it takes what happens, with its face and its voice.
class Deer {
public:
    Deer(const Kit& kit, Clock& clock, Container& layer);

    const SkeletonSpritePtr& figure() const { return figure_; }
    const Rect& bounds() const { return bounds_; }  // at rest, with bucket and rod

    void Idle();
    void Throw();
    void Greet(int kind, int points);  // a catch; a while later it is idle again

private:
    void React(const char* movement, const NeededSound& voice);

    const Kit& kit_;
    Clock& clock_;
    const SkeletonSpritePtr figure_;
    Rect bounds_;
    Scope calming_{nullptr};
};

}  // namespace game::fishing
