#pragma once

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/screens/scenes/icons/IconPicture.h"

namespace game {

/// A picture that pulses about its centre, without end or with pauses.
class ResizedIconControl : public IconBaseControl {
public:
    struct Pulse {
        double from, to;   // scales
        double leg = 1;    // seconds each way
        double total = 0;  // of a pulse and its pause; 0: no pauses
        double startDelay = 0;
        double time = 0;  // that it pulses before it pauses
        Transition transition = linear;
    };
    ResizedIconControl(const Xml& xml, Scene& scene, const Pulse& pulse);
    void InitAnimationParameters(double total, double startDelay, double time);

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    DisplayPtr icon() const override { return container_; }

    unsigned width() const override { return static_cast<unsigned>(picture_.dim().width); }
    unsigned height() const override { return static_cast<unsigned>(picture_.dim().height); }
    void UpdateX(int x) override;
    void UpdateY(unsigned y) override;

protected:
    virtual bool isAnimationEnabled() const { return true; }
    virtual TexturePtr StandIn() const { return nullptr; }  // for a picture that is missing
    const ContainerPtr& sprite() const { return container_; }

private:
    void PauseAfter(double seconds);

    IconPicture picture_;
    Pulse pulse_;
    ContainerPtr container_;
    Tween pulsing_;
    Scope shown_{nullptr};
};

}  // namespace game
