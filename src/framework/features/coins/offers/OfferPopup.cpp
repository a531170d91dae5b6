#include "framework/features/coins/offers/OfferPopup.h"

#include "framework/features/coins/CoinsCounter.h"
#include "framework/stage/display/Display.h"

namespace game {

namespace {

constexpr double TURN_SECONDS = 10;

}  // namespace

OfferPopup::OfferPopup(const Xml& xml, const Settings& settings) : Dialog(xml, settings) {}

void OfferPopup::Open(Scope& scope, Done onClose, const std::string& wayOut) {
    hold_ = std::make_shared<Container>();
    Loop::current().stage().addChild(hold_);
    hold_->removedFromStage.listen(showing_, [this] {
        onClose_.Drop();
        Close();
    });
    onClose_.Keep(scope, std::move(onClose));
    ShowDialog({.onClose = [this] { Closed(); },
                .onLoadComplete = [this] { Shown(); },
                .playAnimation = true,
                .wayOut = wayOut});
}

void OfferPopup::OnSpritesheetLoadComplete(std::function<void()> onComplete) {
    // Without pictures it would have no way out.
    if (!Atlas()) throw Error("The sheet of " + DialogPositioner().xml().name() + " can't be loaded");
    Fill();
    onComplete();
}

void OfferPopup::Closed() {
    showing_.end();
    std::exchange(hold_, nullptr)->dispose();
    DisplayObjectsDictionary().clear();
    Ended();
    onClose_.Tell();
}

DisplayPtr OfferPopup::ObjectAt(const std::string& position) const {
    return DialogPositioner().GetObjectAtPosition(position);
}

void OfferPopup::TurnForever(const std::string& position) {
    const DisplayPtr object = ObjectAt(position);
    if (!object) return;
    Utils::AlignPivots(*object);
    object->touchable = false;  // its corners would sweep over the buttons
    Loop::current().clock().tween(showing_, *object, TURN_SECONDS).rotation(Utils::deg2rad(360)).repeat(0);
}

void OfferPopup::PayCoins(const CoinsCounterPtr& counter, unsigned amount, Point from, Done onLanded) {
    if (counter) return counter->flyTooMuchCoins(showing_, amount, from, std::move(onLanded));
    CoinsCounterState::Instance()->Increase(amount);
    onLanded();
}

}  // namespace game
