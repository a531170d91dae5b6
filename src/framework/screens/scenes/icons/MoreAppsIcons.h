#pragma once

#include "framework/features/gate/GateHold.h"
#include "framework/screens/scenes/icons/ResizedIconControl.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

// The icons that open the popup of the house's other apps: at a tap, or after a hold where the grown-ups'
// gate guards them.
namespace game {

/// One picture, which stands still unless its element says `disable_animation="false"`.
class MoreAppsIcon : public ResizedIconControl {
public:
    MoreAppsIcon(const Xml& xml, Scene& scene);

    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void ButtonClicked() override;

protected:
    bool isAnimationEnabled() const override { return pulses_; }

private:
    const bool pulses_;
    GateHold hold_{[this] { ButtonClicked(); }};
};

/// Shows the pictures of a sheet that begin with its `name` in turn, and goes on where it left off.
/// This app has no `multiple_more_apps`.
class MultipleMoreAppsIcon : public IconBaseControl {
public:
    MultipleMoreAppsIcon(const Xml& xml, Scene& scene);

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void ButtonClicked() override;
    DisplayPtr icon() const override { return image_; }

    unsigned width() const override { return static_cast<unsigned>(item_.dim.width); }
    unsigned height() const override { return static_cast<unsigned>(item_.dim.height); }
    void UpdateX(int x) override;
    void UpdateY(unsigned y) override;

private:
    void ShowNextFrame();

    AtlasItemInfo item_;
    std::vector<TexturePtr> frames_;
    std::size_t framesShown_ = 0;
    ImagePtr image_;
    Timer timer_{3000};
    GateHold hold_;
    Scope shown_{nullptr};
};

}  // namespace game
