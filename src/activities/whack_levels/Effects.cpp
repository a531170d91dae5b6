#include "activities/whack_levels/Effects.h"

#include "activities/common/Placing.h"
#include "activities/whack_levels/AnimalHunterInfo.h"
#include "engine/display/Filter.h"
#include "framework/stage/display/Display.h"

namespace game::whack_levels {

namespace {

constexpr double HAMMER_SCALE = 0.45, HAMMER_DEGREES = -45;
constexpr double HAMMER_BACK = 0.3,
                 HAMMER_DROP = 50.0 / 136;  // of its width and height: its head meets the aim
constexpr double SCORE_SECONDS = 1, EXTRA_TIME_SECONDS = 0.5, COIN_BURST_SECONDS = 0.01;
constexpr std::size_t MOST_COIN_BURSTS = 7;

}  // namespace

Effects::Effects(const Supplies& supplies, Container& playArea, Clock& juggler, Clock& mainJuggler)
    : supplies_(supplies),
      playArea_(playArea),
      juggler_(juggler),
      mainJuggler_(mainJuggler),
      hammer_(Scaled(supplies.main.MakeImage(AnimalHunterInfo::GetCurrentHammer()), HAMMER_SCALE)) {
    supplies.main.Require({"score_p_", "score_m_", "extra_time"});
    supplies.coins.Require({"coin"});
    layer_->touchable = false;
    Utils::AlignPivots(*hammer_, "right", "bottom");
}

void Effects::AnimateHammer(Point target) {
    supplies_.sounds.hammer.Play();
    hammer_->setRotation(0);
    hammer_->setAlpha(1);
    hammer_->setPlace(target.x + hammer_->height() - HAMMER_BACK * hammer_->width(),
                      target.y + HAMMER_DROP * hammer_->height());
    layer_->addChild(hammer_);
    const Tween swing = juggler_.tween(swing_.anew(), *hammer_, HAMMER_MOVE_DELAY);
    swing.rotation(Utils::deg2rad(HAMMER_DEGREES)).repeat(2).reverse().then([this] {
        hammer_->removeFromParent();
    });
}

void Effects::ShowHitScore(int score, const Rect& animal) {
    const ImagePtr picture = Scaled(
        supplies_.main.MakeImage((score > 0 ? "score_p_" : "score_m_") + std::to_string(std::abs(score))));
    picture->setPlace(animal.centre().x - picture->width() / 2, animal.y - picture->height());
    layer_->addChildAt(picture, 0);  // behind the hammer
    juggler_.tween(showing_, *picture, SCORE_SECONDS)
        .y(picture->y() - animal.height / 3)
        .alpha(0)
        .then([picture] { picture->dispose(); });
}

void Effects::Flash(unsigned colour, double strength, double seconds) {
    playArea_.setFilter(Filter::tint(colour, strength));
    juggler_.call(flash_.anew(), seconds, [this] { playArea_.setFilter(nullptr); });
}

void Effects::ShowExtraTime(Scope& scope, std::function<void()> onGone) {
    const ImagePtr picture = supplies_.main.MakeImage("extra_time");
    Utils::AlignPivots(*picture);
    picture->setPlace(StageWidth() / 2, StageHeight() / 2);
    picture->setScale(0);
    layer_->addChild(picture);
    const Tween growth = mainJuggler_.tween(scope, *picture, EXTRA_TIME_SECONDS).scale(DesignScale());
    growth.repeat(2).reverse().then([picture, onGone] { picture->dispose(), onGone(); });
}

void Effects::AnimateCoin(const DisplayPtr& object) {
    if (coinBursts_.size() == MOST_COIN_BURSTS) {
        coinBursts_.front()->Unload(false);
        coinBursts_.pop_front();
    }
    Burst(*coinBursts_.emplace_back(supplies_.coinParticle.Clone()), object, COIN_BURST_SECONDS);
}

void Effects::AnimateSuccess(const DisplayPtr& object, double duration) {
    Burst(supplies_.successParticle, object, duration);
}

void Effects::Burst(ParticleAnimator& particles, const DisplayPtr& object, double duration) {
    if (!object || !object->parent()) return;
    particles.Animate(mainJuggler_, object, duration);
    particles.ParticleSystem()->setScale(DesignScale());
}

void Effects::Clear() {
    showing_.end();
    playArea_.setFilter(nullptr);
    while (const DisplayPtr shown = layer_->childAt(0)) shown->dispose();
}

}  // namespace game::whack_levels
