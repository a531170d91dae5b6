#include "activities/dino_stones/DinoStoneActivity.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/SheetsAndSounds.h"
#include "activities/common/Taps.h"
#include "framework/stage/animation/FireworkAnimation.h"

namespace game::dino_stones {

namespace {

constexpr const char* STONES[] = {"stone1", "stone2", "stone3"};
constexpr char CRUMBLING_PREFIX[] = "stone1_", SAD_DINO_PREFIX[] = "densor_down_sad_";
constexpr int MINIMUM_ITEMS_TO_DROP = 12;
constexpr double DROP_DELAY = 450;   // ms
constexpr double STONE_SCALE = 0.6;  // of its size in the sheet
constexpr double DINO_SIZE = 250;    // design units, square
constexpr double GROUND = 1165.0 / 1280, DINO_ABOVE_GROUND = 0.96;
constexpr double DINO_TWEEN_DELAY = 3;  // seconds from edge to edge
constexpr double DINO_LOOP_SECONDS = 1, CRUMBLE_SECONDS = 2, DAZED_SECONDS = 1;

// A stone that only grazes him does no harm.
Rect MiddleHalf(const Rect& r) { return {r.x + r.width / 4, r.y + r.height / 4, r.width / 2, r.height / 2}; }

}  // namespace

DinoStoneActivity::DinoStoneActivity(const Xml& xml)
    : ShowerGame(xml, FireworkAnimation::Shared() ? Xml() : xml.child("firework_animation")),
      stoneSheet_(needs().Sheet(xml.attribute("folder") + "/stone_images")),
      dinoSheet_(needs().Sheet(xml.attribute("folder") + "/dino_images")),
      scenery_(needs(), xml.child("scenery")) {
    if (!fireworks_) throw Error("Firework animation is missing!!!");
}

void DinoStoneActivity::Run() {
    for (const char* stone : STONES) stoneSheet_.Require({stone});
    stoneSheet_.Require({CRUMBLING_PREFIX});
    dinoSheet_.Require({SAD_DINO_PREFIX});
    layer().addChild(OverStage(stoneSheet_.MakeImage("bg")));
    scenery_.Show(juggler(), run(), layer());

    dino_ = Sized(TimedClip(dinoSheet_, "densor_down_happy_", DINO_LOOP_SECONDS), DINO_SIZE, DINO_SIZE);
    dino_->setPlace((StageWidth() - dino_->width()) / 2,
                    GROUND * StageHeight() - DINO_ABOVE_GROUND * dino_->height());
    layer().addChild(dino_);
    juggler().add(run(), *dino_);

    StartShower(dino_, MINIMUM_ITEMS_TO_DROP, DROP_DELAY);
    WalkTo(StageWidth() - dino_->width(), DINO_TWEEN_DELAY / 2);
}

void DinoStoneActivity::Stopped() {
    ShowerGame::Stopped();
    dino_ = nullptr;
}

DisplayPtr DinoStoneActivity::MakeThing() {
    const ImagePtr stone = stoneSheet_.MakeImage(OneOf(STONES));
    stone->setScale(STONE_SCALE * DesignScale());
    OnTap(run(), stone, [this](const DisplayPtr& tapped) { Destroy(*tapped); });
    return stone;
}

ClipPtr DinoStoneActivity::MakeBurst(const DisplayObject&) {
    return TimedClip(stoneSheet_, CRUMBLING_PREFIX, CRUMBLE_SECONDS);
}

void DinoStoneActivity::ThingMoved(DisplayObject& stone) {
    if (dino_->bounds().overlaps(MiddleHalf(stone.bounds()))) PlaySadDino();
}

void DinoStoneActivity::WalkTo(double x, double seconds) {
    juggler().tween(run(), *dino_, seconds).x(x).then([this] { DinoTweenCompleted(); });
}

void DinoStoneActivity::DinoTweenCompleted() {
    const bool isLeft = dino_->x() < StageWidth() / 2;
    WalkTo(isLeft ? std::trunc(StageWidth() - dino_->width()) : 0, DINO_TWEEN_DELAY);
}

void DinoStoneActivity::PlaySadDino() {
    DestroyAll();

    const ClipPtr sad = TimedClip(dinoSheet_, SAD_DINO_PREFIX, DINO_LOOP_SECONDS);
    sad->setScale(dino_->scaleX(), dino_->scaleY());
    sad->setPlace(dino_->x(), dino_->y());
    layer().addChild(sad);
    juggler().add(run(), *sad);
    juggler().removeTweens(*dino_);
    dino_->dispose();

    juggler().call(run(), DAZED_SECONDS, [this] { Lose(); });
}

}  // namespace game::dino_stones
