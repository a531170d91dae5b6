/*
 * Spawns a level's fish, keeps them swimming and hands them to the hook. BuidFishes clears the old
 * set and puts in the goals' fish and the shoals; PutFish gives each a side and a depth and starts
 * TweenFish, which restarts itself after every pass. Hook takes a fish out of this loop, and
 * ResetFish brings it back. The isInWater flag decides what can be hooked, and the scope swimming_
 * holds the tweens.
 */
#include "activities/fishing/FishesPool.h"

#include <numbers>

#include "activities/common/Chance.h"
#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/display/Display.h"

namespace game::fishing {

namespace {

using enum FishType;
using Utils::RandomRange;

constexpr std::array DEPTHS = {0.55, 0.60, 0.65, 0.70, 0.75, 0.80, 0.85, 0.90};
constexpr std::array TURNS = {0.2, 0.4, 0.6, 0.8, 1.0};  // of the way to the edge
constexpr double FASTEST = 8, SLOWEST = 18;              // seconds across the stage
constexpr double STAR_SECONDS = 5;

void PutAtEdge(const Fish& fish) { fish.dbs->setX(fish.swimsRight ? -fish.width : StageWidth()); }

/// Where the next pass ends. One in three turns early.
double TurningPoint(const Fish& fish) {
    const double x = fish.dbs->x(), stage = StageWidth();
    const bool turnsEarly = RandomRange(1, 3) == 1;
    const auto share = [] { return OneOf(TURNS); };
    // On a stage of 1000, a fish 100 wide at x = -100 with a share of 0.4 turns at -100 + 1100 *
    // 0.4 = 340, otherwise at 1100. To the right, an early turn needs a start in the left half.
    if (fish.swimsRight) return turnsEarly && x < stage / 2 ? x + (stage - x) * share() : stage + fish.width;
    // From x = 1000 with a share of 0.4 it turns at 300; otherwise it swims one to three widths
    // past the edge.
    return turnsEarly ? x * share() - fish.width : -fish.width * RandomRange(1, 3);
}

double DepthAfterCatch(const Fish& fish) {
    const double stage = StageHeight();
    if (!fish.isOnGround()) return RandomRange(0.55 * stage, stage - 2 * fish.height);
    // Which limit is higher up depends on the fish, so they are sorted. On a stage 800 high, a
    // height of 60 gives 723 and 740, but 120 gives 693 and 680.
    const auto [high, low] = std::minmax({0.94125 * stage - fish.height / 2, stage - fish.height});
    return RandomRange(high, low);
}

}  // namespace

void FishesPool::BuidFishes(const LevelSettings& level, const ContainerPtr& layer) {
    RemoveFishes();
    layer_ = layer;
    for (std::vector<double>& side : freeDepths_) side.assign(DEPTHS.begin(), DEPTHS.end());
    for (const Goal& goal : level.goals())
        PutShoal(goal.isG ? STANDARDGROUNDFISH : STANDARDFISH, {goal.count, {goal.fish}});
    PutShoal(STANDARDFISH, level.standardfishes);
    PutShoal(STANDARDGROUNDFISH, level.gsf);
    PutShoal(BADFISH, level.bf);
    PutShoal(BADGROUNDFISH, level.gbf);
    PutShoal(GARBAGE, level.g);
}

void FishesPool::PutShoal(FishType type, const Shoal& shoal) {
    for (int i = 0; i < shoal.count; ++i) PutFish(type, shoal.kinds);
}

void FishesPool::PutFish(FishType type, const Kinds& kinds) {
    const int kind = OneOf(kinds.all());
    const SkeletonSpritePtr figure = kit_.MakeFigure(kind);
    Utils::AlignPivots(*figure);
    figure->setPlace(0, 0);
    const ContainerPtr holder = NamedContainer(std::to_string(kind));
    holder->touchable = false;
    holder->addChild(figure);
    layer_->addChild(holder);

    // Flipped before use, so a new pool's first fish comes from the right.
    lastFromLeft_ = !lastFromLeft_;
    const auto fish = std::make_shared<Fish>(Fish{type, kind, kit_.fishesPoints.at(kind), holder,
                                                  holder->width(), holder->height(), lastFromLeft_});
    fishes_.push_back(fish);
    figure->PlayAnimation("animtion0");
    PutAtEdge(*fish);
    holder->setY(FirstDepth(*fish));
    TweenFish(fish);
}

double FishesPool::FirstDepth(const Fish& fish) {
    const double stage = StageHeight();
    if (fish.isOnGround()) return RandomRange(stage - fish.height, stage - fish.height / 2);
    if (fish.type == STAR) return RandomRange(0.625 * stage, 0.9 * stage);
    // A depth is used up when drawn, so fish from one side start at different heights. Each side
    // has eight per level; at() throws if more swimmers than that are put there.
    std::vector<double>& free = freeDepths_[fish.swimsRight];
    const double depth = free.at(Utils::RandomIndex(free.size()));
    std::erase(free, depth);
    return depth * stage;
}

void FishesPool::TweenFish(const FishPtr& fish) {
    Container& holder = *fish->dbs;
    // The pictures face left, so a fish swimming right is mirrored.
    holder.setScale(fish->swimsRight ? -1 : 1, 1);
    if (fish->type == STAR) return CrossOnce(fish);

    const double crossing = RandomRange(FASTEST, SLOWEST), x = TurningPoint(*fish);
    const double y = fish->isOnGround() ? holder.y()
                                        : RandomRange(0.5625 * StageHeight() - fish->height / 2,
                                                      StageHeight() - fish->height);
    // The time is scaled to the distance, so an early turn does not change the speed: at 10
    // seconds a crossing, 550 of 1100 pixels take 5.
    const double seconds = crossing * std::abs(x - holder.x()) / (StageWidth() + fish->width);
    clock_.tween(swimming_, holder, seconds).x(x).y(y).then([this, fish] {
        fish->swimsRight = !fish->swimsRight;
        TweenFish(fish);
    });
}

void FishesPool::CrossOnce(const FishPtr& star) {
    clock_.tween(swimming_, *star->dbs, STAR_SECONDS, easeInOut).rotation(2 * std::numbers::pi);
    clock_.tween(swimming_, *star->dbs, STAR_SECONDS)
        .x(star->swimsRight ? StageWidth() : -star->width)
        .then([star] {
            // The star stays in fishes_, so this flag is what keeps Hook from returning it.
            star->isInWater = false;
            star->dbs->dispose();
        });
}

FishPtr FishesPool::Hook(const Rect& hook) {
    for (const FishPtr& fish : fishes_) {
        if (!fish->isInWater || !fish->dbs->bounds().overlaps(hook)) continue;
        // Clearing the flag stops a second bite, and removing the tweens stops the next pass from
        // starting.
        fish->isInWater = false;
        clock_.removeTweens(*fish->dbs);
        return fish;
    }
    return nullptr;
}

void FishesPool::ResetFish(const FishPtr& fish) {
    clock_.removeTweens(*fish->dbs);
    fish->isInWater = true;
    // Undoes the turn that the fishing line gave it. The depth must be set before TweenFish,
    // because a floor fish keeps its present height.
    fish->dbs->setRotation(0);
    PutAtEdge(*fish);
    fish->dbs->setY(DepthAfterCatch(*fish));
    layer_->addChild(fish->dbs);
    TweenFish(fish);
}

void FishesPool::RemoveFishes() {
    // Ended first, so no tween moves a holder that has been disposed of.
    swimming_.end();
    for (const FishPtr& fish : std::exchange(fishes_, {})) fish->dbs->dispose();
    layer_ = nullptr;
}

}  // namespace game::fishing
