#include "activities/turtle_eggs/TurtleEggsActivity.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/falling/Air.h"
#include "framework/base/utils/Required.h"

namespace game::turtle_eggs {

namespace {

// Design units. A baby's frame is as large as an egg's.
constexpr double MOTHER_X = 92, MOTHER_WIDTH = 584, MOTHER_HEIGHT = 450;
constexpr double EGG_Y = 300, EGG_WIDTH = 153, EGG_HEIGHT = 275;

constexpr int TAPPED_FRAME = 1, BROKEN_FRAME = 2;  // of an egg, which is never played
constexpr double FPS = 16;
constexpr double SECONDS_ACROSS = 10;  // of a baby, for the whole stage
constexpr double FADE_SECONDS = 1, END_SECONDS = 1.5;

}  // namespace

TurtleEggsActivity::TurtleEggsActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      sheet_(needs().Sheet(xml)),
      scenery_(needs(), xml.child("scenery")),
      missedEggSound_(needs().Sound(Required(xml, "missed_egg_sound"))),
      walkingTurtleSound_(needs().Sound(Required(xml, "walking_turtle_sound"))),
      eggClickSound_(needs().Sound(Required(xml, "clicked_egg_sound"))) {}

void TurtleEggsActivity::Run() {
    now_ = {};
    sheet_.Require({"egg_"}, BROKEN_FRAME + 1);
    sheet_.Require({"running_"});
    layer().addChild(OverStage(sheet_.MakeImage("background")));
    scenery_.Show(juggler(), run(), layer());
    const ImagePtr mother = Sized(sheet_.MakeImage("mother"), MOTHER_WIDTH, MOTHER_HEIGHT);
    mother->setPlace(MOTHER_X * DesignScale(), 0);
    layer().addChild(mother);
    schedule_.Start(juggler(), run(), EGG_FALLS, [this](double seconds) { ShowEgg(seconds); });
}

void TurtleEggsActivity::ShowEgg(double seconds) {
    const ClipPtr egg = Sized(sheet_.MakeClip("egg_", FPS), EGG_WIDTH, EGG_HEIGHT);
    egg->setPlace(Between(0, StageWidth() - egg->width()), EGG_Y * DesignScale());
    Air(layer()).addChild(egg);
    juggler().tween(run(), *egg, seconds).y(StageHeight() - egg->height()).then([this, egg] {
        FallingTweenCompleted(egg);
    });
    OnTap(run(), egg, [this](const DisplayPtr& tapped) { EggClicked(static_cast<Clip&>(*tapped)); });
}

void TurtleEggsActivity::EggClicked(Clip& egg) {
    if (!egg.touchable) return;  // the finger was down before the egg broke
    egg.touchable = false;
    egg.setCurrentFrame(TAPPED_FRAME);
    eggClickSound_.Play();
}

void TurtleEggsActivity::FallingTweenCompleted(const ClipPtr& egg) {
    if (egg->currentFrame() == TAPPED_FRAME)
        Hatch(*egg);
    else
        Break(egg);
}

void TurtleEggsActivity::Break(const ClipPtr& egg) {
    egg->touchable = false;
    egg->setCurrentFrame(BROKEN_FRAME);
    missedEggSound_.Play();
    juggler().tween(run(), *egg, FADE_SECONDS).alpha(0).then([egg] { egg->dispose(); });
    EggIsDone();
}

void TurtleEggsActivity::Hatch(Clip& egg) {
    const ClipPtr turtle = Sized(sheet_.MakeClip("running_", FPS), EGG_WIDTH, EGG_HEIGHT);
    turtle->touchable = false;
    turtle->setPlace(egg.x(), egg.y());
    egg.dispose();
    Air(layer()).addChild(turtle);
    juggler().add(run(), *turtle);

    if (now_.runningTurtles++ == 0) juggler().loop(walking_, walkingTurtleSound_);

    const double beyond = StageWidth() + turtle->width();
    const double seconds = SECONDS_ACROSS * (StageWidth() - turtle->x()) / beyond;
    juggler().tween(run(), *turtle, seconds).x(beyond).then([this, turtle] {
        RunningTweenCompleted(*turtle);
    });
}

void TurtleEggsActivity::RunningTweenCompleted(Clip& turtle) {
    turtle.dispose();
    if (--now_.runningTurtles == 0) walking_.end();
    EggIsDone();
}

void TurtleEggsActivity::EggIsDone() {
    if (schedule_.Done()) juggler().call(run(), END_SECONDS, [this] { onAnimComplete(); });
}

}  // namespace game::turtle_eggs
