/*
 * Runs a shooting game in which things fall towards a plane that the finger moves sideways. Run
 * builds the sea and the plane, FlyIn brings the plane down in two curved legs, and only then does
 * StartWar switch on the drag, the shots and the shower. From there the base class asks for things
 * and reports their moves, while the shots report their own, so hits are looked for from both
 * sides. A run ends through AllDone, which wins, or BoomAirplane, which loses; both go through
 * CeaseFire first. What belongs to one run is kept in now_, which Stopped empties.
 */
#include "activities/airplane/AirplaneWarAnimation.h"

#include <cstring>

#include "activities/airplane/ScrollingSea.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/SheetsAndSounds.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game::airplane {

namespace {

constexpr char DROPPED_ITEM_PREFIX[] = "drop_item", BOOM_AIRPLANE_PREFIX[] = "airplane_explotion_";
// Kind n is entry n - 1, so kinds 2, 3 and 6 are aliens. The length also sets how many kinds are
// drawn by lot and required of the sheet, so a new entry needs its picture.
constexpr bool IS_ALIEN[] = {false, true, true, false, false, true, false};  // the kinds from 1 on
constexpr int MINIMUM_ITEMS_TO_DROP = 20;
constexpr double ITEM_SCALE = 0.8;  // of its size in the sheet

// Design units.
constexpr double AIRPLANE_SCALE = 1.25;
// 191.25 by 215 design units.
constexpr double PLANE_WIDTH = 153 * AIRPLANE_SCALE, PLANE_HEIGHT = 172 * AIRPLANE_SCALE;
constexpr double SHOT_WIDTH = 42, SHOT_HEIGHT = 75;

constexpr double PLANE_BOTTOM = 0.98;              // of the stage's height
constexpr double OVERHANG = 0.5;                   // of the plane's width, on either side
constexpr double AIRPLANE_START_MOTION_DELAY = 1;  // seconds for each leg of the way in
constexpr double SHOT_FULL_PATH_DELAY_IN_MSEC = 2500, SHOT_SPACING = 1.2;
constexpr double PLANE_LOOP_SECONDS = 1, BOOM_SECONDS = 4.0 / 3;

// The constants make 225000, so at a scale of 1 on a stage 900 wide this is 250 ms. It sets the
// pace of the shots and is also passed to the shower.
double ShootDelay() {  // ms
    return SHOT_FULL_PATH_DELAY_IN_MSEC * SHOT_SPACING * SHOT_HEIGHT * DesignScale() / StageWidth();
}

// Reads the kind back from the name: "drop_item3" gives 3, and entry 2 says alien. A name without
// a number after the prefix makes stoi throw.
bool IsAlien(const DisplayObject& item) {
    return IS_ALIEN[std::stoi(item.name.substr(std::strlen(DROPPED_ITEM_PREFIX))) - 1];
}

// Compares bounding boxes, so empty corners of a picture touch as well.
bool Touches(const DisplayObject& a, const DisplayObject& b) { return a.bounds().overlaps(b.bounds()); }

}  // namespace

AirplaneWarAnimation::AirplaneWarAnimation(const Xml& xml)
    : ShowerGame(xml, xml.child("firework_animation")),
      sheet_(needs().Sheet(xml.attribute("folder") + "/airplane")),
      shootSounds_(needs().Sounds(Required(xml, "shoot_sounds"))),
      aliensSounds_(needs().Sounds(Required(xml, "aliens_sounds"))),
      engineSound_(needs().Sound(Required(xml, "airplane_sound"))),
      shootTimer_(juggler(), ShootDelay()),
      drag_(OVERHANG, {.onHeld = [this] { Grasp(); }, .onLetGo = [this] { shootTimer_.stop(); }}) {}

void AirplaneWarAnimation::Run() {
    sheet_.Require({DROPPED_ITEM_PREFIX}, std::size(IS_ALIEN));
    sheet_.Require({"shot", "boom2_", "stone3_", BOOM_AIRPLANE_PREFIX});
    // Added before the plane, so that the plane is drawn over it.
    layer().addChild(ScrollingSea(juggler(), run(), sheet_));
    now_.plane = Sized(TimedClip(sheet_, "airplane_m_", PLANE_LOOP_SECONDS), PLANE_WIDTH, PLANE_HEIGHT);
    layer().addChild(now_.plane);
    juggler().add(run(), *now_.plane);
    FlyIn();
}

void AirplaneWarAnimation::Stopped() {
    ShowerGame::Stopped();
    hint_.Remove();
    drag_.StopTracking();
    now_ = {};
}

// The way in: an S from the top, first to the right.

void AirplaneWarAnimation::FlyIn() {
    const double height = now_.plane->height();
    // Both are places for the plane's top edge. With a stage 1280 high and a plane of 215, the
    // first leg ends at 425 and the second at about 1039.
    const double middle = StageHeight() / 2 - height, home = PLANE_BOTTOM * StageHeight() - height;
    now_.plane->setPlace((StageWidth() - now_.plane->width()) / 2, -height);
    // The engine is heard until StartWar ends this scope.
    juggler().loop(flyingIn_, engineSound_);
    FlyLeg(middle, {0.75 * StageWidth(), middle / 2}, [this, middle, home] {
        FlyLeg(home, {0.25 * StageWidth(), (middle + home) / 2}, [this] { StartWar(); });
    });
}

