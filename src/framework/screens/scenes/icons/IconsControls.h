#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/screens/scenes/icons/IconBaseControl.h"

namespace game {

/// The icon bar of a scene, built from the `icons_control` child of its element.
class IconsControls {
public:
    IconsControls(const Xml& sceneElement, Scene& scene);

    IconBaseControl* GetControl(const std::string& name) const;  // or none

    void AddSceneObjects();
    void RemoveSceneObjects();
    void AddEventsListners();
    void RemoveEventsListners();
    void SceneShown();

private:
    template <class Do>
    void ForEachVisible(Do&& act) const;
    void Spread();

    Scene& scene_;
    std::vector<std::unique_ptr<IconBaseControl>> icons_;
    std::map<std::string, IconBaseControl*> names_;
    bool isDynamic_ = false;  // spread across the stage
    unsigned margin_ = 0;     // left free at both sides, in stage pixels
};

}  // namespace game
