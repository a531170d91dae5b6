#include "framework/screens/scenes/icons/NewResizedIconControl.h"

#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game {

NewResizedIconControl::NewResizedIconControl(const Xml& xml, Scene& scene, double fromScale, double toScale,
                                             double legDuration)
    : IconBaseControl(xml, scene),
      picture_(xml, scene, "global"),
      fromScale_(fromScale),
      toScale_(toScale),
      legDuration_(legDuration) {
    if (picture_.isLanguageSpecific())
        throw Error("Not supported case!!! " + Named(xml) + " has a picture of a language");
    if (toScale < fromScale) throw Error("unsupported configuration!!");
}

void NewResizedIconControl::AddSceneObject() {
    shown_.end();
    const ImagePtr image = picture_.Show();
    if (!image) return;
    if (!isAnimationEnabled()) return;
    Utils::AlignPivots(*image);
    const double scaleX = image->scaleX(), scaleY = image->scaleY();
    image->setScaleX(fromScale_ * scaleX);
    image->setScaleY(fromScale_ * scaleY);
    Loop::current()
        .clock()
        .tween(shown_, *image, legDuration_)
        .scaleX(toScale_ * scaleX)
        .scaleY(toScale_ * scaleY)
        .repeat(0)
        .reverse();
}

void NewResizedIconControl::RemoveSceneObject() {
    shown_.end();
    picture_.Remove();
}

}  // namespace game
