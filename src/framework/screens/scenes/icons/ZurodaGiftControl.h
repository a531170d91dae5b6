#pragma once

#include <optional>

#include "framework/features/rewards/ZurodaGift.h"
#include "framework/screens/scenes/icons/SimpleButtonControl.h"

namespace game {

/// Opens the shelf of surprise toys over its scene. Shelf and toys are in the sheet of its own picture.
class ZurodaGiftControl : public SimpleButtonControl {
public:
    ZurodaGiftControl(const Xml& xml, Scene& scene)
        : SimpleButtonControl(xml, scene), atlasId_(xml.attribute("spritesheet_id")) {}

    void ButtonClicked() override {
        SimpleButtonControl::ButtonClicked();
        gift_.emplace(scene().Atlas(atlasId_), icon()).ShowPanel();
    }
    void RemoveSceneObject() override {
        gift_.reset();
        SimpleButtonControl::RemoveSceneObject();
    }

private:
    const std::string atlasId_;
    std::optional<ZurodaGift> gift_;
};

}  // namespace game
