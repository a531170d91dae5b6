/*
 * Plays the casts and catches of one level. Cast locks fishIsEnabled_ and sends out the line; the
 * line reports back through LineIsHome, which sends a catch to the bucket or the stars, counts it
 * and unlocks the next cast. The settings decide whether points or goals win the level, and the
 * matching panel is the only one built. Tweens and delayed calls hang on life_, since they use
 * this object.
 */
#include "activities/fishing/LevelPlay.h"

#include <numbers>

#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/fishing/NewFisherInfo.h"
#include "activities/fishing/PlaceBy.h"
#include "framework/base/utils/Random.h"
#include "framework/features/coins/CoinsCounter.h"

namespace game::fishing {

namespace {

constexpr double STARS_Y = 38;                        // design units
constexpr double SCORE_BELOW = 40, GOALS_BELOW = 30;  // from the stars to the one's middle, the other's top
constexpr int BLINKS = 3;
constexpr double POINTS_RISE = 3;  // of their height

constexpr double FULL_TURN = 2 * std::numbers::pi;
constexpr double NEXT_CAST_SECONDS = 0.5, BUCKET_SECONDS = 1.2, STAR_FLIGHT_SECONDS = 1;
constexpr Point BUCKET = {0.3, 0.55};  // its opening, in shares of the deer's bounds
constexpr double SIZE_IN_BUCKET = 0.4;
constexpr int FEWEST_COINS = 3, MOST_COINS = 5;

}  // namespace

// The header's order of members carries this list: setup_ must come before deer_, which needs its
// layer, and deer_ before line_, which needs its figure.
LevelPlay::LevelPlay(const Kit& kit, Clock& clock, FishesPool& pool, Setup setup)
    : kit_(kit),
      clock_(clock),
      pool_(pool),
      setup_(std::move(setup)),
      deer_(kit, clock, *setup_.layer),
      line_(deer_.figure(), pool, clock, [this](const FishPtr& fish, Point hook) { LineIsHome(fish, hook); }),
      stars_(std::make_shared<StarsInfo>(kit, 0, "star_3")) {
    const LevelSettings& settings = FisherSettings::GetSettingeByLevel(setup_.level);
    stars_->setPlace(setup_.starsX, STARS_Y * DesignScale());
    setup_.layer->addChild(stars_);
    BuildTypeOfGame(settings);
    pool.BuidFishes(settings, setup_.layer);
}

// Goals take precedence: a level is won by points only if its settings list no goals. Count relies
// on one of the two panels being there, and uses score_ unchecked when goals_ is null.
void LevelPlay::BuildTypeOfGame(const LevelSettings& settings) {
    const Rect stars = stars_->bounds();
    DisplayPtr panel;
    if (settings.goals().empty()) {
        panel = score_ = std::make_shared<ScorePanel>(kit_, settings.points);
        CentreOn(*panel, {stars.centre().x, stars.bottom() + SCORE_BELOW * DesignScale()});
    } else {
        panel = goals_ = std::make_shared<CloudSprite>(kit_, settings.goals());
        PlaceBy(*panel, TOP_MIDDLE, {stars.centre().x, stars.bottom() + GOALS_BELOW * DesignScale()});
    }
    setup_.layer->addChild(panel);
    Blink(clock_, life_, *panel, BLINKS);
}

// The exchange tests and locks in one step, so a second touch before the unlocking falls through
// without effect.
void LevelPlay::Cast(Point target) {
    if (!std::exchange(fishIsEnabled_, false)) return;
    line_.Cast(target);
    deer_.Throw();
}

// Coins are 0 until the level is passed, and stars are those that have landed. Only the part of
// the panel in use, points or goals, is filled in.
LevelResult LevelPlay::result() const {
    LevelResult result{
        .level = setup_.level, .stars = stars_->full(), .coins = totalCoinsPerLevel_, .seconds = 0};
    if (score_) result.points = score_->currentPoint();
    if (goals_) result.goals = goals_->GetRequiredFishes();
    return result;
}

// A catch

void LevelPlay::LineIsHome(const FishPtr& fish, Point hook) {
    // An empty hook unlocks at once; the pause before the next cast is only for a catch.
    if (!fish) {
        fishIsEnabled_ = true;
        return deer_.Idle();
    }
    const bool isStar = fish->type == FishType::STAR;
    deer_.Greet(fish->kind, fish->Score.Points);
    isStar ? FlyToStars(fish) : FlyToBucket(fish);
    // A star is not counted and so cannot pass the level. A passing catch returns before the
    // unlocking, which leaves casting locked for good, and its coins are drawn before onPassed so
    // that result() already holds them.
    if (!isStar && Count(*fish, hook)) {
        addCoins();
        return setup_.onPassed();
    }
    clock_.call(life_, NEXT_CAST_SECONDS, [this] { fishIsEnabled_ = true; });
}

// A fish that pays coins never passes the level, and pays nothing without a counter or with no
// points above zero. With goals the kind of the fish counts and its points are ignored.
bool LevelPlay::Count(const Fish& fish, Point hook) {
    const int points = fish.Score.Points;
    if (fish.Score.Type == ScoreType::COINS) {
        if (setup_.counter && points > 0) setup_.counter->flyCoins(points, hook);
        return false;
    }
    if (goals_) {
        Blink(clock_, life_, *goals_, BLINKS);
        return goals_->updateValue(fish.kind);
    }
    ShowPoints(points, hook);
    score_->Add(points);
    Blink(clock_, life_, score_->digits(), BLINKS);
    return score_->IsReached();
}

// 10 looks for "plus_10", -5 for "minus_5" and 0 for "plus_0". If the sheet lacks the picture,
// nothing rises, but Count still adds the points.
void LevelPlay::ShowPoints(int points, Point hook) {
    const std::string picture = (points < 0 ? "minus_" : "plus_") + std::to_string(std::abs(points));
    if (!kit_.sheet.has(picture)) return;
    const ImagePtr number = kit_.MakeImage(picture);
    number->setPlace(hook.x, hook.y);
    flyer_.Show(clock_, life_, *setup_.layer, number, POINTS_RISE);
}

// Tweens on separate properties together make an arc: for a deer at y 100 and 200 high, the fish
// rises to 100 in 0.6 seconds and sinks to 210 in the next 0.6, while x and size change
// throughout. Scaling from the present values keeps a mirrored fish mirrored. The flight outlasts
// the pause before the next cast, so the fish is held by the callback and goes back to the pool
// only at the end.
void LevelPlay::FlyToBucket(const FishPtr& fish) {
    Container& holder = *fish->dbs;
    const Rect& deer = deer_.bounds();
    clock_.tween(life_, holder, BUCKET_SECONDS, easeInOut).rotation(holder.rotation() + FULL_TURN);
    clock_.tween(life_, holder, BUCKET_SECONDS / 2, easeOut).y(deer.y);
    clock_.tween(life_, holder, BUCKET_SECONDS / 2)
        .delay(BUCKET_SECONDS / 2)
        .y(deer.y + BUCKET.y * deer.height);
    clock_.tween(life_, holder, BUCKET_SECONDS)
        .x(deer.x + BUCKET.x * deer.width)
        .scaleX(SIZE_IN_BUCKET * holder.scaleX())
        .scaleY(SIZE_IN_BUCKET * holder.scaleY())
        .then([this, fish] { pool_.ResetFish(fish); });
}

void LevelPlay::FlyToStars(const FishPtr& star) {
    // Counted at the catch, while stars_ grows only on landing a second later. The count starts at
    // 0 for each play, and SaveRank ignores a number that does not beat the stored one, so a
    // poorer replay costs no stars.
    starsCaught_ = std::min(starsCaught_ + 1, StarsInfo::STARS);
    NewFisherInfo::SaveRank(setup_.level, starsCaught_);  // the child may leave before it has landed
    Container& holder = *star->dbs;
    const Point middle = stars_->bounds().centre();
    clock_.tween(life_, holder, STAR_FLIGHT_SECONDS)
        .rotation(holder.rotation() + FULL_TURN)
        .x(middle.x)
        .y(middle.y)
        .then([this, star] {
            // Unlike a fish in the bucket, a star is disposed of here and not reset in the pool.
            star->dbs->dispose();
            stars_->AddStar(clock_);
            if (stars_->full() == StarsInfo::STARS) setup_.onAllStars();
        });
}

// The sum is set, not added to, as a level is passed only once. It is kept for result() even
// without a counter; only the flight of the coins needs one.
void LevelPlay::addCoins() {
    totalCoinsPerLevel_ = static_cast<int>(Utils::RandomRange(FEWEST_COINS, MOST_COINS));
    if (setup_.counter) setup_.counter->flyCoins(totalCoinsPerLevel_, deer_.bounds().centre());
}

}  // namespace game::fishing
