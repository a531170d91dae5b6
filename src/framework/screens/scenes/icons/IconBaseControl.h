#pragma once

#include <string>

#include "framework/screens/scenes/Scene.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

/// An icon of a scene's bar. What it shows carries the name under which it is registered, once it listens.
class IconBaseControl {
public:
    IconBaseControl(const Xml& xml, Scene& scene);
    IconBaseControl(const IconBaseControl&) = delete;
    IconBaseControl& operator=(const IconBaseControl&) = delete;
    virtual ~IconBaseControl() = default;

    const std::string& uniqueName() const { return uniqueName_; }

    virtual void AddSceneObject() = 0;
    virtual void RemoveSceneObject() = 0;
    virtual void AddEventsListners();  // for taps on what it shows
    virtual void RemoveEventsListners() { tap_.StopTracking(); }

    virtual void ButtonClicked() {}  // a tap, or the back key for a back button
    virtual void SceneShown() {}     // the bar is on the stage, and so is everything else

    virtual bool isVisible() const { return true; }
    virtual DisplayPtr icon() const = 0;  // none while it is not shown

    // Of its rectangle, in whole stage pixels. Kinds that have none throw.
    virtual unsigned width() const;
    virtual unsigned height() const;
    virtual unsigned x() const;
    virtual unsigned y() const;
    virtual void UpdateX(int /*x*/) {}
    virtual void UpdateY(unsigned y);

protected:
    Scene& scene() const { return scene_; }
    GameInfo& info() const { return scene_.gameInfo(); }
    void ReportButton(const std::string& id) const;  // to analytics
    /// A new image on top of the stage; none without a texture.
    ImagePtr AddImage(const TexturePtr& texture, const AssetDimensions& dim) const;

private:
    Scene& scene_;
    std::string uniqueName_;
    ButtonClickTracker tap_;
};

}  // namespace game
