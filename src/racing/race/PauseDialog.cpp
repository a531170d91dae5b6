#include "racing/race/PauseDialog.h"

#include "framework/features/info/GameInfo.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game {

void PauseDialog::OnSpritesheetLoadComplete(std::function<void()> onComplete) {
    const GlobalGameInfo& info = GameInfo::gloablGameInfo();
    AddToggle("sound_btn", "sound_", info.setting().isSoundOn(),
              [&info] { return info.setting().SwitchSoundState(); });
    AddToggle("music_btn", "music_", info.setting().isMusicOn(), [&info] {
        const bool isOn = info.setting().SwitchMusicState();
        info.musicMngr().UpdateMusicState(isOn);
        return isOn;
    });
    onComplete();
}

void PauseDialog::AddToggle(const std::string& name, const std::string& prefix, bool isOn, Switch flip) {
    const AtlasPtr atlas = Atlas();
    const auto pictures = atlas ? atlas->textures(prefix) : std::vector<TexturePtr>();
    if (pictures.size() < 2) throw Error("The pause dialog's sheet lacks the two pictures " + prefix);
    const auto toggle = std::make_shared<Clip>(pictures, 1);
    toggle->setCurrentFrame(isOn);
    DisplayObjectsDictionary()[name] = toggle;
    HandlersDictionary()[name] = [flip = std::move(flip)](const DisplayPtr& tapped) {
        IgnoreSecondHalf();  // it would switch back
        std::dynamic_pointer_cast<Clip>(tapped)->setCurrentFrame(flip());
    };
}

}  // namespace game
