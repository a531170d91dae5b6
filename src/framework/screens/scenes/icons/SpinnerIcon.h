#pragma once

#include "framework/screens/scenes/icons/SimpleButtonControl.h"
#include "framework/stage/widgets/ToggleButtonCounter.h"

namespace game {

/// The way to the prize wheel, with the number of spins on it. It brings the free spin when one is due.
class SpinnerIcon : public SimpleButtonControl {
public:
    SpinnerIcon(const Xml& xml, Scene& scene);

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    void ButtonClicked() override;
    DisplayPtr icon() const override { return widget_; }

private:
    const AtlasItemInfo item_;
    std::shared_ptr<ToggleButtonCounter> widget_;
    Scope shown_{nullptr};
};

}  // namespace game
