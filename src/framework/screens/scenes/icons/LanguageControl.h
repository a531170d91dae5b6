#pragma once

#include "framework/screens/scenes/icons/IconBaseControl.h"

namespace game {

/// The flag of the present language. A tap opens the scene's language dialog, or leads to the next language
/// where there is none; everything said or written changes.
class LanguageControl : public IconBaseControl {
public:
    LanguageControl(const Xml& xml, Scene& scene);

    void AddSceneObject() override;
    void RemoveSceneObject() override;
    void ButtonClicked() override;
    DisplayPtr icon() const override { return image_; }
    unsigned width() const override { return static_cast<unsigned>(dim_.width); }
    void UpdateX(int x) override;

    void ChangeLanguage(const std::string& code = "");  // "": the next one

private:
    void ShowNewFlag();

    AssetDimensions dim_;
    unsigned flagAsset_;  // in the scene's list
    ImagePtr image_;
    Scope asking_{nullptr}, changing_{nullptr};
};

}  // namespace game
