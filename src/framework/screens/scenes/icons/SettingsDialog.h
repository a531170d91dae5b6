#pragma once

#include <map>
#include <memory>
#include <string>

#include "framework/stage/dialogs/Dialog.h"

namespace game {

class IconBaseControl;
class Scene;
class Slider;

/// A scene's settings: a switch and a volume slider each for music and sound, the rating star and the shop.
/// A switch moves its slider; a slider that comes to where nothing is heard, or leaves it, flips its switch.
class SettingsDialog : private Dialog {
public:
    SettingsDialog(const Xml& xml, Scene& scene);
    ~SettingsDialog() override;

    void ShowDialog();  // a tap beside it closes it
    using Dialog::CloseDialog;
    using Dialog::IsActive;

private:
    void InitControlIcons(const Xml& xml);
    void OnSpritesheetLoadComplete(std::function<void()> onComplete) override;
    DisplayObjects MakeSliders();
    void Closed();

    void ButtonClicked(const std::string& name);
    void ShowMusicVolume();
    void ShowSoundVolume();
    void MusicSlideInProgress(double percentage);
    void MusicSlideDone(double percentage);
    void SoundSlideInProgress(double percentage);
    void SoundSlideDone(double percentage);
    void RefreshSwitch(const std::string& name);

    Scene& scene_;
    std::map<std::string, std::unique_ptr<IconBaseControl>> controlIcons_;
    std::shared_ptr<Slider> musicSlider_, soundSlider_;  // while it is open
};

}  // namespace game
