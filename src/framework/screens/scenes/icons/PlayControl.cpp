#include "framework/screens/scenes/icons/PlayControl.h"

#include "framework/features/promotion/MoreAppsPopup.h"
#include "framework/screens/scenes/GameBase.h"

namespace game {

PlayControl::PlayControl(const Xml& xml, Scene& scene)
    : ResizedIconControl(xml, scene, {.from = 0.85, .to = 1}) {
    if (const Xml sound = xml.child("click_sound"))
        clickSound_ = info().soundMngr().AddXmlSound(sound, scene.virtualSceneId());
}

/// A white arrowhead on a green disc.
TexturePtr PlayControl::StandIn() const {
    constexpr int RADIUS = 128;
    const auto picture = std::make_shared<Bitmap>(2 * RADIUS, 2 * RADIUS);
    for (int y = -RADIUS; y < RADIUS; ++y) {
        for (int x = -RADIUS; x < RADIUS; ++x) {
            const bool isArrow = x > -RADIUS / 3 && x + 2 * std::abs(y) < RADIUS / 2;
            if (x * x + y * y < RADIUS * RADIUS)
                picture->setPixel(x + RADIUS, y + RADIUS, isArrow ? 0xffffffff : 0xff4caf50);
        }
    }
    return Texture::from(picture);
}

void PlayControl::ButtonClicked() {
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
