#include "activities/meteors/MeteorsAnimation.h"

#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/falling/Air.h"
#include "activities/meteors/Crossing.h"
#include "framework/base/utils/Required.h"

namespace game::meteors {

namespace {

constexpr FallingRules FALLS = {.count = MeteorsAnimation::MAX_METEORS_NUM,
                                .sameTimeChance = 0.33,
                                .sameTimeCap = 2,
                                .gapBase = 4,
                                .fallBase = 6};
constexpr double FLAMES_FPS = 15, BURST_FPS = 12;
constexpr double KINDLING_SECONDS = 0.25;

}  // namespace

MeteorsAnimation::MeteorsAnimation(const Xml& xml)
    : AnimationInterface(xml.attribute("id")),
      movieXml_(xml),
      scenery_(needs(), xml.child("scenery")),
      clickSound_(needs().Sound(Required(xml, "click_sound"))),
      fallingSound_(needs().Sound(Required(xml, "falling_sound"))) {
    needs().Other(movieXml_);
}

void MeteorsAnimation::Run() {
    for (const char* late : {"nizak_", "boom_"})
        movieXml_.CreateMovie(late, BURST_FPS);  // told before one falls
    if (const ImagePtr sky = movieXml_.CreateImage("background")) layer().addChild(OverStage(sky));
    scenery_.Show(juggler(), run(), layer());
    falls_.clear();
    schedule_.Start(juggler(), run(), FALLS, [this](double seconds, int slot) { ShowMeteor(seconds, slot); });
}

void MeteorsAnimation::ShowMeteor(double seconds, int slot) {
    const ClipPtr meteor = movieXml_.CreateMovie("nizak_", FLAMES_FPS);
    const auto [from, to] = RandomCrossing(StageWidth(), StageHeight(), meteor->height());
    meteor->name = "meteor";
    meteor->setPlace(from.x, from.y);
    Air(layer()).addChild(meteor);

    Scope& fall = falls_.emplace_back(&run());
    juggler().loop(fall, fallingSound_);
    juggler().add(fall, *meteor);
    meteor->setAlpha(0);  // one that begins at the left side is partly in view at once
    juggler().tween(fall, *meteor, KINDLING_SECONDS).alpha(1);
    juggler().tween(fall, *meteor, seconds).x(to.x).y(to.y).then([this, slot, meteor] {
        FallingTweenCompleted(slot, *meteor);
    });
    OnTap(fall, meteor, [this, slot](const DisplayPtr& tapped) { MeteorClicked(slot, *tapped); });
}

void MeteorsAnimation::MeteorClicked(int slot, DisplayObject& meteor) {
    const ClipPtr burst = movieXml_.CreateMovie("boom_", BURST_FPS);
    burst->name = "burst";
    burst->setPlace(meteor.x(), meteor.y());
    Air(layer()).addChild(burst);
    PlayOnce(juggler(), run(), *burst, [this] { MeteorIsDone(); });
    clickSound_.Play();
    EndFall(slot, meteor);
}

void MeteorsAnimation::FallingTweenCompleted(int slot, DisplayObject& meteor) {
    EndFall(slot, meteor);
    MeteorIsDone();
}

void MeteorsAnimation::EndFall(int slot, DisplayObject& meteor) {
    meteor.dispose();
    falls_[slot].end();
}

void MeteorsAnimation::MeteorIsDone() {
    if (schedule_.Done()) onAnimComplete();
}

}  // namespace game::meteors
