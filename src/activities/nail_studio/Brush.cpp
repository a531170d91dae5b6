#include "activities/nail_studio/Brush.h"

#include <cmath>

#include "activities/common/Placing.h"

namespace game::nail_studio {

namespace {

constexpr unsigned COLOURS_PER_PAGE = 5;
constexpr double COLOUR_TAG = 1;
constexpr std::size_t FIRST_COLOUR = 1;
constexpr unsigned GLOW = 0xffff00;

// In design units.
constexpr double STAMP = 45;
constexpr double LIFT = 20;            // of the brush above the finger, so that it is seen
constexpr Rect REACH{0, -30, 40, 60};  // from the finger
constexpr double BRUSH_SCALE = 1.25;
constexpr double SOUND_PAUSE = 0.1;

}  // namespace

std::vector<Point> StampsBetween(Point from, Point to, double size) {
    const double length = std::hypot(to.x - from.x, to.y - from.y), step = 0.3 * size;
    std::vector<Point> stamps;
    if (length <= size / 2) return stamps;
    for (double way = step; way < length; way += step)
        stamps.push_back({std::lerp(from.x, to.x, way / length), std::lerp(from.y, to.y, way / length)});
    return stamps;
}

Brush::Brush(Workbench& bench)
    : bench_(bench),
      picture_(Scaled(bench.kit.hand.MakeImage("brush"), BRUSH_SCALE)),
      glow_(Filter::glow(GLOW, 10, 1, 1)) {
    picture_->touchable = false;
}

// The colours

PagedStripPtr Brush::AddColoursStrip() {
    std::vector<StripItem> items;
    for (const Colour& colour : bench_.kit.colours) {
        const ImagePtr bottle = bench_.kit.hand.MakeImage(colour.name);
        const ImagePtr stamp = Sized(MakeStamp(colour), STAMP, STAMP);
        items.push_back({bottle, colour.name, [this, stamp, bottle] { Choose(stamp, bottle); }});
    }
    items[FIRST_COLOUR].onTap();
    return AddStrip(bench_, "colours", bench_.kit.hand, items, COLOURS_PER_PAGE, COLOUR_TAG);
}

ImagePtr Brush::MakeStamp(const Colour& colour) const {
    if (!colour.pattern.empty()) return bench_.kit.hand.MakeImage(colour.pattern);
    const ImagePtr stamp = bench_.kit.assets.MakeImage("size_1");
    stamp->setTint(colour.code & 0xffffff);
    if (colour.code >> 24 == 0) stamp->setBlend(Blend::erase);
    return stamp;
}

void Brush::Choose(const ImagePtr& stamp, const DisplayPtr& bottle) {
    picture_->removeFromParent();
    bottle->setFilter(glow_);
    stamp_ = stamp;
}

// Strokes

void Brush::Start(DisplayObject& surface) {
    Stop();
    surface.touched.listen(painting_, [this](TouchEvent& event) {
        for (const Touch& touch : event.allOn(event.listener)) Hear(touch);
    });
}

void Brush::Stop() {
    painting_.end();
    picture_->removeFromParent();
    previous_.clear();
    nextSound_ = 0;
    canPlayToolSound_ = true;
}

void Brush::Hear(const Touch& touch) {
    if (touch.phase == Touch::hover || touch.phase == Touch::stationary) return;
    if (touch.phase == Touch::ended) previous_.erase(touch.id);
    if (touch.phase == Touch::ended || !IsNearNail(touch.global)) {
        if (touch.id == heldBy_) picture_->removeFromParent();
        return;
    }
    Hold(touch);
    if (touch.phase == Touch::moved) Stroke(touch);
    previous_[touch.id] = touch.global;
}

bool Brush::IsNearNail(Point finger) const {
    const double s = DesignScale();
    return Matrix{s, 0, 0, s, finger.x, finger.y}.bounds(REACH).overlaps(bench_.nail());
}

void Brush::Hold(const Touch& touch) {
    heldBy_ = touch.id;
    picture_->setPlace(touch.global.x, touch.global.y - LIFT * DesignScale() - picture_->height());
    bench_.screen->addChild(picture_);
}

void Brush::Stroke(const Touch& touch) {
    const double size = STAMP * DesignScale(), lift = LIFT * DesignScale();
    std::vector<Point> places;
    if (previous_.contains(touch.id)) places = StampsBetween(previous_[touch.id], touch.global, size);
    places.push_back(touch.global);
    for (const Point& place : places) bench_.layer().Paint(*stamp_, {place.x, place.y - size - lift});
    bench_.MarkTouched();
    Swish();
}

void Brush::Swish() {
    if (!std::exchange(canPlayToolSound_, false)) return;
    bench_.kit.brushSounds[nextSound_].Play(painting_, [this] {
        bench_.clock.call(painting_, SOUND_PAUSE, [this] {
            nextSound_ = (nextSound_ + 1) % bench_.kit.brushSounds.size();
            canPlayToolSound_ = true;
        });
    });
}

}  // namespace game::nail_studio
