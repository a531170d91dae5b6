/*
 * Prepares the particle systems and short clips of a race and plays them around the car. Begin
 * makes them anew and keeps the layer and the car that the other calls work with, so it has to
 * come first; End lets go of them. Lasting effects go on until Stop, whereas a clip takes itself
 * off the layer when it has run out. Particles and countdown run on the display clock, the coin on
 * the game clock, an explosion on the clock its caller gives.
 */
#include "racing/race/RaceEffects.h"

#include <algorithm>

#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/animation/ParticleAnimator.h"

namespace game {

namespace {

constexpr double FRAMES_PER_SECOND = 24;
constexpr double PULSE_SECONDS = 0.3;
constexpr double SPARKLE_SECONDS = 0.5;

/// None without its pictures.
ClipPtr CentredClip(const AtlasPtr& atlas, const char* prefix) {
    const auto pictures = atlas->textures(prefix);
    if (pictures.empty()) return nullptr;
    const auto clip = std::make_shared<Clip>(pictures, FRAMES_PER_SECOND);
    clip->name = prefix;
    const Point centre = clip->ownBounds().centre();
    clip->setPivot(centre.x, centre.y);
    clip->setScale(GameInfo::gloablGameInfo().scale());
    clip->touchable = false;
    clip->setLoop(false);
    return clip;
}

/// A picture a second, the last one first.
ClipPtr CountdownClip(const AtlasPtr& atlas) {
    const ClipPtr clip = CentredClip(atlas, "countdown_");
    if (!clip) return nullptr;
    auto pictures = atlas->textures("countdown_");
    // Turned round, so that pictures that come as 1, 2, 3 play as 3, 2, 1.
    std::reverse(pictures.begin(), pictures.end());
    clip->setFrames(std::move(pictures));
    clip->setFramesPerSecond(1);
    return clip;
}

}  // namespace

RaceEffects::RaceEffects(const Xml& playScene, Needs& needs, Clock& gameClock, Clock& displayClock)
    : gameClock_(gameClock), displayClock_(displayClock) {
    // The order has to match Lasting and PULSE, whose numbers index effects_: speed is 2 and finds
    // speed_particle.
    for (const char* name : {"smoke_particle", "shield_particle", "speed_particle", "pulse_particle"}) {
        const Xml effect = playScene.child(name);
        if (!effect) throw Error("<" + playScene.name() + "> lacks <" + name + ">");
        effects_.push_back(&needs.Particles(RequiredText(effect, "path")));
    }
}

std::shared_ptr<Particles> RaceEffects::Make(int effect, const DisplayObject& car) const {
    const double scale = GameInfo::gloablGameInfo().scale();
    auto particles = effects_[static_cast<std::size_t>(effect)]->InitializeParticleSystem();
    particles->setScale(scale);
    particles->touchable = false;
    if (effect == speed) particles->setAlpha(0.7);
    // The particles are scaled as a whole, so the radius is divided first: a car 120 high at scale
    // 2 gives 30, which shows as 60, half the car.
    if (effect == shield) particles->minRadius = particles->maxRadius = {car.height() / 2 / scale};
    return particles;
}

void RaceEffects::Begin(const ContainerPtr& layer, const DisplayPtr& car, const AtlasPtr& atlas) {
    End();
    layer_ = layer;
    car_ = car;
    for (int effect = smoke; effect <= PULSE; ++effect)
        particles_[static_cast<std::size_t>(effect)] = Make(effect, *car);
    coin_ = CentredClip(atlas, "coin_anim_");
    explosion_ = CentredClip(atlas, "exp_");
    countdown_ = CountdownClip(atlas);
}

void RaceEffects::End() {
    race_.end();
    particles_ = {};
    coin_ = explosion_ = countdown_ = nullptr;
    layer_ = nullptr;
    car_ = nullptr;
}

void RaceEffects::FollowCar() {
    for (const Lasting effect : {smoke, shield, speed}) particles_[effect]->setPlace(car_->x(), car_->y());
}

void RaceEffects::Start(Lasting effect) {
    const auto& particles = particles_[effect];
    particles->setPlace(car_->x(), car_->y());
    particles->start();
    // The shield goes on top of the layer; smoke and speed take the car's index and push it up by
    // one, so they show beneath it.
    if (effect == shield)
        layer_->addChild(particles);
    else
        layer_->addChildAt(particles, layer_->indexOf(*car_));
    displayClock_.add(race_, *particles);
}

void RaceEffects::Stop(Lasting effect) {
    const auto& particles = particles_[effect];
    // After End the slots are empty, and a late Stop does nothing.
    if (!particles) return;
    particles->stop();
    particles->clear();
    particles->leaveClock();
    particles->removeFromParent();
}

void RaceEffects::Pulse(Point place) {
    const auto& particles = particles_[PULSE];
    particles->setPlace(place.x, place.y);
    particles->start(PULSE_SECONDS);
    layer_->addChild(particles);
    displayClock_.add(race_, *particles);
}

void RaceEffects::Sparkle(const Rect& coin) {
    Play(coin_, coin.centre(), sparkling_.anew(), gameClock_);
    gameClock_.tween(sparkling_, *coin_, SPARKLE_SECONDS).alpha(0).y(coin.y - 2 * coin.height);
}

/// Of a long vehicle perhaps only the tail is on the screen: the puff is seen all the same.
void RaceEffects::Explode(Point place, Clock& clock) {
    // The pivot is the middle, so half the height keeps the top on the screen: a puff 200 high at
    // y 20 moves to 100.
    if (explosion_) place.y = std::max(place.y, explosion_->height() / 2);
    Play(explosion_, place, exploding_.anew(), clock);
}

void RaceEffects::CountDown(std::function<void()> playSound, std::function<void()> onOver) {
    if (!countdown_) return onOver();
    const Stage& stage = GameInfo::gloablGameInfo().stage();
    countdown_->setFrameSound(0, std::move(playSound));
    Play(countdown_, {stage.stageWidth() / 2, stage.stageHeight() / 2}, counting_.anew(), displayClock_);
    countdown_->passed.listen(counting_, std::move(onOver));
}

void RaceEffects::GameClockCleared() {
    // A cleared clock no longer brings a clip to its end, so the listener set in Play would not
    // remove it. An explosion that runs on another clock is still on it and stays.
    for (const ClipPtr& clip : {coin_, explosion_})
        if (clip && !clip->onClock()) clip->removeFromParent();
}

void RaceEffects::Play(const ClipPtr& clip, Point place, Scope& scope, Clock& clock) {
    if (!clip) return;
    clip->setPlace(place.x, place.y);
    // Clips are used again: the last sparkle has faded its clip to 0, and stop takes a finished
    // one back to its first picture.
    clip->setAlpha(1);
    clip->stop();
    clip->play();
    clip->passed.listen(scope, [](Clip& played) {
        played.stop();
        played.leaveClock();
        played.removeFromParent();
    });
    layer_->addChild(clip);
    clock.add(scope, *clip);
}

}  // namespace game
