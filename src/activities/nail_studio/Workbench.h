#pragma once

#include <string>

#include "activities/nail_studio/Finger.h"
#include "activities/nail_studio/Kit.h"

namespace game::nail_studio {

/// What the editor's tools work on: one big finger that stands on the band of the strips, and the nail on it.
/// All places are the stage's.
class Workbench {
public:
    static constexpr double NAIL_PLACEMENT = 0.4;  // of the nail's height stands above the finger

    Workbench(Kit& studioKit, Clock& gameClock, ContainerPtr editorScreen, unsigned handColorIndex);
    Workbench(const Workbench&) = delete;
    Workbench& operator=(const Workbench&) = delete;

    void Show(Finger& finger);     // a broken nail stays bare: its pictures are the filing's
    void PutAway();                // the nail's layer goes back to its record, with a picture of it
    void Reshape(unsigned shape);  // the nail is as new

    ImagePtr MakeNailPicture(const std::string& name) const;  // in its size and place
    Finger& finger() const { return *finger_; }
    const Rect& nail() const { return nail_; }
    NailLayer& layer() const { return *finger_->ContnentSprite; }  // of a filed nail
    double bandTop() const { return bandTop_; }

    void MarkTouched();
    Notice<> decorated;  // a nail's first mark

    Kit& kit;
    Clock& clock;
    const ContainerPtr screen;

private:
    double bandTop_;
    Rect fingerPlace_, nail_;
    const ContainerPtr onFinger_ = std::make_shared<Container>();
    Finger* finger_ = nullptr;
};

}  // namespace game::nail_studio
