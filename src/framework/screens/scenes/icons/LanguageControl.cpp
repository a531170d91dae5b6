#include "framework/screens/scenes/icons/LanguageControl.h"

#include "framework/features/hub/GameUtils.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/icons/LanguageSelectionDialog.h"

namespace game {

LanguageControl::LanguageControl(const Xml& xml, Scene& scene) : IconBaseControl(xml, scene) {
    dim_.InitFromXml(xml, info().scaleX(), info().scaleY(), info().gameStage());
    flagAsset_ =
        scene.AddSceneAsset(SceneAssetInfo(info().setting().language().flagAssetIndex, &dim_), false);
}

void LanguageControl::AddSceneObject() {
    // Another screen may have changed the language.
    image_ = info().assets().Asset(info().setting().language().flagAssetIndex)->image();
    if (!image_) return;
    dim_.InitDisplayObjectDims(*image_);
    info().gameStage().addChild(image_);
}

void LanguageControl::RemoveSceneObject() {
    changing_.end();
    if (image_) image_->removeFromParent();
    image_ = nullptr;
}

void LanguageControl::ButtonClicked() {
    LanguageSelectionDialog* dialog = scene().SceneLangSelectionDialog();
    if (!dialog) return ChangeLanguage();
    dialog->ShowDialog(asking_, [this](const std::string& code) { ChangeLanguage(code); });
}

void LanguageControl::UpdateX(int x) {
    dim_.x = x;
    if (image_) image_->setX(x);
}

void LanguageControl::ChangeLanguage(const std::string& code) {
    GameInfo& shared = info();
    shared.soundMngr().PlayClickSound();
    // The services' own loads go on in the background at first; a change would cut them off.
    if (!shared.Globals()[GlobalVariables::GAME_UTILS_LOADED].toBool()) return;
    const unsigned oldFlag = shared.setting().language().flagAssetIndex;
    const LanguageInfo& language = shared.setting().SwitchLanguage(code);
    if (language.flagAssetIndex == oldFlag) return;

    scene().RemoveEventsListners();
    scene().LanguageChanged();
    scene().game().LanguageChanged();
    shared.analyticsWrapper().LogEvent("button_language", {{"lang", language.language}});
    shared.soundMngr().ResetLoadIndication();
    scene().ReplaceSceneAsset(flagAsset_, SceneAssetInfo(language.flagAssetIndex, &dim_));
    shared.soundMngr().LoadGlobalSounds(changing_.anew());
    if (GameUtils* services = GameUtils::instance()) services->LoadGlobalSounds(changing_);
    scene().game().ReloadScene(scene(), changing_, [this] { ShowNewFlag(); });
}

void LanguageControl::ShowNewFlag() {
    if (!scene().IsSceneActive()) return;
    scene().AddLanguageSceneObjects();
    const ImagePtr old = image_;
    AddSceneObject();
    if (old) old->removeFromParent();
    scene().AddEventsListners();
}

}  // namespace game
