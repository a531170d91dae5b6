#include "activities/common/photos/Photographer.h"

#include "activities/common/Placing.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game {

namespace {

constexpr double STEP_SECONDS = 0.5;

}  // namespace

void Photographer::Appear(Clock& clock, Scope& scope, const ContainerPtr& parent,
                          std::function<void()> onFlash, std::function<void()> onGone) const {
    const ImagePtr man = Utils::CreateImage(figure, 0, StageHeight());
    man->name = "camera_man";
    man->setX((StageWidth() - man->width()) / 2);
    parent->addChild(man);
    const ImagePtr light = OverStage(std::make_shared<Image>(flash));
    light->name = "flash";

    clock.tween(scope, *man, STEP_SECONDS)
        .y(StageHeight() - man->height())
        .then([parent, light, sound = shutter, onFlash = std::move(onFlash)] {
            parent->addChild(light);
            LetFingersGo();
            sound.Play();
            if (onFlash) onFlash();
        });
    clock.tween(scope, *man, STEP_SECONDS)
        .delay(2 * STEP_SECONDS)
        .y(StageHeight())
        .started([light] { light->setAlpha(0); })
        .then([man, light, onGone = std::move(onGone)] {
            man->dispose();
            light->dispose();
            if (onGone) onGone();
        });
}

}  // namespace game
