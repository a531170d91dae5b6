#pragma once

#include "framework/features/gate/GateHold.h"
#include "framework/screens/scenes/icons/NewResizedIconControl.h"

namespace game {

/// Leads to the app's page in the store; behind the grown-ups' gate where there is one. Pulses until used.
class RateUsControl : public NewResizedIconControl {
public:
    RateUsControl(const Xml& xml, Scene& scene);

    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void ButtonClicked() override;

protected:
    bool isAnimationEnabled() const override;

private:
    bool IsControlled() const;
    void Rate(bool withDialog);

    const bool pulses_;
    GateHold hold_;
};

}  // namespace game
