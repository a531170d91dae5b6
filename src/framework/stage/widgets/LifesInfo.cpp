#include "framework/stage/widgets/LifesInfo.h"

#include <cmath>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double SHRINK_SECONDS = 0.5;
constexpr double ROW_GAP = 5;  // design units

}  // namespace

LifesInfo::LifesInfo(const GlobalGameInfo& gameInfo, double y, double sizeMultiplier)
    : scale_(gameInfo.scale()),
      size_(std::trunc(sizeMultiplier * scale_)),
      space_(std::trunc(sizeMultiplier / 5 * scale_)),
      startX_(std::trunc((gameInfo.stage().stageWidth() - NUM_LIFES * size_ - (NUM_LIFES - 1) * space_) / 2)),
      startY_(std::trunc(y)) {}

void LifesInfo::AddLifes(Container& sprite, const AtlasPtr& atlas) {
    currLifesNum_ = NUM_LIFES;
    AddCurrentLifes(sprite, atlas);
}

void LifesInfo::AddCurrentLifes(Container& sprite, const AtlasPtr& atlas) {
    full_ = WantedPicture(*atlas, "full_heart", "The sheet of the hearts");
    empty_ = WantedPicture(*atlas, "empty_heart", "The sheet of the hearts");
    Dispose();
    for (int slot = 0; slot < NUM_LIFES; ++slot) {
        const Rect place{startX_ + slot * (size_ + space_), startY_, size_, size_};
        Put(slot, slot < currLifesNum_ ? full_ : empty_, place, &sprite);
    }
}

ContainerPtr LifesInfo::GenerateLifesSprite(double height) {
    const auto row = std::make_shared<Container>();
    double x = 0;
    for (int slot = 0; slot < currLifesNum_ && hearts_.at(slot); ++slot) {
        const ImagePtr& heart = hearts_[slot];
        heart->setWidth(heart->width() * height / heart->height());
        heart->setHeight(height);
        heart->setPlace(x, 0);
        row->addChild(heart);
        x += heart->width() + ROW_GAP * scale_;
    }
    return row;
}

bool LifesInfo::RemoveLife(bool tween) {
    if (currLifesNum_ <= 0) return false;
    Replace(--currLifesNum_, empty_, tween);
    return currLifesNum_ > 0;
}

void LifesInfo::AddLife() {
    if (currLifesNum_ != 0) return;
    currLifesNum_ = 1;
    Replace(0, full_, true);
}

void LifesInfo::Dispose() {
    EndShrinking();
    for (ImagePtr& heart : hearts_) Utils::Destroy(std::exchange(heart, nullptr));
}

void LifesInfo::Put(int slot, const TexturePtr& texture, const Rect& place, Container* parent) {
    const ImagePtr heart = Utils::CreateImage(texture, place.x, place.y, place.width, place.height);
    heart->setSmoothing(Smoothing::trilinear);
    if (parent) parent->addChild(heart);
    hearts_[slot] = heart;
}

/// The new heart stands where the old one stood, also in a row of the owner's.
void LifesInfo::Replace(int slot, const TexturePtr& texture, bool tween) {
    const ImagePtr old = hearts_.at(slot);
    if (!old) return;
    Put(slot, texture, old->bounds(), old->parent());
    tween ? ShrinkAway(old) : old->dispose();
}

void LifesInfo::ShrinkAway(const ImagePtr& heart) {
    EndShrinking();
    leaving_ = heart;
    Utils::AlignPivots(*heart);
    const auto stayOnTop = [this] {
        if (Container* parent = leaving_->parent()) parent->addChild(leaving_);
    };
    stayOnTop();
    Clock& clock = Loop::current().clock();
    clock.tween(shrinking_, *heart, SHRINK_SECONDS).scale(0).each(stayOnTop).then([this] { EndShrinking(); });
}

void LifesInfo::EndShrinking() {
    shrinking_.end();
    Utils::Destroy(std::exchange(leaving_, nullptr));
}

}  // namespace game
