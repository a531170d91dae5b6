#include "engine/effects/PictureChange.h"

#include <cmath>
#include <numbers>

#include "engine/host/Loop.h"

namespace engine {

namespace {

constexpr double quarter = std::numbers::pi / 2;
constexpr double lean = 0.2;  // radians: a turning picture seems to have depth

/// A picture in a container of its own, which is turned, moved and faded in its stead.
struct Face {
    Face(const ContainerPtr& holder, const DisplayPtr& shown) : picture(shown) {
        const Rect place = picture->bounds();
        width = place.width;
        height = place.height;
        middle = place.centre();
        around->setPivot(middle.x, middle.y);
        around->setPlace(middle.x, middle.y);
        holder->addChild(around);
        around->addChild(picture);
    }

    /// Along the side's axis: its size, and how far it is from its place, in its own sizes.
    void set(bool across, double size, double away, double leaning = 0) const {
        around->setScale(across ? size : 1, across ? 1 : size);
        around->setPlace(middle.x + (across ? away * width : 0), middle.y + (across ? 0 : away * height));
        (across ? around->setSkewY(leaning) : around->setSkewX(leaning));
    }

    DisplayPtr picture;
    ContainerPtr around = std::make_shared<Container>();
    double width = 0, height = 0;
    Point middle;
};

void show(const Face& from, const Face& to, ChangeKind kind, Side side, double part) {
    const bool across = side == Side::left || side == Side::right;
    const double way = side == Side::left || side == Side::up ? -1 : 1;
    const double old = std::cos(part * quarter), fresh = std::sin(part * quarter);
    switch (kind) {
        case ChangeKind::crossFade:
            from.around->setAlpha(1 - part);
            to.around->setAlpha(part);
            break;
        case ChangeKind::flip: {
            const double turned = std::cos(part * 2 * quarter),
                         leaning = way * lean * std::sin(part * 2 * quarter);
            from.around->setVisible(turned > 0);
            to.around->setVisible(turned <= 0);
            from.set(across, std::max(turned, 0.0), 0, leaning);
            to.set(across, std::max(-turned, 0.0), 0, -leaning);
            break;
        }
        case ChangeKind::cube:  // two sides of it, edge to edge
            from.set(across, old, way * fresh / 2);
            to.set(across, fresh, -way * old / 2);
            break;
        case ChangeKind::slide:
            from.set(across, 1, way * part);
            to.set(across, 1, way * (part - 1));
            break;
    }
}

}  // namespace

void changePictures(Scope& scope, const ContainerPtr& holder, const DisplayPtr& from, const DisplayPtr& to,
                    ChangeKind kind, Side side, double seconds, std::function<void()> done) {
    const Face old(holder, from), fresh(holder, to);
    show(old, fresh, kind, side, 0);
    Loop::current()
        .time()
        .tween(scope, seconds, Transition::easeInOut)
        .number(0, 1, [old, fresh, kind, side](double part) { show(old, fresh, kind, side, part); })
        .then([holder, old, fresh, done = std::move(done)] {
            // Somebody may have taken them elsewhere meanwhile.
            if (old.picture->parent() == old.around.get()) old.picture->removeFromParent();
            if (fresh.picture->parent() == fresh.around.get()) holder->addChild(fresh.picture);
            old.around->removeFromParent();
            fresh.around->removeFromParent();
            if (done) done();
        });
}

}  // namespace engine