void AirplaneWarAnimation::FlyLeg(double toY, Point control, std::function<void()> then) {
    // The target keeps the plane's present x, so a leg bows out to the side and comes back to the
    // middle.
    now_.leg = std::make_unique<MotionPath>(juggler(), now_.plane, Point{now_.plane->x(), toY}, control,
                                            AIRPLANE_START_MOTION_DELAY, std::move(then));
    now_.leg->StartMotion();
}

void AirplaneWarAnimation::StartWar() {
    flyingIn_.end();
    drag_.StartTracking(*now_.plane);
    // Only listens. The timer is started by Grasp, so nothing is fired until the plane is held.
    shootTimer_.ticked.listen(run(), [this] { Shoot(); });
    StartShower(now_.plane, MINIMUM_ITEMS_TO_DROP, ShootDelay());
    hint_.Show(juggler(), layer(), *now_.plane);
}

// What comes down.

DisplayPtr AirplaneWarAnimation::MakeThing() {
    const std::size_t kind = 1 + Utils::RandomIndex(std::size(IS_ALIEN));
    const ImagePtr item = sheet_.MakeImage(DROPPED_ITEM_PREFIX + std::to_string(kind));
    item->setScale(ITEM_SCALE * DesignScale());
    return item;
}

ClipPtr AirplaneWarAnimation::MakeBurst(const DisplayObject& item) {
    return TimedClip(sheet_, IsAlien(item) ? "boom2_" : "stone3_", BOOM_SECONDS);
}

void AirplaneWarAnimation::ThingNears(const DisplayObject& item) {
    if (!IsAlien(item)) return ShowerGame::ThingNears(item);
    aliensSounds_.PlayRandomSound();
}

void AirplaneWarAnimation::ThingMoved(DisplayObject& item) {
    // The plane is looked at before the shots: a thing that touches both at once still loses the
    // run.
    if (Touches(item, *now_.plane)) return BoomAirplane();
    const auto shot =
        std::ranges::find_if(now_.shots, [&item](const auto& one) { return Touches(item, *one); });
    if (shot == now_.shots.end()) return;
    ShotCompleted(*shot);
    Destroy(item);
}

void AirplaneWarAnimation::AllDone() {
    CeaseFire();
    Win({});
}

// The plane and its stars.

void AirplaneWarAnimation::Grasp() {
    hint_.Held();
    shootTimer_.start(run());
    // The timer's first tick comes a delay later, so one shot goes off at once.
    Shoot();
}

void AirplaneWarAnimation::Shoot() {
    const Rect plane = now_.plane->bounds();
    const DisplayPtr shot = Sized(sheet_.MakeImage("shot"), SHOT_WIDTH, SHOT_HEIGHT);
    shot->setPlace(plane.centre().x - shot->width() / 2, plane.y - shot->height());
    layer().addChild(shot);
    now_.shots.push_back(shot);
    // The flight takes 2.5 seconds from wherever the plane stands and ends just above the stage. A
    // shot that hits nothing is cleared away by the last step.
    juggler()
        .tween(run(), *shot, SHOT_FULL_PATH_DELAY_IN_MSEC / 1000)
        .y(-shot->height())
        .each([this, shot] { ShotLocationUpdated(shot); })
        .then([this, shot] { ShotCompleted(shot); });
    shootSounds_.PlayRandomSound();
}

void AirplaneWarAnimation::ShotLocationUpdated(const DisplayPtr& shot) {
    // The hits are gathered in a list of their own first, so destroying one can't disturb the
    // search. One shot may take several things with it but is itself removed once.
    std::vector<DisplayPtr> hit = falling();
    std::erase_if(hit, [&shot](const DisplayPtr& item) { return !Touches(*item, *shot); });
    if (!hit.empty()) ShotCompleted(shot);
    for (const DisplayPtr& item : hit) Destroy(*item);
}

// Taken by value, because callers pass an element of now_.shots and the first line erases it from
// there. The tween goes before the picture, so it can't report a shot that is gone.
void AirplaneWarAnimation::ShotCompleted(DisplayPtr shot) {
    std::erase(now_.shots, shot);
    juggler().removeTweens(*shot);
    shot->dispose();
}

void AirplaneWarAnimation::CeaseFire() {
    hint_.Remove();
    drag_.StopTracking();
    now_.plane->buttonCursor = false;
    shootTimer_.stop();
    while (!now_.shots.empty()) ShotCompleted(now_.shots.back());
}

void AirplaneWarAnimation::BoomAirplane() {
    CeaseFire();
    DestroyAll();

    const ClipPtr cloud = TimedClip(sheet_, BOOM_AIRPLANE_PREFIX, BOOM_SECONDS);
    // The cloud takes its width and its centre from the plane, so both are read before the plane
    // is disposed of. Lose waits until the cloud has played.
    cloud->setScale(now_.plane->width() / cloud->width());
    CentreOn(*cloud, now_.plane->bounds().centre());
    layer().addChild(cloud);
    now_.plane->dispose();
    PlayOnce(juggler(), run(), *cloud, [this] { Lose(); });
}

}  // namespace game::airplane
