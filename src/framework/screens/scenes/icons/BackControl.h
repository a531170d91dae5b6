#pragma once

#include "framework/screens/scenes/icons/SimpleButtonControl.h"

namespace game {

/// Leads to the previous scene, or to the first one of a sequence; may ask first.
class BackControl : public SimpleButtonControl {
public:
    BackControl(const Xml& xml, Scene& scene);

private:
    void Back();
    void Leave();

    const bool showExitDialog_, sceneSequenceBack_, notifySequenceOnBack_;
    Scope asking_{nullptr};
};

}  // namespace game
