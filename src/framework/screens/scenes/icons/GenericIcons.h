#pragma once

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

/// A button of the scene's own, cut from one of its sheets.
class GenericIconControl : public IconBaseControl {
public:
    GenericIconControl(const Xml& xml, Scene& scene)
        : GenericIconControl(xml, scene, xml.attribute("name")) {}

    std::function<void()> ClickHandler;

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    void ButtonClicked() override;
    DisplayPtr icon() const override { return image_; }

protected:
    GenericIconControl(const Xml& xml, Scene& scene, const std::string& texture);
    void ShowTexture(const std::string& name);
    void Run(const std::function<void()>& handler) const;  // with its event

private:
    AtlasItemInfo item_;
    ImagePtr image_;
};

/// A switch of the scene's own. Every visit begins with it off.
class GenericToggleIcon : public GenericIconControl {
public:
    GenericToggleIcon(const Xml& xml, Scene& scene);

    std::function<void()> ToggleOnHandler;
    bool IsOn() const { return isOn_; }
    void SetIsOn(bool on);

    void AddSceneObject() override;
    void ButtonClicked() override;

private:
    const std::string offName_, onName_;
    const bool sticky_;  // once on, it stays on
    bool isOn_ = false;
};

}  // namespace game
