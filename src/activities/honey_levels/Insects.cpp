/*
 * Flies a bee and a level's flies back and forth across the top of the stage and lets the flies be
 * killed. Each crossing is a tween that tells flew while it runs and, at its end, turns the insect
 * and starts the next crossing. A fly dies in two steps: taking it removes it from untaken_, and
 * Kill later removes it from flies_ and starts its tumble. Crossings run on the play clock, wings
 * and tumbles on the show clock, so a dying fly goes on falling while the game stands.
 */
#include "activities/honey_levels/Insects.h"

#include <cmath>

#include "activities/common/Chance.h"
#include "activities/common/Placing.h"
#include "activities/honey_levels/Levels.h"
#include "framework/base/utils/Random.h"

namespace game::honey_levels {

namespace {

constexpr Point BEE_SIZE{154, 154}, FLY_SIZE{139, 137};  // design units
constexpr double BEE_PACE = 10;                          // seconds for a stage's width
constexpr double BEE_HASTE = 0.75;                       // seconds less for a crossing, with each level
constexpr int FASTEST_FLY_PACE = 10, SLOWEST_FLY_PACE = 14;
constexpr double SECONDS_BETWEEN_FLIES = 0.5;

constexpr double SHORTEST_TUMBLE = 1, LONGEST_TUMBLE = 3;
constexpr int LEAST_SWAY = 40, MOST_SWAY = 80;  // stage pixels
constexpr int FEWEST_SWAYS = 3, MOST_SWAYS = 5, SWAYS_IN_A_TUMBLE = 4;
constexpr double DEAD_SECONDS = 1;

// Drawn anew for each crossing: on a stage 1200 high the result lies between 120 and 200.
double BandHeight() {
    return Utils::RandomRange(std::floor(StageHeight() / 10), std::floor(StageHeight() / 6));
}

bool IsMirrored(const DisplayObject& insect) { return insect.scaleX() < 0; }

// Flips the picture about x and leaves x as it is, so the picture jumps to the other side of that
// point.
void Mirror(DisplayObject& insect) { insect.setScaleX(-insect.scaleX()); }

/// The next picture of a fly stands where the last one stood, and faces the same way.
void Replace(DisplayObject& last, const DisplayPtr& next) {
    next->setPlace(last.x(), last.y());
    if (IsMirrored(last)) Mirror(*next);
    last.parent()->addChild(next);
    last.dispose();
}

}  // namespace

Insects::Insects(const Supplies& supplies, Container& air, int level)
    : supplies_(supplies), air_(air), level_(level), bee_(supplies.MakeClip("bee_f_", BEE_SIZE)) {
    air_.addChild(bee_);
    supplies_.show.add(life_, *bee_);
    CrossAsBee();
    for (int index = 0; index < SettingsOf(level).flies; ++index) AddFly(index);
    untaken_ = flies_;
}

// Crossing. The bee is drawn facing right, the fly facing left.

void Insects::AddFly(int index) {
    const ClipPtr fly = flies_.emplace_back(supplies_.MakeClip("fly_", FLY_SIZE));
    // The starting places spread with the square of the index: 0, 0.5, 2, 4.5 and 8 widths further
    // out for five flies.
    const double w = fly->width(), furtherOut = index * index * w / 2;
    const bool fromLeft = Utils::RandomIndex(2) == 0;
    if (fromLeft) Mirror(*fly);
    fly->setX(fromLeft ? -w - furtherOut : StageWidth() + furtherOut);
    air_.addChild(fly);
    supplies_.show.add(life_, *fly);
    CrossAsFly(fly, StageWidth() + (fromLeft ? 0 : w), SECONDS_BETWEEN_FLIES * index);
}

void Insects::CrossAsBee() {
    const double w = bee_->width();
    const bool goesLeft = IsMirrored(*bee_);
    bee_->setPlace(goesLeft ? StageWidth() + w : -w, BandHeight());
    // For a bee a fifth as wide as the stage, level 4 gives 1.2 * 10 - 0.75 * 4 = 9 seconds.
    supplies_.play.tween(crossing_, *bee_, (StageWidth() + w) / StageWidth() * BEE_PACE - BEE_HASTE * level_)
        .x(goesLeft ? -w : StageWidth())
        .each([this] { flew.tell(*bee_, false); })
        .then([this] { Mirror(*bee_), CrossAsBee(); });
}

void Insects::CrossAsFly(const ClipPtr& fly, double distance, double delay) {
    const double pace = Utils::RandomRange(FASTEST_FLY_PACE, SLOWEST_FLY_PACE);
    fly->setY(BandHeight());
    supplies_.play.tween(crossing_, *fly, distance / StageWidth() * pace)
        .x(IsMirrored(*fly) ? StageWidth() + fly->width() : -fly->width())
        .delay(delay)
        .each([this, fly] { flew.tell(*fly, true); })
        .then([this, fly] { TurnFly(fly); });
}

void Insects::TurnFly(const ClipPtr& fly) {
    const double w = fly->width();
    Mirror(*fly);
    // Now it faces right and stands at -w, while its goal is StageWidth() + w: hence the two extra
    // widths.
    if (IsMirrored(*fly)) return CrossAsFly(fly, StageWidth() + 2 * w);
    fly->setX(fly->x() + w);
    CrossAsFly(fly, StageWidth() + w);
}

// Killing

ClipPtr Insects::TakeFlyInSight() {
    // x is the left edge of a fly that faces left and the right edge of a mirrored one. With a
    // width of 100 on a stage of 1000, x from 50 to 950 keeps at least half of the picture in view
    // either way.
    const auto found = std::ranges::find_if(untaken_, [](const ClipPtr& fly) {
        return fly->x() >= fly->width() / 2 && fly->x() <= StageWidth() - fly->width() / 2;
    });
    if (found == untaken_.end()) return nullptr;
    const ClipPtr fly = *found;
    untaken_.erase(found);
    return fly;
}

std::vector<ClipPtr> Insects::TakeAllFlies() { return std::exchange(untaken_, {}); }

// The list must not be flies_ itself, which shrinks inside the loop. It also keeps each fly alive
// until Tumble has replaced it.
void Insects::Kill(const std::vector<ClipPtr>& flies) {
    for (const ClipPtr& fly : flies) {
        std::erase(flies_, fly);
        supplies_.play.removeTweens(*fly);
        Tumble(*fly);
    }
    supplies_.flyDown.Play();
}

void Insects::Tumble(Clip& fly) {
    Clock& clock = supplies_.show;
    const ClipPtr injured = supplies_.MakeClip("dfly_", FLY_SIZE);
    Replace(fly, injured);
    clock.add(life_, *injured);

    const double seconds = Between(SHORTEST_TUMBLE, LONGEST_TUMBLE), sway = seconds / SWAYS_IN_A_TUMBLE;
    const int sways = static_cast<int>(Utils::RandomRange(FEWEST_SWAYS, MOST_SWAYS));
    clock.tween(life_, *injured, seconds).y(StageHeight() - injured->height());
    clock.tween(life_, *injured, sway, easeInOut)
        .x(injured->x() + Utils::RandomRange(LEAST_SWAY, MOST_SWAY))
        .repeat(sways)
        .reverse();
    // Waits for the longer of the two movements, so that the dead fly takes over the final place.
    // A fall of 2 seconds has sways of 0.5: three end after 1.5 seconds, before the fall, but five
    // take 2.5.
    clock.call(life_, std::max(seconds, sways * sway), [this, injured] { LieDead(*injured); });
}

void Insects::LieDead(Clip& injured) {
    const ImagePtr dead = supplies_.MakeImage("dead_fly", FLY_SIZE);
    Replace(injured, dead);
    supplies_.show.call(life_, DEAD_SECONDS, [dead] { dead->dispose(); });
}

// The level's end

void Insects::FlyOutOfScreen(double seconds) {
    // The crossings end first, as they move the same x as the tweens below. These tell no flew, so
    // no more drops are shot.
    crossing_.end();
    untaken_.clear();
    supplies_.play.tween(life_, *bee_, seconds).x(IsMirrored(*bee_) ? 0 : StageWidth());
    for (const ClipPtr& fly : flies_) {
        const bool isLeftNearer = fly->bounds().centre().x < StageWidth() / 2;
        supplies_.play.tween(life_, *fly, seconds)
            .x(isLeftNearer ? -fly->width() : StageWidth() + fly->width());
    }
}

}  // namespace game::honey_levels
