#pragma once

#include "framework/screens/scenes/icons/IconBaseControl.h"

namespace game {

/// Gives the guide a place on a screen, at `starting_y` of the stage's height. The taps are the guide's own.
class CharacterControlIcon : public IconBaseControl {
public:
    CharacterControlIcon(const Xml& xml, Scene& scene);

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;

    DisplayPtr icon() const override;
    unsigned width() const override { return static_cast<unsigned>(dim_.width); }
    unsigned height() const override { return static_cast<unsigned>(dim_.height); }

private:
    const AssetDimensions dim_;
    const double startingY_;
    Scope loading_{nullptr};
};

}  // namespace game
