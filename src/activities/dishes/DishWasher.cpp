#include "activities/dishes/DishWasher.h"

#include <algorithm>

#include "activities/common/Placing.h"
#include "activities/dishes/Layouts.h"
#include "engine/display/Filter.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Random.h"

namespace game::dishes {

namespace {

constexpr std::string_view DISH_POSITION = "obj_";
constexpr double LEAST_GRIP = 110;           // design units
constexpr double START_BUTTON_RIGHT = 0.87;  // of the body's width
constexpr double DOOR_FRAMES_PER_SECOND = 6;
constexpr unsigned SILHOUETTE_TINT = 0x808080, GLOW_COLOUR = 0xffff00;
constexpr double GLOW_STRENGTH = 10, GLOW_BLUR = 4;  // design units: seen also between the plates

std::string TextureFor(const std::string& position) {
    return "machine_dirty_" + position.substr(DISH_POSITION.size());
}

}  // namespace

// The racks keep their places in the machine, so the layout is not stretched with the stage.
DishWasher::DishWasher(Play play)
    : play_(std::move(play)), washerPositioner_(MachineLayout(), DesignScale(), DesignScale()) {
    play_.scene.addChild(OverStage(play_.kit.washerBackground.MakeImage()));
    play_.kit.washerWall.Show(play_.clock, life_, play_.scene);
    ShowInRoom(play_.kit.washerFloor, play_.clock, life_, play_.scene);
    AddMachine();
    FillRacks();
    Utils::RandomizeArray(positions_);
    PickWasherDish();
}

void DishWasher::AddMachine() {
    const Xml& box = washerPositioner_.xml();
    const Point corner = {box.number("x"), box.number("y")};
    washerBg_ = InRoom(play_.kit.washerAtlas.MakeImage("body"), corner);
    washerDoorMC_ = play_.kit.washerAtlas.MakeClip("open_", DOOR_FRAMES_PER_SECOND);
    washerDoorMC_->setLoop(false);
    const Rect body = washerBg_->bounds();
    washerPositioner_.UpdateAssetsPosition(body.x, body.y);
    startButton_ = Scaled(play_.kit.atlas.MakeImage("start_dishes"));
    startButton_->setPlace(body.x + START_BUTTON_RIGHT * body.width - startButton_->width(), body.y);

    play_.scene.addChild(washerBg_);
    play_.scene.addChild(InRoom(washerDoorMC_, corner));
    play_.scene.addChild(startButton_);
}

void DishWasher::FillRacks() {
    for (const std::string& position : washerPositioner_.OrderedPositionNames()) {
        if (!position.starts_with(DISH_POSITION)) continue;
        const ImagePtr silhouette = play_.kit.atlas.MakeImage(TextureFor(position));
        silhouette->setFilter(Filter::saturation(-1));
        silhouette->setTint(SILHOUETTE_TINT);
        washerPositioner_.AssignObjectToSprite(position, silhouette, play_.scene);
        positions_.push_back(position);
    }
    for (const char* rack : {"dishes_1", "dishes_2"})
        washerPositioner_.AssignObjectToSprite(rack, play_.kit.atlas.MakeImage(rack), play_.scene);
}

// A dish

void DishWasher::PickWasherDish() {
    if (now_.hand) now_.hand->dispose();
    now_ = {};
    if (positions_.empty()) return WahserLevelFinished();
    now_.position = positions_.back();
    positions_.pop_back();
    now_.silhouette = washerPositioner_.GetObjectAtPosition(now_.position);

    const ImagePtr dish = now_.dish = play_.kit.atlas.MakeImage(TextureFor(now_.position));
    Resize(*dish, now_.silhouette->width(), now_.silhouette->height());
    now_.grip = std::make_shared<Quad>(dish->width(), dish->height(), 0);
    now_.grip->setAlpha(0);
    now_.held = std::make_shared<Container>();
    now_.held->name = "brought_dish";
    now_.held->addChild(now_.grip);
    now_.held->addChild(dish);

    const ImagePtr hand = now_.handImage = Scaled(play_.kit.atlas.MakeImage("hand"));
    now_.hand = std::make_shared<Container>();
    now_.hand->addChild(hand);
    now_.hand->setPlace(-hand->width(), washerBg_->bounds().centre().y - hand->height() / 2);
    play_.scene.addChild(now_.hand);
    PutDishInHand();
    SlideHand(0).then([this] { StartDragingDish(); });
}

void DishWasher::PutDishInHand() {
    const Rect dish = now_.dish->bounds(), hand = now_.handImage->bounds();
    const double least = LEAST_GRIP * DesignScale();
    Resize(*now_.grip, std::max(dish.width, least), std::max(dish.height, least));
    CentreOn(*now_.grip, dish.centre());
    now_.hand->addChild(now_.held);
    now_.held->setPlace(hand.width - dish.width, (hand.height - dish.height) / 2);
}

Tween DishWasher::SlideHand(double x) {
    play_.clock.removeTweens(*now_.hand);
    return play_.clock.tween(life_, *now_.hand, Play::SLIDE_SECONDS).x(x);
}

void DishWasher::StartDragingDish() {
    now_.silhouette->filter()->setNext(Filter::glow(GLOW_COLOUR, GLOW_STRENGTH, GLOW_BLUR * DesignScale()));
    dishDragTracker_.StartTracking(now_.held);
}

void DishWasher::onStartDragWasher() {
    const Point finger = dishDragTracker_.TouchStartPoint();
    const Rect dish = now_.dish->bounds();
    // The grip has the touch, so it stays, but as no more than the dish.
    Resize(*now_.grip, dish.width, dish.height);
    now_.grip->setPlace(0, 0);
    play_.layer.addChild(now_.held);
    now_.held->setPlace(finger.x - dish.width, finger.y - dish.height);
    SlideHand(-now_.handImage->width());
}

void DishWasher::onStopDragWasher(const Touch* touch) {
    if (!play_.IsLetGo(touch)) {
        PutDishInHand();
        SlideHand(0);
        return;
    }
    dishDragTracker_.StopTracking();
    if (now_.held->bounds().overlaps(now_.silhouette->boundsIn(play_.layer))) return PlaceDish();
    play_.Drop(life_, now_.held, [this](bool isLifeLeft) { DishBroken(isLifeLeft); });
}

void DishWasher::PlaceDish() {
    const Rect place = now_.silhouette->boundsIn(play_.layer);
    washerPositioner_.AssignObjectToSprite(now_.position, now_.dish, play_.scene);
    now_.held->dispose();
    now_.silhouette->dispose();
    play_.kit.dishDrop.PlayRandomSound();
    ++play_.tally.successDishes;
    ++play_.tally.coins;
    play_.counter.flyCoins(life_, 1, {place.x, place.y}, [this] { PickWasherDish(); });
}

void DishWasher::DishBroken(bool isLifeLeft) {
    washerPositioner_.UnassignAsset(now_.position);  // or it would be stacked again with its neighbours
    now_.silhouette->dispose();
    isLifeLeft || positions_.empty() ? PickWasherDish() : play_.showResults(false);
}

// The end

void DishWasher::WahserLevelFinished() {
    play_.scene.addChild(washerDoorMC_);
    washerDoorMC_->touchable = false;
    washerDoorMC_->lastFrameShown.listen(life_, [this] { StartTheWasher(); });
    play_.clock.add(life_, *washerDoorMC_);
    washerDoorMC_->play();
}

void DishWasher::StartTheWasher() {
    play_.scene.addChild(startButton_);
    HintManager::ShowClickHint(play_.hint, startButton_->bounds().centre());
    tracker_.StartTracking(startButton_);
}

void DishWasher::StartClicked() {
    tracker_.StopTracking();
    play_.hint.Stop();
    play_.startBubbles();
}

}  // namespace game::dishes
