/*
 * Helpers that place, copy, rescale, take apart and animate display objects. AlignPivots and
 * AlignPivotsXY only work out a point and leave it to MovePivot to set it without a visible jump,
 * while ChangeParent and GlobalScale rest on the scale product from ScaleOnScreen. Nothing is kept
 * here between calls: CreateImage and Number2Image read the design scale from GlobalGameInfo at
 * each call, and TweenIt hands its tween to the caller's clock and scope.
 */
#include "framework/stage/display/Display.h"

#include <numbers>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Random.h"

namespace game::Utils {

namespace {

// With start 10 and size 40, "left" gives 10 and "right" gives 50. Any other word, "center" or a
// misspelt one, gives the middle, 30.
double Aligned(std::string_view align, double start, double size) {
    if (align == "left" || align == "top") return start;
    if (align == "right" || align == "bottom") return start + size;
    return start + size / 2;
}

/// The horizontal and vertical scale of an object in the units of the top of its tree.
Point ScaleOnScreen(const DisplayObject& object) {
    // Multiplies the scales on the way up: 0.5 in a parent of 2 under a grandparent of 3 gives 3.
    // Rotation isn't considered, and a mirrored ancestor turns the sign.
    Point scale{object.scaleX(), object.scaleY()};
    for (const DisplayObject* above = object.parent(); above; above = above->parent()) {
        scale.x *= above->scaleX();
        scale.y *= above->scaleY();
    }
    return scale;
}

}  // namespace

double deg2rad(double degrees) { return degrees * radiansPerDegree; }

void MovePivot(DisplayObject& object, Point pivot) {
    // Must be read before setPivot, because the matrix depends on the old pivot. At scale 2, place
    // (100, 50) and pivot (0, 0), the new pivot (10, 10) shows at (120, 70), which becomes the new
    // place.
    const Point place = object.matrix() * pivot;
    object.setPivot(pivot.x, pivot.y);
    object.setPlace(place.x, place.y);
}

void MoveOnStage(DisplayObject& object, Point way) {
    if (const Container* parent = object.parent()) {
        // The difference of two converted points drops the parent's own offset and leaves only
        // scale and rotation. Under a parent of scale 2, a way of 10 pixels becomes 5 units.
        // Without a parent the way is taken as it is.
        const Point from = parent->toOwn({0, 0}), to = parent->toOwn(way);
        way = {to.x - from.x, to.y - from.y};
    }
    object.setPlace(object.x() + way.x, object.y() + way.y);
}

void AlignPivots(DisplayObject& object, std::string_view horizontalAlign, std::string_view verticalAlign) {
    const Rect own = object.ownBounds();
    MovePivot(object,
              {Aligned(horizontalAlign, own.x, own.width), Aligned(verticalAlign, own.y, own.height)});
}

void AlignPivotsXY(DisplayObject& object, double pivotX, double pivotY) {
    // The division below turns the parent's units into the object's own: 30 at scale 0.5 is 60. At
    // scale 0 there is no such point, so the pivot stays.
    if (object.scaleX() == 0 || object.scaleY() == 0) return;
    MovePivot(object, {pivotX / object.scaleX(), pivotY / object.scaleY()});
}

ImagePtr CreateImage(const TexturePtr& texture, double x, double y, double width, double height) {
    const auto image = std::make_shared<Image>(texture);
    image->setPlace(x, y);
    if (width == 0 && height == 0) {
        image->setScale(GlobalGameInfo::Instance().scale());
    } else if (width == 0) {
        image->setHeight(height);
        // Setting the height has changed only scaleY; copying it to scaleX keeps the proportions
        // of the picture. The branch for a given width does the same the other way round.
        image->setScaleX(image->scaleY());
    } else {
        image->setWidth(width);
        if (height == 0) {
            image->setScaleY(image->scaleX());
        } else {
            image->setHeight(height);
        }
    }
    return image;
}

// The clone shares the source's texture and has no parent yet.
ImagePtr CloneImage(const Image& source) {
    const auto clone = std::make_shared<Image>(source.texture());
    clone->setPivot(source.pivotX(), source.pivotY());
    clone->setScale(source.scaleX(), source.scaleY());
    clone->setPlace(source.x(), source.y());
    clone->setRotation(source.rotation());
    clone->setAlpha(source.alpha());
    clone->setTint(source.tint());
    clone->setSmoothing(source.smoothing());
    clone->setMaskThreshold(source.maskThreshold());
    clone->touchable = source.touchable;
    // An image used as a mask is cloned too, with its own mask if it has one. A mask of another
    // kind is shared by both images.
    if (const DisplayPtr& mask = source.mask()) {
        const auto* image = dynamic_cast<const Image*>(mask.get());
        clone->setMask(image ? CloneImage(*image) : mask, source.maskInverted());
    }
    return clone;
}

double GlobalScale(const DisplayObject& object) { return ScaleOnScreen(object).x; }

void ChangeParent(const DisplayPtr& object, Container& newParent) {
    const DisplayPtr kept = object;  // the reference may be the old parent's own
    // Place and scales are measured before addChild, since they depend on the old parent. The
    // pivot is the point to convert, because an object's place is where its pivot stands.
    const Point place = kept->matrixTo(newParent) * Point{kept->pivotX(), kept->pivotY()};
    const Point scale = ScaleOnScreen(*kept), outer = ScaleOnScreen(newParent);
    newParent.addChild(kept);
    // Dividing by the new parent's scale cancels it: a size of 2 on the screen under a parent of
    // scale 4 needs 0.5. The new parent's scale must therefore not be 0.
    kept->setScale(scale.x / outer.x, scale.y / outer.y);
    kept->setPlace(place.x, place.y);
}

void Destroy(const DisplayPtr& root, bool disposeTexture) {
    if (!root) return;
    const DisplayPtr object = root;  // the reference may be a parent's own
    // Children go first. Destroying one takes it off its parent, so the loop asks for child 0
    // until none is left.
    if (const auto* container = dynamic_cast<const Container*>(object.get())) {
        while (container->childCount() > 0) Destroy(container->childAt(0), disposeTexture);
    }
    const auto image = std::dynamic_pointer_cast<Image>(object);
    object->dispose();
    // A part of a sheet stays with its sheet, which may be asked for it again.
    if (disposeTexture && image && image->texture() && !image->texture()->sheet()) {
        image->texture()->release();
    }
}

ContainerPtr Number2Image(std::string_view digits, const std::vector<TexturePtr>& digitTextures,
                          unsigned digitColor, double scale) {
    const auto number = std::make_shared<Container>();
    double x = 0;
    for (const char digit : digits) {
        // "1,5" shows as 1, 0, 5. A digit without a texture is an error: with five textures, 7
        // throws.
        const std::size_t value = digit >= '0' && digit <= '9' ? static_cast<std::size_t>(digit - '0') : 0;
        if (value >= digitTextures.size())
            throw Error("No picture of the digit " + std::to_string(value) + " to show " +
                        std::string(digits));
        const auto image = std::make_shared<Image>(digitTextures[value]);
        image->setScale(GlobalGameInfo::Instance().scale() * scale);
        image->setTint(digitColor);
        image->setPlace(x, 0);
        number->addChild(image);
        // The width is taken after scaling, so the next digit starts right at the edge of this
        // one, even if digits differ in width.
        x += image->width();
    }
    return number;
}

Tween TweenIt(Clock& clock, Scope& scope, DisplayObject& object, std::string_view kind, double seconds,
              Tween tween) {
    if (tween) return tween;
    std::string name = lowerCase(kind);
    if (name == "none") return {};
    if (name == "random") {
        constexpr const char* ANY[] = {"slidefromleft", "slidefromtop", "grow"};
        name = ANY[RandomIndex(std::size(ANY))];
    }
    // The resting place has to be read before a slide puts the object at 0, as it is the target of
    // the tween. That 0 is in the parent's units.
    const double x = object.x(), y = object.y();
    if (name == "slidefromleft") {
        object.setX(0);
        return clock.tween(scope, object, seconds).x(x);
    }
    if (name == "slidefromtop") {
        object.setY(0);
        return clock.tween(scope, object, seconds).y(y);
    }
    if (name == "grow") {
        // Centres the pivot without moving the object, so that it shrinks and grows about its
        // middle and not its corner.
        AlignPivots(object);
        return clock.tween(scope, object, seconds).grow(0.9).repeat(0).reverse();
    }
    if (name == "pop") {
        const Rect own = object.ownBounds();
        object.setPivot(own.centre().x, own.centre().y);
        return clock.tween(scope, object, seconds).grow(1.1).repeat(2).reverse();
    }
    return clock.tween(scope, object, seconds);
}

}  // namespace game::Utils
