#pragma once

#include "activities/pet_care/BathStep.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::pet_care {

/// A step in which the child picks a tool and rubs the pet with it. A hand shows how, until it has.
class RubbingStep : public BathStep {
protected:
    RubbingStep(Bath& bath, const Strip& strip, const char* firstTool);

    /// At the tub's right end, its top so many of its heights above the tub's, unless a finger holds the
    /// last.
    void HandOut(const Image& item, double lift);
    virtual void Rubbed() = 0;  // one move on the pet
    virtual void LetGo() = 0;

    const ImagePtr tool_;  // not on the screen until one is picked

private:
    void ShowMoveHint();

    DragDropTracker drag_;
    bool isHeld_ = false, needsHint_ = true;
};

}  // namespace game::pet_care
