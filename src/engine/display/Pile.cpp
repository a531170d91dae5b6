#include "engine/display/Pile.h"

#include "engine/display/Image.h"
#include "engine/display/Stage.h"
#include "engine/picture/Silhouette.h"

namespace engine {

namespace {

constexpr double FINGER = 0.025;  // of the stage's shorter side: what a child's finger covers to each side

bool isUnder(const Rect& finger, const Image& picture) {
    const Rect whole = picture.ownBounds();
    const bool takes = picture.visible() && picture.touchable && picture.texture() && !whole.empty() &&
                       !picture.matrix().flat();
    if (!takes) return false;
    const Matrix back = picture.matrix().inverted();
    if (picture.maskedAway(back * finger.centre())) return false;
    const Rect own = back.bounds(finger);
    const double across = picture.texture()->width() / whole.width;
    const double down = picture.texture()->height() / whole.height;
    return isPaintedIn(*picture.texture(),
                       {own.x * across, own.y * down, own.width * across, own.height * down});
}

}  // namespace

DisplayObject* Pile::hitInside(Point own) {
    const Rect point{own.x - 0.5, own.y - 0.5, 1, 1};
    double reach = 0;
    if (const Stage* stage = this->stage()) {
        const double shorter = std::min(stage->stageWidth(), stage->stageHeight());
        reach = matrixTo(*stage).inverted().bounds({0, 0, FINGER * shorter, 0}).width;
    }
    for (const Rect& finger : {point, point.grown(reach)})
        for (auto child = children().rbegin(); child != children().rend(); ++child)
            if (const auto* picture = dynamic_cast<const Image*>(child->get());
                picture && isUnder(finger, *picture))
                return child->get();
    return nullptr;
}

}  // namespace engine
