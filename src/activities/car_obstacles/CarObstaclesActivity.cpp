/*
 * Runs a drive up a scrolling street, in which the car changes lanes while the street moves
 * beneath it. Run builds the street, car and buttons, and after a short wait InitBgsTween starts
 * the scrolling. Each step of that tween checks the car against the finish and the obstacles.
 * Buttons and swipes both go through Steer to PutCarOn. Whatever belongs to the drive hangs on
 * driving_, which ActivityIsDone ends, so the result comes only once.
 */
#include "activities/car_obstacles/CarObstaclesActivity.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/base/services/FirebaseWrapper.h"
#include "framework/base/sound/SoundMngr.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game::car_obstacles {

namespace {

constexpr double BUTTON_WIDTH = 164, BUTTON_HEIGHT = 172;  // design units
// 1.2 × 172 gives 206.4 units, which keeps the car clear of the buttons below it.
constexpr double CAR_BOTTOM = 1.2 * BUTTON_HEIGHT;         // above the stage's
constexpr int CAR_KINDS = 3;
constexpr int LEFT = -1, RIGHT = 1;
constexpr double BG_TWEEN_DELAY_IN_DEC = 5;  // seconds a screen
constexpr double WAIT_SECONDS = 3, WIN_SECONDS = 4, LOSS_SECONDS = 3;

}  // namespace

// Without a scenery_path the scenery sheet stays empty. It has to be declared before
// finishScenery_, which is built from it.
CarObstaclesActivity::CarObstaclesActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND),
      sheet_(needs().Sheet(xml.attribute("folder") + "/cars_obstacles_activity")),
      failSounds_(needs().Sounds(Required(xml, "fail_sounds"))),
      scenerySheet_(xml.has("scenery_path") ? needs().Sheet(xml, "scenery_path") : NeededSheet()),
      finishScenery_(scenerySheet_, xml.child("finish_scenery")) {
    for (const Xml& scenery : xml.children("scenery")) sceneries_.emplace_back(scenerySheet_, scenery);
}

void CarObstaclesActivity::Run() {
    // The planner isn't part of now_, so what it learned from the last result through Adapt
    // carries over to this road.
    now_.street = std::make_shared<Street>(sheet_, planner_.NewRoad(),
                                           [this](Container& screen, int index) { Decorate(screen, index); });
    layer().addChild(now_.street);
    AddCar();  // under the buttons: its swipe area reaches down to them
    AddButton("go_rt", StageWidth() - BUTTON_WIDTH * DesignScale(), RIGHT);
    AddButton("go_lt", 0, LEFT);
    // The buttons and the swipe area work during this wait already, so the player can choose a
    // lane before the street moves.
    juggler().call(driving_, WAIT_SECONDS, [this] { InitBgsTween(); });
}

void CarObstaclesActivity::Stopped() { now_ = {}; }

void CarObstaclesActivity::Decorate(Container& screen, int index) {
    // The finish has its own scenery. Other screens go round the list: with three sceneries,
    // screen 4 takes number 1. An empty list leaves them plain and must not reach the modulo.
    if (index == FINISH_SCREEN) return finishScenery_.Show(juggler(), run(), screen);
    if (!sceneries_.empty()) sceneries_[index % sceneries_.size()].Show(juggler(), run(), screen);
}

// The car

void CarObstaclesActivity::AddButton(std::string_view name, double x, int direction) {
    const ImagePtr button = Sized(sheet_.MakeImage(name), BUTTON_WIDTH, BUTTON_HEIGHT);
    button->setPlace(x, StageHeight() - button->height());
    layer().addChild(button);
    OnTap(driving_, button, [this, direction] { Steer(direction); });
}

