#include "activities/math_bonus/Performers.h"

#include <cmath>

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"

namespace game::math_bonus {

namespace {

constexpr double FIRST_LEG_SECONDS = 2, LEG_SECONDS = 3, LEAVING_SECONDS = 2;
constexpr double PRIZE_OFFSET = 0.4;  // of the runner's width
constexpr double RUN_SECONDS_ACROSS = 4;

bool FacesRight(const DisplayObject& figure) { return figure.scaleX() < 0; }

void TurnInPlace(DisplayObject& figure) {
    figure.setX(figure.x() + (FacesRight(figure) ? -figure.width() : figure.width()));
    figure.setScaleX(-figure.scaleX());
}

}  // namespace

Shooter::Shooter(Clock& clock, Scope& scope, ClipPtr clip)
    : clock_(clock), clip_(std::move(clip)), life_(&scope) {
    clip_->setX((StageWidth() - clip_->width()) / 2);
    if (clip_->frameCount() > 1) clock_.add(life_, *clip_);
    Patrol(FIRST_LEG_SECONDS);
}

void Shooter::Leave() {
    clock_.removeTweens(*clip_);
    if (FacesRight(*clip_)) TurnInPlace(*clip_);
    clock_.tween(life_, *clip_, LEAVING_SECONDS).x(-clip_->width()).then([this] { clip_->dispose(); });
}

void Shooter::Patrol(double seconds) {
    clock_.tween(life_, *clip_, seconds).x(FacesRight(*clip_) ? StageWidth() : 0).then([this] {
        TurnInPlace(*clip_);
        Patrol(LEG_SECONDS);
    });
}

ContainerPtr StartRunner(Clock& clock, Scope& scope, const ClipPtr& clip, const ImagePtr& prize, Point from) {
    const ContainerPtr runner = NamedContainer("runner");
    runner->touchable = false;
    prize->setX(PRIZE_OFFSET * clip->width());
    runner->addChild(clip);
    runner->addChild(prize);
    runner->setPlace(from.x, from.y);

    const bool toRight = from.x < StageWidth() / 2;
    if (toRight) {
        TurnInPlace(*runner);
        TurnInPlace(*prize);  // a digit must not be seen in a mirror
    }
    const double end = toRight ? StageWidth() + runner->width() : -runner->width();
    const double seconds = std::abs(runner->x() - end) / StageWidth() * RUN_SECONDS_ACROSS;
    clock.add(scope, *clip);
    clock.tween(scope, *runner, seconds, easeIn).x(end).then([runner] { runner->dispose(); });
    return runner;
}

}  // namespace game::math_bonus
