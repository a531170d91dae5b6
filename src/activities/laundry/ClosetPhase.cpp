/*
 * Lets garments be dragged off a scrolling strip, and replaces each one dropped on a hanger with a
 * picture of it hanging there. The constructor lays out the closet, fills the strip and schedules
 * the hint. From then on each drop goes through ClosetClothesStopDrag, which passes it to Hang or
 * cancels the detachment. The phase is done when as many garments hang as were handed in.
 */
#include "activities/laundry/ClosetPhase.h"

#include "activities/common/Placing.h"
#include "activities/laundry/BuiltInLayouts.h"
#include "activities/laundry/Garments.h"
#include "framework/stage/display/Display.h"

namespace game::laundry {

namespace {

constexpr double HINT_DELAY = 1, SPARKLE_SECONDS = 0.5;

}  // namespace

ClosetPhase::ClosetPhase(const Household& house, Layout& closet, std::vector<DisplayPtr> garments,
                         std::function<void()> onAllHung)
    : Phase(house), closet_(closet), clothesNum_(garments.size()), onAllHung_(std::move(onAllHung)) {
    closet_.Show(life(), *sprite_);
    for (const std::string& name : closet_.Names("clothes_hanger")) {
        closetHangers_.push_back(closet_[name]);
        // Pictures and hooks are added in step, so the index that Take returns also finds the
        // hanger in closetHangers_.
        hooks_.Add(closet_.PlaceOf(name));
    }
    if (closetHangers_.size() < clothesNum_)
        throw Error("<" + closet_.name() + "> has too few objects \"clothes_hanger\"");

    closetScroll_ = std::make_shared<DetachableScrollContainer>(
        ScrollerConfig(), [this](const DisplayPtr& image) { ClosetClothesStopDrag(image); });
    closetScroll_->itemLeft.listen(life(), [this] { StopHint(); });
    sprite_->addChild(closetScroll_);
    for (const DisplayPtr& garment : garments) garment->touchable = true;
    closetScroll_->Items(garments);

    const Rect strip = closetScroll_->bounds();
    const ImagePtr banner = Stretched(closet_["clothes banner"], strip);

    // With three garments the hand shows the second one going to the second hanger; with a single
    // garment both use index 0.
    const std::size_t hinted = garments.size() > 1 ? 1 : 0;
    hintStart_ = {garments[hinted]->boundsIn(*sprite_).centre().x, strip.centre().y};
    hintEnd_ = house_.Below(closetHangers_[hinted]->bounds().centre());
    ShowClosetHangHint();
}

void ClosetPhase::ShowClosetHangHint() {
    HintAfter(HINT_DELAY, [this] { house_.ShowMoveHint(hintStart_, hintEnd_, 1.5, 3); });
}

void ClosetPhase::ClosetClothesStopDrag(const DisplayPtr& image) {
    if (const auto hanger = hooks_.Take(image->bounds())) return Hang(image, closetHangers_[*hanger]);
    // Once a garment hangs, a miss no longer brings the hand back.
    if (closetHangedClothes_ == 0) ShowClosetHangHint();
    closetScroll_->CancelCurrentDeatachment = true;
    house_.sounds.incorrectDrop.Play();
}

void ClosetPhase::Hang(const DisplayPtr& image, const ImagePtr& hanger) {
    const std::string name = Renamed(image->name, "closet");
    // Read before the hanger is disposed, because the new picture takes its corner and width and
    // replaces both garment and hanger.
    const Rect place = hanger->bounds();
    image->dispose();
    hanger->dispose();
    const ImagePtr hanging = Utils::CreateImage(closet_.sheet().texture(name), place.x, place.y, place.width);
    hanging->name = name;
    sprite_->addChild(hanging);
    house_.particles.AnimateParticle(house_.clock, hanging, SPARKLE_SECONDS,
                                     WashMachineParticles::Type::sparkles);
    house_.sounds["sparkles"].Play();
    house_.GiveCoins(1, 3, hanging->bounds().centre());
    // Kept last, so that nothing here touches the phase after its owner has been told.
    if (++closetHangedClothes_ == clothesNum_) onAllHung_();
}

}  // namespace game::laundry