void CarObstaclesActivity::AddCar() {
    // The random index runs from 0 to 2, the picture names from 1 to 3.
    const DisplayPtr car = now_.car =
        sheet_.MakeImage("airplane_" + std::to_string(1 + Utils::RandomIndex(CAR_KINDS)));
    // Measured before the car is scaled. After setScale the width would already contain the design
    // scale, and it would count twice.
    now_.swipeArea = std::make_shared<Quad>(car->width() * DesignScale(), car->height() * DesignScale(), 0);
    car->name = "car";
    car->setScale(CAR_SCALE_RATIO * DesignScale());
    // Has to follow setScale, since the height used here is the scaled one.
    car->setY(StageHeight() - CAR_BOTTOM * DesignScale() - car->height());

    now_.swipeArea->name = "swipe_area";
    now_.swipeArea->setAlpha(0);
    now_.swipeArea->buttonCursor = true;
    now_.swipeArea->touched.listen(driving_, [this](TouchEvent& event) { CarTouched(event); });

    layer().addChild(car);
    layer().addChild(now_.swipeArea);
    // Comes last, as centring needs the final sizes of both and the car's final height on the
    // stage.
    PutCarOn(static_cast<int>(Utils::RandomIndex(NUM_LANES)));
}

void CarObstaclesActivity::PutCarOn(int lane) {
    now_.lane = lane;
    // Only x depends on the lane. The car keeps its height, and the swipe area is brought to the
    // same centre, so it stays on the car.
    const Point centre{LaneCentre(lane), now_.car->bounds().centre().y};
    CentreOn(*now_.car, centre);
    CentreOn(*now_.swipeArea, centre);
}

void CarObstaclesActivity::Steer(int direction) {
    gameInfo().soundMngr().PlayClickSound();
    // In an outer lane a step outwards changes nothing, though the click is still heard.
    PutCarOn(std::clamp(now_.lane + direction, 0, NUM_LANES - 1));
}

void CarObstaclesActivity::CarTouched(const TouchEvent& event) {
    now_.finger.begin(event, *now_.swipeArea);
    const Touch* touch = now_.finger.follow(event, *now_.swipeArea);
    // Only the lifting of the finger that is being followed counts. A cancelled touch doesn't
    // steer.
    if (!touch || touch->phase != Touch::ended || touch->cancelled) return;
    const double travel = touch->global.x - touch->start.x;
    // One swipe moves the car by one lane, however long it is. Shorter travel than the drag limit
    // is ignored, and so is movement up or down.
    if (std::abs(travel) >= ButtonClickTracker::MAX_DRAG_DIST()) Steer(travel > 0 ? RIGHT : LEFT);
}

// The drive

void CarObstaclesActivity::InitBgsTween() {
    // The first screen is in view at the start, so there is one less to scroll. Six screens would
    // make five steps of 5 seconds, 25 in all.
    constexpr double SCREENS = Street::NUM_BGs - 1;
    juggler()
        .tween(driving_, SCREENS * BG_TWEEN_DELAY_IN_DEC)
        .number(0, SCREENS, [this](double screens) { BgsTweenUpdated(screens); })
        .then([this] { ActivityIsDone(true); });
}

void CarObstaclesActivity::BgsTweenUpdated(double screens) {
    now_.street->ScrollTo(screens);
    const Rect car = now_.car->bounds();
    // The finish is checked first, so a car that reaches it and an obstacle in the same step wins.
    if (now_.street->IsFinishedBy(car)) return ActivityIsDone(true);
    if (now_.street->IsHitBy(car)) ActivityIsDone(false);
}

void CarObstaclesActivity::ActivityIsDone(bool isWin) {
    // Ends the tween, so neither its next step nor its closing call can report a second result.
    // The buttons and swipes stop with it.
    driving_.end();
    now_.swipeArea->buttonCursor = false;
    gameInfo().flurry().LogEvent("cars_obstacle_activity", {{"result", isWin ? "win" : "lose"}});
    now_.resultSound = isWin ? gameInfo().soundMngr().PlayFeedbackSound() : failSounds_.PlayRandomSound();
    planner_.Adapt(isWin);
    // Waits on run() because driving_ has just ended. A win stays on the screen for a second
    // longer than a loss.
    juggler().call(run(), isWin ? WIN_SECONDS : LOSS_SECONDS, [this] { onAnimComplete(); });
}

}  // namespace game::car_obstacles
