#pragma once

#include "racing/race/HeadUpLayer.h"
#include "racing/race/PlayerCar.h"
#include "racing/race/RaceEffects.h"
#include "racing/race/RaceSounds.h"
#include "racing/road/ObstaclesManager.h"

namespace game {

/// What the car meets and collects on the road, and what it does with that.
class PickUps : public RoadEvents {
public:
    PickUps(Clock& gameClock, RaceEffects& effects, RaceSounds& sounds, PlayerCar& car, HeadUpLayer& headUp)
        : gameClock_(gameClock), effects_(effects), sounds_(sounds), car_(car), headUp_(headUp) {}

    void Begin(const ContainerPtr& layer, const TexturePtr& rocket, ObstaclesManager& obstacles);
    void End();

    unsigned coins() const { return now_.coins; }
    void FireRocket();  // these two do nothing without one
    void StartBoost();
    bool IsBoosting() const { return !headUp_.boost.IsResting(); }
    Point HalfWayTo(const DisplayObject& item) const;

    Notice<const DisplayObject&> crashed;  // into this, without a shield

    // Told by the road.
    void AddCoin(const DisplayObject& item, bool animate) override;
    void AddRocket() override;
    void AddSpeed() override;
    void AnimatePulse(const DisplayObject& image) override;
    void SetMagnetMode() override;
    void ClearMagnetMode() override;
    void AddShieldEffect() override;
    void RemoveShieldEffect(const DisplayObject& item) override;
    void RocketHit(const DisplayObject& item) override;
    void GameOver(const DisplayObject& item) override { crashed.tell(item); }

private:
    void EndBoost();

    Clock& gameClock_;
    RaceEffects& effects_;
    RaceSounds& sounds_;
    PlayerCar& car_;
    HeadUpLayer& headUp_;

    struct Now {
        ContainerPtr layer;
        TexturePtr rocket;
        ObstaclesManager* obstacles = nullptr;
        unsigned coins = 0, speedCharges = 0, rockets = 0;
    };
    Now now_;
    Scope race_{nullptr};
};

}  // namespace game
