/*
 * Plays the angler's movements and sounds. Idle is the resting state, while Throw and Greet
 * interrupt it. Greet also schedules the return to Idle through calming_, which the other two end
 * first.
 */
#include "activities/fishing/Deer.h"

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/fishing/PlaceBy.h"
#include "framework/base/utils/Random.h"

namespace game::fishing {

namespace {

constexpr int FIGURE = 0;
constexpr double LEFT = 59;  // stage pixels
constexpr double REACTION_SPEED = 0.8, CALM_AFTER_SECONDS = 2;

}  // namespace

Deer::Deer(const Kit& kit, Clock& clock, Container& layer)
    : kit_(kit), clock_(clock), figure_(kit.MakeFigure(FIGURE)) {
    figure_->name = "deer";
    PlaceBy(*figure_, {0, 1}, {LEFT, StageHeight() / 2});
    bounds_ = figure_->bounds();
    layer.addChild(figure_);
    Idle();
}

void Deer::Idle() {
    calming_.end();
    figure_->PlayAnimation("Idle");
}

void Deer::Throw() {
    // A calming call left from the last catch would otherwise break off the throw.
    calming_.end();
    figure_->PlayAnimation("Throw", 1);
    OneOf(kit_.throws).Play();
}

void Deer::Greet(int kind, int points) {
    // The special kinds are tested before the points, so their reaction does not depend on their
    // worth. Other catches without positive points get no reaction.
    if (STAR_FISH.has(kind))
        React("love", OneOf(kit_.excited));
    else if (kind == JELLYFISH)
        React("electric", kit_.electricity);
    else if (TREASURES.has(kind))
        React("Happy", OneOf(kit_.excited));
    else if (points > 0)
        React("Happy", Utils::RandomRange(1, 5) >= 4 ? kit_.happy : NeededSound());
    clock_.call(calming_.anew(), CALM_AFTER_SECONDS, [this] { Idle(); });
}

void Deer::React(const char* movement, const NeededSound& voice) {
    figure_->PlayAnimation(movement, 1, REACTION_SPEED);
    voice.Play();
}

}  // namespace game::fishing
