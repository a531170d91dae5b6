#include "activities/laundry/IroningPhase.h"

#include "activities/common/Placing.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game::laundry {

namespace {

constexpr double ENLARGED = 2.5;
constexpr double GLIDE_SECONDS = 0.5, STEAM_SECONDS = 0.3;
constexpr double IRONING_SHARE = 0.3;  // of the iron, on the garment

}  // namespace

IroningPhase::IroningPhase(const Household& house, Layout& room, std::deque<ImagePtr> garments, double top,
                           std::function<void()> onIroned)
    : Phase(house),
      room_(room),
      beforeIroningClothes_(std::move(garments)),
      onIroned_(std::move(onIroned)),
      ironTracker_(nullptr, nullptr, [this] { ironStartMove(); }) {
    room_.Show(life(), *sprite_, {"loading", "wrinkle_template"});
    SetUpTable(top);
    LayNext();
}

void IroningPhase::SetUpTable(double top) {
    table_ = Scaled(room_["ironing table"]);
    table_->setY((top + StageHeight() - table_->height()) / 2);

    track_ = room_["load1"];
    track_->setAlpha(0.5);
    track_->setPlace(table_->bounds().centre().x - track_->width() / 2, table_->y() - 1.3 * track_->height());
    fill_ = room_["load2"];
    fill_->setPlace(track_->x(), track_->y() + 2 * DesignScale());

    iron_ = Scaled(room_["iron"]);
    iron_->setPlace(IronStart().x, IronStart().y);
}

void IroningPhase::LayNext() {
    const ImagePtr garment = beforeIroningClothes_.front();
    garment->setScale(ENLARGED * garment->scaleX());
    CentreOn(*garment, {StageWidth() / 2, StageHeight() / 2});

    const auto outline = std::make_shared<Image>(garment->texture());
    outline->setMaskThreshold(0.5);
    wrinkleLayer_ = room_.Make("wrinkle_template");
    wrinkleLayer_->setScale(garment->scale());
    wrinkleLayer_->setY(garment->y());
    wrinkleLayer_->setMask(outline);

    garment_.end();
    const double middle = garment->x(), outside = -1.05 * garment->width();
    for (const ImagePtr& part : {garment, wrinkleLayer_}) {
        part->setX(outside);
        sprite_->addChild(part);
        house_.clock.tween(garment_, *part, GLIDE_SECONDS, easeInOut).delay(GLIDE_SECONDS).x(middle);
    }
    sprite_->addChild(iron_);
    wrinkles_ = {};
    UpdateIronProgressBar(1);
    ironParticle_ = nullptr;
    canPlayIroningSound_ = true;
    ironTracker_.StartTracking(iron_);
}

void IroningPhase::ironStartMove() {
    const ImagePtr garment = beforeIroningClothes_.front();
    const Wrinkles::Stroke stroke =
        wrinkles_.Move(IsCovered(iron_->bounds(), garment->bounds(), IRONING_SHARE));
    const Rect table = table_->bounds();
    iron_->setPlace(std::min(std::max(iron_->x(), table.x), table.right() - iron_->width()),
                    std::min(std::max(iron_->y(), table.y), table.bottom() - iron_->height()));
    if (stroke == Wrinkles::Stroke::idle) return;

    wrinkleLayer_->setAlpha(wrinkles_.left());
    UpdateIronProgressBar(wrinkles_.left());
    if (stroke == Wrinkles::Stroke::steams) {
        ironParticle_ = house_.particles.AnimateParticle(house_.clock, garment, STEAM_SECONDS,
                                                         WashMachineParticles::Type::steam);
        sprite_->addChild(iron_);
    }
    if (wrinkles_.areGone()) return ironStopDrag();
    if (std::exchange(canPlayIroningSound_, false))
        house_.sounds["ironing"].Play(garment_, [this] { canPlayIroningSound_ = true; });
}

void IroningPhase::UpdateIronProgressBar(double alpha) {
    fill_->setWidth((1 - alpha) * track_->width());
    fill_->setVisible(alpha < 1);
}

void IroningPhase::ironStopDrag() {
    ironTracker_.StopTracking();
    house_.sounds["ironing_complete"].Play();
    if (ironParticle_) ironParticle_->ParticleSystem()->stop();
    const Point rest = IronStart();
    house_.clock.tween(life(), *iron_, GLIDE_SECONDS).x(rest.x).y(rest.y).then([this] { GlideOut(); });
}

void IroningPhase::GlideOut() {
    house_.clock.tween(life(), *beforeIroningClothes_.front(), GLIDE_SECONDS, easeInOut)
        .x(1.1 * StageWidth())
        .then([this, onIroned = onIroned_] {
            wrinkleLayer_->dispose();
            beforeIroningClothes_.front()->dispose();
            beforeIroningClothes_.pop_front();
            beforeIroningClothes_.empty() ? onIroned() : LayNext();
        });
}

Point IroningPhase::IronStart() const {
    const Rect table = table_->bounds();
    return {table.right() - 1.1 * iron_->width(), table.bottom() - 1.1 * iron_->height()};
}

}  // namespace game::laundry
