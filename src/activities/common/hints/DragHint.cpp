#include "activities/common/hints/DragHint.h"

#include "activities/common/Smoothed.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double FIRST_AFTER = 1.5, GLIDE = 1.8, REST = 1.5;  // seconds
constexpr double PALE = 0.8;                                  // its alpha on the way
constexpr double FADE = 0.2;                                  // of the way, at both ends

}  // namespace

void DragHint::Show(Clock& clock, Container& layer, const TexturePtr& thing, const Rect& from,
                    const Rect& to) {
    Remove();
    twin_ = Smoothed(std::make_shared<Image>(thing));
    twin_->name = "drag_hint";
    twin_->touchable = false;
    twin_->setAlpha(0);
    const auto fit = [own = twin_->ownBounds()](const Rect& place) {
        return std::min(place.width / own.width, place.height / own.height);
    };
    Utils::AlignPivots(*twin_);
    twin_->setScale(fit(from));
    twin_->setPlace(from.centre().x, from.centre().y);
    layer.addChild(twin_);
    clock.tween(showing_, *twin_, GLIDE, easeInOut)
        .x(to.centre().x)
        .y(to.centre().y)
        .scale(fit(to))
        .number(0, 1,
                [this](double way) {
                    twin_->setAlpha(PALE * std::min({1.0, way / FADE, (1 - way) / FADE}));
                })
        .delay(FIRST_AFTER)
        .repeat(0, REST);
}

void DragHint::Remove() {
    showing_.end();
    if (const ImagePtr twin = std::exchange(twin_, nullptr)) twin->dispose();
}

}  // namespace game
