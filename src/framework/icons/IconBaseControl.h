#pragma once

#include "framework/Common.h"

namespace game {

class AtlasItemInfo;
class Scene;

/// An icon of a scene's bar.
class IconBaseControl {
public:
    explicit IconBaseControl(Scene& scene) : scene_(scene) {}
    IconBaseControl(const IconBaseControl&) = delete;
    IconBaseControl& operator=(const IconBaseControl&) = delete;
    virtual ~IconBaseControl() = default;

    virtual void AddSceneObject() {}
    virtual void RemoveSceneObject() {}
    virtual void AddEventsListners() {}
    virtual void RemoveEventsListners() {}

    virtual void ButtonClicked() {}  // a tap, or the back key for a back button
    virtual void SceneShown() {}     // the bar is on the stage, and so is everything else

    virtual bool isVisible() const { return true; }
    virtual DisplayPtr icon() const { return image_; }

    // Of its rectangle, in whole stage pixels. Kinds that have none throw.
    virtual unsigned width() const;
    virtual unsigned height() const;
    virtual unsigned x() const;
    virtual unsigned y() const;
    virtual void UpdateX(int /*x*/) {}
    virtual void UpdateY(unsigned y);

protected:
    Scene& scene() const { return scene_; }
    void AddSceneAsset(unsigned index);
    ImagePtr AddSceneAtlasItem(const AtlasItemInfo& item);

private:
    Scene& scene_;
    ImagePtr image_;
};

}  // namespace game
