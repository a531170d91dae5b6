/*
 * Takes the washed garments through hanging, drying and collecting, with each garment moving at
 * its own pace. A drop on a peg leads to Hang, which starts the steam; when that ends,
 * clotheFinished adds the tick. Collecting opens only when all garments hang, so a garment becomes
 * draggable again either in Hang, if it dried early, or in clotheFinished. Landed counts the
 * garments back into the basket and, after the last, calls onCollected_ with a short delay. The
 * milestones are reported as events along the way.
 */
#include "activities/laundry/DryingPhase.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game::laundry {

namespace {

constexpr double HANG_HINT_DELAY = 1, HINT_SECONDS = 2, HINT_PAUSE = 4;
constexpr double PUFF_WIDTH = 0.4;  // of the garment's
constexpr double PUFF_ALPHA = 0.85, PUFF_SECONDS = 2;
constexpr int PUFFS = 3;
constexpr double CHECK_SIZE = 0.6;  // of its place in the layout
constexpr double FLIGHT_SECONDS = 0.2, DRIED_SECONDS = 1.2;

}  // namespace

void ReportDryingPhase(const std::string& step) {
    GameInfo::gloablGameInfo().ReportEventWithParam("washer_drying_phase", step);
}

DryingPhase::DryingPhase(const Household& house, Layout& garden, const Wash& wash,
                         std::function<void()> onCollected)
    : Phase(house), garden_(garden), onCollected_(std::move(onCollected)) {
    // These are left out of the first showing because the basket, the ticks and the steam are made
    // separately, when they are needed.
    std::vector<std::string> later = Basket::Parts();
    later.insert(later.end(), {"check", "vapor"});
    garden_.Show(life(), *sprite_, later);
    for (const std::string& name : garden_.Names("hanger")) {
        hangers_.push_back(garden_[name]);
        // Added in step with hangers_, so that a peg's index finds its picture.
        pegs_.Add(garden_.PlaceOf(name));
    }
    if (hangers_.size() < wash.garments.size())
        throw Error("<" + garden_.name() + "> has too few objects \"hanger\"");

    basket_ = std::make_shared<Basket>(life(), garden_, wash.kind, house_.basketMask);
    sprite_->addChild(basket_);
    for (const std::string& garment : wash.garments) {
        // The callbacks keep this pointer for the whole phase. That works because clothes_ is a
        // list, whose elements stay where they are as more are added.
        Cloth* cloth = &clothes_.emplace_back(life(), garden_, *basket_->content, Renamed(garment, "clean"));
        basket_->Toss(*cloth->image, 0.2);
        cloth->Track([this, cloth] { HangingClothesStartDrag(*cloth); },
                     [this, cloth] { HangingClothesStopDrag(*cloth); });
    }
    UpdatePulses();
    HintAfter(HANG_HINT_DELAY, [this] { ShowHangingHint(); });
}

// Hanging

void DryingPhase::UpdatePulses() {
    const bool isOneHeld = IsOneHeld();
    // Garments pulse only while they wait in the basket and none is being carried.
    for (Cloth& cloth : clothes_)
        cloth.isHung || isOneHeld ? cloth.StopTweenClotheColor() : cloth.StartTweenClotheColor(house_.clock);
}

void DryingPhase::ShowHangingHint() const {
    // One garment can be dropped while another is still held, and then the hand stays away.
    if (IsOneHeld()) return;
    house_.ShowMoveHint(house_.Below(basket_->place.centre()), house_.Below(hangers_[0]->bounds().centre()),
                        HINT_SECONDS, HINT_PAUSE);
}

void DryingPhase::HangingClothesStartDrag(Cloth& cloth) {
    StopHint();
    // Lifts the garment out of the basket's content and above everything shown so far; a missed
    // drop returns it there.
    sprite_->addChild(cloth.image);
    UpdatePulses();
}

void DryingPhase::HangingClothesStopDrag(Cloth& cloth) {
    if (const auto peg = pegs_.Take(cloth.image->bounds())) {
        Hang(cloth, hangers_[*peg]);
    } else {
        if (hangedClothesCounter_ == 0) ShowHangingHint();
        cloth.GoBack();
        basket_->content->addChild(cloth.image);
        house_.sounds.incorrectDrop.Play();
    }
    UpdatePulses();
}

void DryingPhase::Hang(Cloth& cloth, const ImagePtr& peg) {
    if (++hangedClothesCounter_ == 1) ReportDryingPhase("hanged_first");
    house_.sounds.correctDrop.Play();
    cloth.isHung = true;
    cloth.StopTracking();
    const Rect grip = peg->bounds();
    // Puts the garment's top a third of the way down the peg. For a peg at y 100 with height 60
    // and a garment 200 high, the centre is 100 + 20 + 100 = 220, so the top is at 120.
    const Point place = {grip.centre().x, grip.y + grip.height / 3 + cloth.image->height() / 2};
    cloth.image->setPlace(place.x, place.y);
    house_.GiveCoins(0, 2, place);
    // Added again to lie over the garment, so that the peg seems to grip it.
    sprite_->addChild(peg);
    AddTimerToCloth(cloth);
    if (!AreAllHung()) return;
    ReportDryingPhase("hanged_all");
    // Garments with a tick dried before the last one was hung. The others, including the one just
    // hung, have no tick yet and are enabled by clotheFinished.
    for (Cloth& early : clothes_)
        if (early.check) EnableClothesGather(early);
}

