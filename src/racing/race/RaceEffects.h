#pragma once

#include <array>

#include "engine/effects/Particles.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// What bursts, sparkles and smokes in a race. Particles go on during a pause.
class RaceEffects {
public:
    RaceEffects(const Xml& playScene, Needs& needs, Clock& gameClock, Clock& displayClock);

    /// A new race: in that layer, around a car that is in it.
    void Begin(const ContainerPtr& layer, const DisplayPtr& car, const AtlasPtr& atlas);
    void End();

    void FollowCar();
    enum Lasting { smoke, shield, speed };
    void Start(Lasting effect);
    void Stop(Lasting effect);

    void Pulse(Point place);
    void Sparkle(const Rect& coin);  // in the layer
    /// The clock says whether it stands during a pause.
    void Explode(Point place, Clock& clock);
    /// Three, two, one, in the middle of the screen; the sound comes with the first picture.
    void CountDown(std::function<void()> playSound, std::function<void()> onOver);
    void GameClockCleared();  // takes away what has played on it

private:
    static constexpr int PULSE = 3;
    std::shared_ptr<Particles> Make(int effect, const DisplayObject& car) const;
    void Play(const ClipPtr& clip, Point place, Scope& scope, Clock& clock);

    Clock &gameClock_, &displayClock_;
    std::vector<ParticleAnimator*> effects_;  // smoke, shield, speed, pulse
    ContainerPtr layer_;
    DisplayPtr car_;
    std::array<std::shared_ptr<Particles>, 4> particles_;
    ClipPtr coin_, explosion_, countdown_;
    Scope race_{nullptr}, sparkling_{&race_}, exploding_{&race_}, counting_{&race_};
};

}  // namespace game
