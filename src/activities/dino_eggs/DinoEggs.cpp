#include "activities/dino_eggs/DinoEggs.h"

#include "activities/common/Chance.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/endings/FulfilTask.h"
#include "activities/common/falling/Air.h"
#include "activities/dino_eggs/Flight.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game::dino_eggs {

namespace {

constexpr double EGG_SIZE = 256, BROKEN_EGG_SIZE = 400, DINO_SIZE = 256;  // design units, square
constexpr double HATCHING_FPS = 16, BREAKING_FPS = 12, DINO_FPS = 12;
constexpr int OPEN_FRAME = 4;  // of the hatching
constexpr int DINO_KINDS = 3;
constexpr double END_SECONDS = 0.5;

std::string Dino(int kind, bool toRight) {
    return "Dinosaurs" + std::to_string(kind) + (toRight ? "_right_" : "_left_");
}

}  // namespace

DinoEggs::DinoEggs(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND |
                                                  ANIMATION_LOWER_BACKGROUND_MUSIC | ANIMATION_HAS_AD_BANNER),
      sheet_(needs().Sheet(xml)),
      scenery_(needs(), xml.child("scenery")),
      back_(needs(), xml),
      dinoSounds_(needs().Sounds(Required(xml, "dino_sounds_group"))),
      missedEggSound_(needs().Sound(Required(xml, "missed_egg_sound"))) {}

void DinoEggs::Resume() {
    AnimationInterface::Resume();
    if (ending_.busy()) onAnimComplete();
}

void DinoEggs::Run() {
    sheet_.Require({"egg_animation_"}, OPEN_FRAME + 1);
    sheet_.Require({"egg_down", "egg_broken_"});
    for (int kind = 1; kind <= DINO_KINDS; ++kind) sheet_.Require({Dino(kind, false), Dino(kind, true)});
    ReportStartEvent();
    layer().addChild(OverStage(sheet_.MakeImage(IsStageWide() ? "background_landscape" : "background")));
    scenery_.Show(juggler(), run(), layer());
    back_.Show(run(), layer(), [this] { ReportExitEvent(), onAnimComplete(); });
    schedule_.Start(juggler(), run(), EGG_FALLS, [this](double seconds) { ShowEgg(seconds); });
}

void DinoEggs::Stopped() { ReportCompletionEvent(); }

void DinoEggs::ShowEgg(double seconds) {
    const ImagePtr egg = Sized(sheet_.MakeImage("egg_down"), EGG_SIZE, EGG_SIZE);
    egg->setPlace(Between(0, StageWidth() - egg->width()), -egg->height());
    Air(layer()).addChild(egg);
    const double ground = StageHeight() - bannerHeight();
    juggler().tween(run(), *egg, seconds).y(ground - egg->height()).then([this, egg] {
        FallingTweenCompleted(*egg);
    });
    OnTap(run(), egg, [this](const DisplayPtr& tapped) { EggClicked(*tapped); });
}

void DinoEggs::EggClicked(DisplayObject& egg) {
    juggler().removeTweens(egg);
    const ClipPtr hatching = Sized(sheet_.MakeClip("egg_animation_", HATCHING_FPS), EGG_SIZE, EGG_SIZE);
    hatching->onFrame(OPEN_FRAME, run(), [this](Clip& open) { ShowDino(open); });
    Replace(egg, hatching);
}

void DinoEggs::ShowDino(const Clip& hatching) {
    const Flight flight = FlightFrom(hatching.bounds(), DINO_SIZE * DesignScale(), StageWidth());
    const int kind = 1 + static_cast<int>(Utils::RandomIndex(DINO_KINDS));
    const ClipPtr dino = Sized(sheet_.MakeClip(Dino(kind, flight.toRight), DINO_FPS), DINO_SIZE, DINO_SIZE);
    dino->name = "dino";
    dino->touchable = false;
    CentreOn(*dino, hatching.bounds().centre());
    Container& air = Air(layer());
    air.addChildAt(dino, air.indexOf(hatching));
    dinoSounds_.PlayRandomSound();

    juggler().add(run(), *dino);
    juggler().tween(run(), *dino, flight.seconds).x(flight.target.x).y(flight.target.y).then([this, dino] {
        dino->dispose();
        EggIsDone();
    });
    if (schedule_.left() == 1) EggIsDone();  // the end doesn't wait for the last flight
}

void DinoEggs::FallingTweenCompleted(DisplayObject& egg) {
    Replace(egg, Sized(sheet_.MakeClip("egg_broken_", BREAKING_FPS), BROKEN_EGG_SIZE, BROKEN_EGG_SIZE));
    missedEggSound_.Play();
    EggIsDone();
}

void DinoEggs::Replace(DisplayObject& egg, const ClipPtr& clip) {
    CentreOn(*clip, egg.bounds().centre());
    Air(layer()).addChild(clip);
    PlayOnce(juggler(), run(), *clip);
    egg.dispose();
}

void DinoEggs::EggIsDone() {
    if (!schedule_.Done()) return;
    FulfilTask();
    juggler().call(ending_, END_SECONDS, [this] { onAnimComplete(); });
}

}  // namespace game::dino_eggs
