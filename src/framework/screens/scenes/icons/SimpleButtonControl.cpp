#include "framework/screens/scenes/icons/SimpleButtonControl.h"

namespace game {

SimpleButtonControl::SimpleButtonControl(const Xml& xml, Scene& scene, Action action)
    : IconBaseControl(xml, scene),
      picture_(xml, scene, std::to_string(scene.sceneId())),
      action_(std::move(action)) {}

void SimpleButtonControl::ButtonClicked() {
    info().soundMngr().PlayClickSound();
    if (action_) action_(scene());
}

}  // namespace game
