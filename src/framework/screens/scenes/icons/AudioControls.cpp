/*
 * Two on/off buttons: a tap on either is reported first, then music flips its setting and passes
 * the result to the music manager, while sound leaves the change to the game.
 */
#include "framework/screens/scenes/icons/AudioControls.h"

#include "framework/screens/scenes/GameBase.h"

namespace game {

MusicControl::MusicControl(const Xml& xml, Scene& scene)
    : OnOffButtonControl(xml, scene, &AppSetting::isMusicOn, [this](Scene&) {
          ReportButton("music");
          info().musicMngr().UpdateMusicState(info().setting().SwitchMusicState());
      }) {}

SoundControl::SoundControl(const Xml& xml, Scene& scene)
    : OnOffButtonControl(xml, scene, &AppSetting::isSoundOn, [this](Scene& tapped) {
          ReportButton("sound");
          tapped.game().SoundStateChanged();
      }) {}

}  // namespace game
