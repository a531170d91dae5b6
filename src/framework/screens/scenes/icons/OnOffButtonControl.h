#pragma once

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game {

/// Two pictures that follow a setting. A tap switches it, shows the new state, then clicks.
class OnOffButtonControl : public IconBaseControl {
public:
    using Setting = bool (AppSetting::*)() const;
    using Action = std::function<void(Scene&)>;
    OnOffButtonControl(const Xml& xml, Scene& scene, Setting setting, Action action);

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    void AddEventsListners() override;
    void ButtonClicked() override;
    DisplayPtr icon() const override { return image_; }
    unsigned width() const override { return static_cast<unsigned>(dim_.width); }

    bool IsOnIconVisible() const { return (info().setting().*setting_)(); }
    void UpdateDim(const AssetDimensions& dim) { dim_.InitFromObject(dim); }
    void UpdateImagesState();

private:
    TexturePtr Texture(bool on) const;

    Setting setting_;
    Action action_;
    AssetDimensions dim_;
    std::string sheet_, onName_, offName_;       // in sheet form
    unsigned onAsset_ = NONE, offAsset_ = NONE;  // in file form
    ImagePtr image_;
};

}  // namespace game
