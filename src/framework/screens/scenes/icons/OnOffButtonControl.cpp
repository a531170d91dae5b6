#include "framework/screens/scenes/icons/OnOffButtonControl.h"

#include "framework/base/utils/Required.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game {

OnOffButtonControl::OnOffButtonControl(const Xml& xml, Scene& scene, Setting setting, Action action)
    : IconBaseControl(xml, scene),
      setting_(setting),
      action_(std::move(action)),
      sheet_(xml.attribute("spritesheet_id")),
      onName_(xml.attribute("on_name")),
      offName_(xml.attribute("off_name")) {
    dim_.InitFromXml(xml, info().scaleX(), info().scaleY(), info().gameStage());
    if (!sheet_.empty()) return;
    const auto add = [&](const char* attribute) {
        const unsigned file = info().assets().AddAsset(RequiredText(xml, attribute), false, nullptr, true,
                                                       true, std::to_string(scene.sceneId()));
        return scene.AddSceneAsset(SceneAssetInfo(file, &dim_), false);
    };
    onAsset_ = add("on_file");
    offAsset_ = add("off_file");
}

TexturePtr OnOffButtonControl::Texture(bool on) const {
    if (!sheet_.empty()) return scene().AtlasTextureFromName(sheet_, on ? onName_ : offName_);
    return scene().Asset(on ? onAsset_ : offAsset_)->texture();
}

void OnOffButtonControl::AddSceneObject() {
    RemoveSceneObject();
    image_ = AddImage(Texture(IsOnIconVisible()), dim_);
}

void OnOffButtonControl::RemoveSceneObject() {
    if (image_) image_->dispose();
    image_ = nullptr;
}

void OnOffButtonControl::AddEventsListners() {
    UpdateImagesState();  // the pictures may have come anew, in another language
    IconBaseControl::AddEventsListners();
}

void OnOffButtonControl::ButtonClicked() {
    IgnoreSecondHalf();  // it would switch back
    action_(scene());
    UpdateImagesState();
    info().soundMngr().PlayClickSound();
}

void OnOffButtonControl::UpdateImagesState() {
    if (const TexturePtr texture = image_ ? Texture(IsOnIconVisible()) : nullptr) image_->setTexture(texture);
}

}  // namespace game
