#include "framework/screens/scenes/icons/SettingsDialog.h"

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/screens/scenes/icons/AudioControls.h"
#include "framework/screens/scenes/icons/RateUsControl.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/widgets/Slider.h"

namespace game {

namespace {

bool IsHeard(double volume) { return volume >= AppSetting::LEAST_VOLUME; }

}  // namespace

SettingsDialog::SettingsDialog(const Xml& xml, Scene& scene) : Dialog(xml), scene_(scene) {
    InitControlIcons(xml);
    Centralize();
}

SettingsDialog::~SettingsDialog() = default;

void SettingsDialog::InitControlIcons(const Xml& xml) {
    for (const Xml& object : xml.children("object")) {
        if (Utils::IsOfOtherPlatform(object)) continue;
        const std::string name = object.attribute("name");
        if (name == "music") controlIcons_[name] = std::make_unique<MusicControl>(object, scene_);
        if (name == "sound") controlIcons_[name] = std::make_unique<SoundControl>(object, scene_);
        if (name == "rate_us") controlIcons_[name] = std::make_unique<RateUsControl>(object, scene_);
    }
}

// Opening and closing

void SettingsDialog::ShowDialog() {
    if (IsActive()) return;
    const auto shown = [this] {
        if (const DisplayPtr star = DialogPositioner().GetObjectAtPosition("rate_us"))
            Utils::AlignPivots(*star);  // it pulses about its centre
    };
    Dialog::ShowDialog({.onClose = [this] { Closed(); }, .onLoadComplete = shown, .wayOut = GROUND});
}

void SettingsDialog::OnSpritesheetLoadComplete(std::function<void()> onComplete) {
    DisplayObjects objects = MakeSliders();
    for (const auto& [name, control] : controlIcons_) {
        control->AddSceneObject();
        control->AddEventsListners();  // before the dialog's: a setting is switched when that hears the tap
        const DisplayPtr icon = control->icon();
        if (!icon) continue;
        icon->setPivot(0, 0);
        objects[name] = icon;
    }
    Init({}, std::move(objects), {}, [this](const DisplayPtr& object) { ButtonClicked(object->name); });
    onComplete();
}

Dialog::DisplayObjects SettingsDialog::MakeSliders() {
    const TexturePtr line = GetTexture("volume_line"), dot = GetTexture("volume_dot");
    if (!line || !dot) return {};
    musicSlider_ = std::make_shared<Slider>(
        line, dot, [this](double at) { MusicSlideDone(at); },
        [this](double at) { MusicSlideInProgress(at); });
    soundSlider_ = std::make_shared<Slider>(
        line, dot, [this](double at) { SoundSlideDone(at); },
        [this](double at) { SoundSlideInProgress(at); });
    ShowMusicVolume();
    ShowSoundVolume();
    return {{"music_slider", musicSlider_}, {"sound_slider", soundSlider_}};
}

void SettingsDialog::Closed() {
    for (const auto& [name, control] : controlIcons_) {
        control->RemoveEventsListners();
        control->RemoveSceneObject();
    }
    DisplayObjectsDictionary().clear();
    musicSlider_ = soundSlider_ = nullptr;
    scene_.gameInfo().musicMngr().RefreshVolume();  // a finger may still have been trying others
}

// Switches and sliders

void SettingsDialog::ButtonClicked(const std::string& name) {
    if (name == "music") ShowMusicVolume();
    if (name == "sound") ShowSoundVolume();
    if (name == "spins_and_coins_shop" && GameUtils::instance())
        GameUtils::instance()->ShowSpinsAndCoinsShop();
}

void SettingsDialog::ShowMusicVolume() {
    const AppSetting& setting = scene_.gameInfo().setting();
    if (musicSlider_) musicSlider_->SetValue(setting.isMusicOn() ? setting.MusicVolumeScale() : 0);
}

void SettingsDialog::ShowSoundVolume() {
    const AppSetting& setting = scene_.gameInfo().setting();
    if (soundSlider_) soundSlider_->SetValue(setting.isSoundOn() ? setting.SoundVolumeScale() : 0);
}

void SettingsDialog::MusicSlideInProgress(double percentage) {
    GameInfo& info = scene_.gameInfo();
    if (info.setting().isMusicOn() != IsHeard(percentage)) {
        info.musicMngr().UpdateMusicState(info.setting().SwitchMusicState());
        RefreshSwitch("music");
    }
    if (info.setting().isMusicOn()) info.musicMngr().RefreshVolume(percentage);
}

// What isn't heard is never stored: the switch brings back the volume from before.
void SettingsDialog::MusicSlideDone(double percentage) {
    AppSetting& setting = scene_.gameInfo().setting();
    if (setting.isMusicOn()) setting.SetMusicVolumeScale(percentage);
}

void SettingsDialog::SoundSlideInProgress(double percentage) {
    AppSetting& setting = scene_.gameInfo().setting();
    if (setting.isSoundOn() == IsHeard(percentage)) return;
    setting.SwitchSoundState();
    RefreshSwitch("sound");
}

void SettingsDialog::SoundSlideDone(double percentage) {
    AppSetting& setting = scene_.gameInfo().setting();
    if (setting.isSoundOn()) setting.SetSoundVolumeScale(percentage);
}

void SettingsDialog::RefreshSwitch(const std::string& name) {
    if (const auto found = controlIcons_.find(name); found != controlIcons_.end())
        static_cast<OnOffButtonControl&>(*found->second).UpdateImagesState();
}

}  // namespace game
