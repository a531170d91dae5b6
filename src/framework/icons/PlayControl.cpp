/*
 * Runs the play button: a tap makes its sound, is reported, reaches the popup of other apps if
 * there is one, and leads to the next scene.
 */
#include "framework/icons/PlayControl.h"

#include "framework/game/GameBase.h"
#include "framework/promotion/MoreAppsPopup.h"

namespace game {

PlayControl::PlayControl(const Xml& xml, Scene& scene)
    : ResizedIconControl(xml, scene, {.from = 0.85, .to = 1}) {
    if (const Xml sound = xml.child("click_sound"))
        clickSound_ = info().soundMngr().AddXmlSound(sound, scene.sceneId());
}

void PlayControl::ButtonClicked() {
    // Without a click_sound element the common click is played.
    if (clickSound_)
        info().soundMngr().PlaySound(clickSound_);
    else
        info().soundMngr().PlayClickSound();
    ReportButton("play");
    if (MoreAppsPopup* popup = info().moreAppsPopup()) popup->PlayButtonClicked();
    scene().RemoveEventsListners();
    scene().game().LoadNextScene();
}

}  // namespace game
