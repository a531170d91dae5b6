#include "activities/common/falling/ShowerGame.h"

#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/falling/GameFireworks.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game {

namespace {

constexpr double MUSIC_VOLUME = 0.25;
constexpr int COUNTS = 6;           // from the fewest things on
constexpr double BURST_SIZE = 150;  // design units, square
constexpr double FIREWORKS_DELAY = 0.5;
constexpr double END_SECONDS = 1, FIREWORKS_SECONDS = 2.5, FAIL_SECONDS = 2;
constexpr double BETWEEN_BURSTS = 0.08;  // heard at once they would add up to a bang

}  // namespace

ShowerGame::ShowerGame(const Xml& xml, const Xml& ownFireworks)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      fireworks_(GameFireworks(needs(), ownFireworks)),
      successSound_(needs().Sound(Required(xml, "success_sound"))),
      bombSound_(needs().Sound(Required(xml, "bomb_sound"))),
      stoneSound_(needs().Sound(Required(xml, "stone_sound"))),
      failSounds_(needs().Sounds(Required(xml, "fail_sounds"))) {
    newBackgroundVolume = MUSIC_VOLUME;
}

void ShowerGame::StartShower(const DisplayPtr& hero, int fewest, double periodMs) {
    const auto make = [this] {
        const DisplayPtr thing = MakeThing();
        layer().addChild(thing);
        return thing;
    };
    const int count = fewest + static_cast<int>(Utils::RandomIndex(COUNTS));
    shower_.emplace(juggler(), count, ratio_.value() * periodMs, hero,
                    CurvedShower::Handlers{.make = make,
                                           .nearing = [this](DisplayObject& thing) { ThingNears(thing); },
                                           .moved = [this](DisplayObject& thing) { ThingMoved(thing); },
                                           .allDone = [this] { AllDone(); }});
}

void ShowerGame::Destroy(DisplayObject& thing) {
    Burst(thing);
    bombSound_.Play();
    shower_->Finish(thing);
}

void ShowerGame::DestroyAll() {
    bombSound_.Play();
    double delay = 0;
    for (const DisplayPtr& thing : falling()) {
        Burst(*thing);
        juggler().call(run(), delay += BETWEEN_BURSTS, [this] { bombSound_.Play(); });
    }
    shower_->Halt();
}

void ShowerGame::Win(NeededSound success) {
    ratio_.Won();
    fireworks_.Start(layerPtr(), success, FIREWORKS_DELAY);
    CompleteAfter(END_SECONDS + (fireworks_ ? FIREWORKS_SECONDS : 0));
}

void ShowerGame::Lose() {
    ratio_.Lost();
    failSound_ = failSounds_.PlayRandomSound();
    CompleteAfter(END_SECONDS + FAIL_SECONDS);
}

void ShowerGame::Stopped() {
    shower_.reset();
    failSound_ = {};
}

void ShowerGame::Burst(const DisplayObject& thing) {
    const ClipPtr burst = Sized(MakeBurst(thing), BURST_SIZE, BURST_SIZE);
    CentreOn(*burst, thing.bounds().centre());
    layer().addChild(burst);
    PlayOnce(juggler(), run(), *burst);
}

void ShowerGame::CompleteAfter(double seconds) {
    juggler().call(run(), seconds, [this] { onAnimComplete(); });
}

}  // namespace game
