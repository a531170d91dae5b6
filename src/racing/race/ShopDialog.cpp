/*
 * Shows the cars of a dialog, lets the player choose an open one or pay for a closed one, and
 * keeps the result in GameScore. ShowDialog ties a tap handler to the car positions; once the
 * dialog has loaded, AdjustDialogLayout adds plates and prices and lights up the selected car. A
 * tap goes to CarTapped, which asks IsOpen and then selects the car or tries Buy. Cars count from
 * 0 here, but from 1 in the position names.
 */
#include "racing/race/ShopDialog.h"

#include "framework/base/utils/Names.h"
#include "framework/features/info/GameInfo.h"
#include "racing/GameScore.h"

namespace game {

namespace {

constexpr unsigned PRICE_STEP = 100;
const std::string CAR = "car_";  // and its number, from 1 on

// The number in the name starts at 1, so car_03 gives 2; ObjectOf does the reverse.
unsigned CarAt(const std::string& position) { return unsignedFrom(position.substr(CAR.size())) - 1; }

void PutAt(Image& image, Point place) {
    image.setPivot(image.ownBounds().centre().x, image.ownBounds().centre().y);
    image.setScale(GameInfo::gloablGameInfo().scale());
    image.setPlace(place.x, place.y);
    image.touchable = false;
}

}  // namespace

ShopDialog::ShopDialog(const Xml& xml, bool freeVersion, Stock stock)
    : dialog_(xml), freeVersion_(freeVersion), stock_(stock) {}

void ShopDialog::ShowDialog(std::function<void()> onClose) {
    Dialog::Handlers handlers;
    for (const std::string& position : dialog_.DialogPositioner().GetAssetPositionsWithPrefix(CAR))
        handlers[position] = [this, car = CarAt(position)] { CarTapped(car); };
    dialog_.Init(handlers, {}, {{"coins_count", GameScore::Instance().TotalNumOfCoins()}});
    // The layout needs the loaded objects, so it waits for onLoadComplete.
    dialog_.ShowDialog({.onClose = std::move(onClose), .onLoadComplete = [this] { AdjustDialogLayout(); }});
}

DisplayPtr ShopDialog::ObjectOf(unsigned car) const {
    return dialog_.DialogPositioner().GetObjectAtPosition(CAR + Utils::AddLeadingZero(car + 1, 2));
}

bool ShopDialog::IsOpen(unsigned car) const {
    const GameScore score = GameScore::Instance();
    return freeVersion_ ||
           GameScore::Holds(
               stock_ == Stock::toyCars ? score.UnlockedCarsIndexes() : score.UnlockedVeciclesIndexes(), car);
}

void ShopDialog::AdjustDialogLayout() {
    costLabelsDic_.clear();
    for (const std::string& position : dialog_.DialogPositioner().GetAssetPositionsWithPrefix(CAR)) {
        const unsigned car = CarAt(position);
        const DisplayPtr object = ObjectOf(car);
        if (!object) continue;
        if (const ImagePtr plate = dialog_.CreateImage("car_bg")) {
            PutAt(*plate, object->bounds().centre());
            object->parent()->addChildAt(plate, object->parent()->indexOf(*object));
        }
        if (!IsOpen(car)) AddPrice(car, object);
    }
    const unsigned selected = GameScore::Instance().SelectedCar();
    // The selected car may have no place in this dialog; then the first one is lit.
    Highlight(ObjectOf(selected) ? selected : 0);
}

void ShopDialog::AddPrice(unsigned car, const DisplayPtr& object) {
    object->setAlpha(0.5);
    // The price is part of the picture's name: car 3 asks for coin_300.
    const ImagePtr tag = dialog_.CreateImage("coin_" + std::to_string(car * PRICE_STEP));
    if (!tag) return;
    const Point centre = object->bounds().centre();
    PutAt(*tag, centre);
    tag->setY(centre.y + tag->height());
    object->parent()->addChildAt(tag, object->parent()->indexOf(*object) + 1);
    costLabelsDic_[car] = tag;
}

void ShopDialog::Highlight(unsigned car) {
    const DisplayPtr chosen = ObjectOf(car);
    const DisplayPtr light = dialog_.DialogPositioner().GetObjectAtPosition("selected_car_bg");
    if (!chosen || !light) return;
    // A car just bought is still dimmed by AddPrice.
    chosen->setAlpha(1);
    const Point from = light->bounds().centre(), to = chosen->bounds().centre();
    // Moves by the distance between the centres, whatever the light's pivot is: with centres at
    // 100 and 250, an x of 60 becomes 210.
    light->setPlace(light->x() + to.x - from.x, light->y() + to.y - from.y);
    light->touchable = false;
    light->parent()->addChildAt(light, chosen->parent()->indexOf(*chosen));
}

void ShopDialog::CarTapped(unsigned car) {
    GameInfo::gloablGameInfo().soundMngr().PlayClickSound();
    if (IsOpen(car)) {
        GameScore::Instance().SetSelectedCar(car);
        Highlight(car);
    } else if (Buy(car)) {
        dialog_.UpdateNumericField("coins_count", GameScore::Instance().TotalNumOfCoins());
        if (const auto tag = costLabelsDic_.find(car); tag != costLabelsDic_.end())
            tag->second->removeFromParent();
        Highlight(car);
    }
    // Closes after a choice, a purchase and a refused purchase alike.
    dialog_.CloseDialog();
}

bool ShopDialog::Buy(unsigned car) {
    const GameScore score = GameScore::Instance();
    const unsigned price = car * PRICE_STEP;
    // Checked before anything changes: car 3 costs 300, so 250 coins leave the score as it is.
    if (score.TotalNumOfCoins() < price) return false;
    stock_ == Stock::toyCars ? score.UnlockCar(car, price) : score.UnlockVecicle(car, price);
    score.SetSelectedCar(car);
    return true;
}

}  // namespace game
