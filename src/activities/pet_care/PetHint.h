#pragma once

#include "framework/stage/widgets/HintManager.h"

namespace game::pet_care {

/// A hand in a scene that shows the same thing again and again, until it is stopped.
class PetHint {
public:
    enum class Hand { fromBelow, fromSide };
    PetHint(Hand hand, const ContainerPtr& scene);

    void Tap(const DisplayObject& target, double toTheRight = 0);  // by that part of the hand's width
    void Drag(const DisplayObject& tool, const DisplayObject& pet);
    void Stop() { hint_.Stop(); }
    void Pause() { hint_.Pause(); }
    void Resume() { hint_.Resume(); }  // nothing once it is stopped

private:
    HintManager hint_;
};

}  // namespace game::pet_care
