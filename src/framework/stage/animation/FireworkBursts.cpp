#include "framework/stage/animation/FireworkBursts.h"

#include <array>
#include <cmath>

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

namespace {

constexpr double SIDE = 400;                                 // design units
constexpr std::array TOPS = {0.234375, 0.078125, 0.390625};  // of the stage's height

void PutAnywhereAcross(Clip& burst) {
    Loop& loop = Loop::current();
    burst.setX(loop.random() * (loop.stage().stageWidth() - burst.width()));
}

}  // namespace

void StartFireworkBursts(Clock& clock, Scope& scope, const ContainerPtr& sky,
                         const std::vector<ClipPtr>& bursts, double delay) {
    const GlobalGameInfo& info = GlobalGameInfo::Instance();
    for (std::size_t i = 0; i < bursts.size(); ++i, delay += FIREWORK_DELAY) {
        const ClipPtr& burst = bursts[i];
        burst->touchable = false;
        burst->setWidth(SIDE * info.scale());
        burst->setHeight(SIDE * info.scale());
        burst->setY(std::floor(info.stage().stageHeight() * TOPS.at(i)));
        PutAnywhereAcross(*burst);
        burst->passed.listen(scope, [](Clip& faded) { PutAnywhereAcross(faded); });
        clock.call(scope, delay, [carrier = &clock, show = &scope, sky, burst] {
            sky->addChild(burst);
            carrier->add(*show, *burst);
        });
    }
}

}  // namespace game
