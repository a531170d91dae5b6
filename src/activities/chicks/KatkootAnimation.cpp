#include "activities/chicks/KatkootAnimation.h"

#include "activities/chicks/Dash.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/falling/Air.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/display/Display.h"

namespace game::chicks {

namespace {

constexpr FallingRules FALLS = {
    .count = 10, .sameTimeChance = 0.1, .sameTimeCap = 3, .gapBase = 1.5, .fallBase = 6};

// Design units.
constexpr double FALLING_WIDTH = 200, FALLING_HEIGHT = 215;
constexpr double FLYING_WIDTH = 150, FLYING_HEIGHT = 200;
constexpr double MUSICIAN_X = 384, MUSICIAN_Y = 1144;  // between the feet; stretched with the stage

constexpr double FALLING_FPS = 10, FLYING_FPS = 12;

}  // namespace

KatkootAnimation::KatkootAnimation(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      chicks_(needs().Sheet(xml.attribute("folder") + "/katkoot1")),
      musicians_(needs().Sheet(xml.attribute("folder") + "/katkoot2")),
      scenery_(needs(), xml.child("scenery")),
      katkootSounds_(needs().Sounds(Required(xml, "katkoot_sounds_group"))),
      sako_{"sos_m2_", 12, 400, 430, needs().Sounds(Required(xml, "sako_sounds_group"))},
      guitar_{"sos_m1_", 7, 304, 504, needs().Sounds(Required(xml, "guitar_sounds_group"))} {
    newBackgroundVolume = 0;
}

void KatkootAnimation::Resume() {
    if (isAnimationActive()) PlayTune();
    AnimationInterface::Resume();
}

void KatkootAnimation::LoadContent(std::function<void()> onLoadComplete) {
    isSakoKatkoot_ = Loop::current().random() < 0.5;
    onLoadComplete();
}

void KatkootAnimation::Run() {
    chicks_.Require({"sos1_", "sos2_"});
    layer().addChild(OverStage(chicks_.MakeImage("fd_1")));
    scenery_.Show(juggler(), run(), layer());
    ShowMusician();
    PlayTune();
    juggler().held.listen(run(), [this] { PlayTune(); });
    schedule_.Start(juggler(), run(), FALLS, [this](double seconds) { ShowKatkoot(seconds); });
}

void KatkootAnimation::ShowMusician() {
    const Musician& who = musician();
    const ClipPtr clip = Sized(musicians_.MakeClip(who.frames, who.fps), who.width, who.height);
    Utils::AlignPivots(*clip, "center", "bottom");
    clip->setPlace(MUSICIAN_X * gameInfo().scaleX(), MUSICIAN_Y * gameInfo().scaleY());
    layer().addChild(clip);
    juggler().add(run(), *clip);
}

void KatkootAnimation::PlayTune() {
    tune_.end();
    if (!jugglerPaused()) musician().tunes.PlayRandomLoop(tune_);
}

void KatkootAnimation::ShowKatkoot(double seconds) {
    const ClipPtr falling = Sized(chicks_.MakeClip("sos1_", FALLING_FPS), FALLING_WIDTH, FALLING_HEIGHT);
    Air(layer()).addChild(falling);
    juggler().add(run(), *falling);
    FlyAcross(juggler(), run(), falling,
              {.seconds = seconds,
               .rises = false,
               .onPopped = [this](const Rect& place) { KatkootClicked(place); },
               .onLeft = [this] { KatkootIsDone(); }});
}

void KatkootAnimation::KatkootClicked(const Rect& place) {
    const ClipPtr flying = Sized(chicks_.MakeClip("sos2_", FLYING_FPS), FLYING_WIDTH, FLYING_HEIGHT);
    const Dash dash = DashFrom(place.x, flying->width(), StageWidth());
    flying->touchable = false;
    flying->setPlace(place.x, place.y);
    Utils::AlignPivots(*flying, "center", "center");
    if (dash.toRight) flying->setScaleX(-flying->scaleX());  // it is drawn facing left

    Air(layer()).addChild(flying);
    juggler().add(run(), *flying);
    juggler().tween(run(), *flying, dash.seconds).x(dash.targetX).then([this, flying] {
        flying->dispose();
        KatkootIsDone();
    });
    katkootSounds_.PlayRandomSound();
}

void KatkootAnimation::KatkootIsDone() {
    if (schedule_.Done()) onAnimComplete();
}

}  // namespace game::chicks