// Drying

void DryingPhase::AddTimerToCloth(Cloth& cloth) {
    const Rect wet = cloth.image->bounds();
    const double width = PUFF_WIDTH * wet.width;
    const ImagePtr puff =
        Utils::CreateImage(garden_.sheet().texture("vapor"), wet.centre().x - width / 2, wet.y, width);
    // Steam may drift over other garments and must not catch touches meant for them.
    puff->touchable = false;
    puff->setAlpha(PUFF_ALPHA);
    sprite_->addChild(puff);
    house_.clock.tween(life(), *puff, PUFF_SECONDS)
        .y(wet.y - wet.height / 2)
        .alpha(0)
        .repeat(PUFFS)
        .then([this, puff, dry = &cloth] {
            puff->dispose();
            clotheFinished(*dry);
        });
}

void DryingPhase::clotheFinished(Cloth& cloth) {
    const Rect dry = cloth.image->bounds();
    // Set even while others are still to be hung, because Hang looks for the tick to find the
    // garments that dried early.
    cloth.check = garden_.Make("check");
    cloth.check->setScale(CHECK_SIZE * cloth.check->scale());
    CentreOn(*cloth.check, {dry.centre().x, dry.y + cloth.check->ownBounds().height / 2 * DesignScale()});
    sprite_->addChild(cloth.check);
    if (!AreAllHung()) return;
    EnableClothesGather(cloth);
    if (clotheForCollectingHint_) return;
    // Remembers where the first garment to dry after the last hanging is, as the start for the
    // hand.
    clotheForCollectingHint_ = dry;
    ShowClothesCollectingHint();
}

// Collecting

void DryingPhase::EnableClothesGather(Cloth& cloth) {
    // Hang ended the first tracking, so the same garment now gets the handlers for collecting.
    cloth.Track([this, dry = &cloth] { ClothesCollectStartDrag(*dry); },
                [this, dry = &cloth] { CollectClothesStopDrag(*dry); });
}

void DryingPhase::ShowClothesCollectingHint() const {
    // An early garment can be dragged and missed before this place is known; no hand is shown
    // then.
    if (!clotheForCollectingHint_ || IsOneHeld()) return;
    const Rect& dry = *clotheForCollectingHint_;
    house_.ShowMoveHint(house_.Below({dry.centre().x, dry.y + dry.height / 5 + hangers_[0]->height() / 3}),
                        house_.Below(basket_->place.centre()), HINT_SECONDS, HINT_PAUSE);
}

void DryingPhase::ClothesCollectStartDrag(Cloth& cloth) {
    StopHint();
    cloth.check->setVisible(false);
    sprite_->addChild(cloth.image);
}

void DryingPhase::CollectClothesStopDrag(Cloth& cloth) {
    if (!cloth.image->bounds().overlaps(basket_->place)) {
        if (numOfCollectedClothes_ == 0) ShowClothesCollectingHint();
        house_.sounds.incorrectDrop.Play();
        cloth.GoBack();
        // The pick-up brought the garment to the front. Once it is back, the pegs it touches go
        // over it again, and the tick goes on top last.
        for (const ImagePtr& peg : hangers_)
            if (peg->bounds().overlaps(cloth.image->bounds())) sprite_->addChild(peg);
        cloth.check->setVisible(true);
        return sprite_->addChild(cloth.check);
    }
    house_.sounds.correctDrop.Play();
    cloth.check->dispose();
    // Keeps the garment from being grabbed during its flight.
    cloth.StopTracking();
    // Drawn in its own statement because C++ leaves the order of evaluating arguments open; this
    // way the first random number is always the sideways one.
    const double across = Between(-0.2, 0.2);
    const Point target = basket_->Inside(across, Between(-0.1, 0.3));
    house_.GiveCoins(0, 2, target);
    house_.clock.tween(life(), *cloth.image, FLIGHT_SECONDS)
        .x(target.x)
        .y(target.y)
        .then([this, image = cloth.image] { Landed(image); });
}

void DryingPhase::Landed(const ImagePtr& image) {
    basket_->content->addChild(image);
    // Counted on landing, not on release, so the phase cannot end while a garment is still flying.
    if (++numOfCollectedClothes_ == 1) ReportDryingPhase("collected_first");
    if (numOfCollectedClothes_ < clothes_.size()) return;
    ReportDryingPhase("collected_all");
    house_.clock.call(life(), DRIED_SECONDS, onCollected_);
}

}  // namespace game::laundry
