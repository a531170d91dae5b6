/*
 * Buttons and switches whose effect the scene supplies as a handler. A tap plays the click sound,
 * then Run reports it and calls the handler; the switch also swaps its texture between two names.
 */
#include "framework/screens/scenes/icons/GenericIcons.h"

namespace game {

GenericIconControl::GenericIconControl(const Xml& xml, Scene& scene, const std::string& texture)
    : IconBaseControl(xml, scene), item_(xml, texture) {}

void GenericIconControl::AddSceneObject() {
    // A second add would otherwise lose hold of the old image without disposing of it.
    RemoveSceneObject();
    image_ = AddImage(scene().AtlasTexture(item_), item_.dim);
}

void GenericIconControl::RemoveSceneObject() {
    if (image_) image_->dispose();
    image_ = nullptr;
}

void GenericIconControl::ButtonClicked() {
    info().soundMngr().PlayClickSound();
    Run(ClickHandler);
}

void GenericIconControl::Run(const std::function<void()>& handler) const {
    // Without a handler nothing is reported either.
    if (!handler) return;
    ReportButton(uniqueName());
    handler();
}

void GenericIconControl::ShowTexture(const std::string& name) {
    const TexturePtr texture = image_ ? scene().AtlasTextureFromName(item_.atlasId, name) : nullptr;
    // A name without a texture leaves the old picture in place.
    if (texture) image_->setTexture(texture);
}

GenericToggleIcon::GenericToggleIcon(const Xml& xml, Scene& scene)
    : GenericIconControl(xml, scene, xml.attribute("off_name")),
      offName_(xml.attribute("off_name")),
      onName_(xml.attribute("on_name")),
      sticky_(xml.isTrue("sticky")) {}

void GenericToggleIcon::AddSceneObject() {
    // The base builds the image from off_name, so the state has to match it.
    isOn_ = false;
    GenericIconControl::AddSceneObject();
}

void GenericToggleIcon::SetIsOn(bool on) {
    isOn_ = on;
    ShowTexture(on ? onName_ : offName_);
}

void GenericToggleIcon::ButtonClicked() {
    info().soundMngr().PlayClickSound();
    if (isOn_ && sticky_) return;
    SetIsOn(!isOn_);
    // Switching off runs no handler and sends no event.
    if (isOn_) Run(ToggleOnHandler);
}

}  // namespace game
