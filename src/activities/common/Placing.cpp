/*
 * Measures the stage and sizes or moves objects on it, in stage pixels. The stage's size and the
 * design scale are asked for at every call, not kept.
 */
#include "activities/common/Placing.h"

#include "framework/features/info/GameInfo.h"

namespace game {

double StageWidth() { return Loop::current().stage().stageWidth(); }

double StageHeight() { return Loop::current().stage().stageHeight(); }

bool IsStageWide() { return StageWidth() > StageHeight(); }

double DesignScale() { return GameInfo::gloablGameInfo().scale(); }

double PictureScale(const Xml& entry) {
    return DesignScale() * (entry.has("extra_scale") ? entry.number("extra_scale") : 1);
}

void Resize(DisplayObject& object, double width, double height) {
    object.setWidth(width);
    object.setHeight(height);
}

// An object that is 200 wide in itself gets a scale of 0.5 for a width of 100. Its own width must
// not be 0.
void FitWidth(DisplayObject& object, double width) { object.setScale(width / object.ownBounds().width); }

void FitHeight(DisplayObject& object, double height) { object.setScale(height / object.ownBounds().height); }

void CentreOn(DisplayObject& object, Point centre) {
    // The object moves by the gap between the centres: with x at 10 and the centre at 50, a wanted
    // centre of 80 gives x 40.
    const Point now = object.bounds().centre();
    object.setPlace(object.x() + centre.x - now.x, object.y() + centre.y - now.y);
}

}  // namespace game
