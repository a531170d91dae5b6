#pragma once

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/screens/scenes/icons/IconPicture.h"

namespace game {

/// A picture that pulses around its size. It stays where its element puts it.
class NewResizedIconControl : public IconBaseControl {
public:
    NewResizedIconControl(const Xml& xml, Scene& scene, double fromScale, double toScale,
                          double legDuration = 1);

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    DisplayPtr icon() const override { return picture_.image(); }

    unsigned width() const override { return static_cast<unsigned>(picture_.dim().width); }
    unsigned height() const override { return static_cast<unsigned>(picture_.dim().height); }

protected:
    virtual bool isAnimationEnabled() const { return true; }
    ImagePtr image() const { return picture_.image(); }

private:
    IconPicture picture_;
    double fromScale_, toScale_, legDuration_;
    Scope shown_{nullptr};
};

}  // namespace game
