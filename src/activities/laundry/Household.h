#pragma once

#include <map>

#include "activities/laundry/WashMachineParticles.h"
#include "framework/features/activity/AnimationJuggler.h"
#include "framework/features/activity/PhaseGuard.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/stage/widgets/HintManager.h"

namespace game::laundry {

/// The sounds of the game's element.
class LaundrySounds {
public:
    LaundrySounds(Needs& needs, const Xml& entry);

    /// Of `washMachine_sounds`; an unknown one is silent.
    NeededSound operator[](const std::string& key) const;
    const NeededSound correctDrop, incorrectDrop;

private:
    std::map<std::string, NeededSound> soundsDic_;
};

/// What all phases of one play have at hand.
struct Household {
    AnimationJuggler& clock;
    const LaundrySounds& sounds;
    const WashMachineParticles& particles;
    const ContainerPtr rooms;  // under the home button and the counter
    const CoinsCounterPtr coinsCounter;
    const TexturePtr basketMask, basketFullMask;
    const std::unique_ptr<HintManager> hintManager;
    const PhaseGuard orGiveUp;
    mutable unsigned coinsEarned = 0;  // counted as they are given, not as they land

    void GiveCoins(unsigned minCoinsNumber, unsigned maxCoinsNumber, Point start) const;

    // The hand repeats itself until it is stopped. The points are those of its middle.
    void ShowMoveHint(Point start, Point end, double moveTime, double delayTime) const;
    void ShowClickHint(Point point) const;
    void StopHandHint() const { hintManager->Stop(); }
    /// Lower by that share of the hand's height; by half, its fingertip is on the point.
    Point Below(Point point, double share = 0.5) const {
        return {point.x, point.y + share * hintManager->HintHeight()};
    }
};

void ReportStartPhase(const std::string& phase);

/// A step of the wash. It begins as it is made, in a container of its own on top of the earlier ones, and all
/// that it shows and has started goes with it. That it is done is the last thing it does.
class Phase {
protected:
    explicit Phase(const Household& house) : house_(house) { house.rooms->addChild(sprite_); }
    ~Phase() { sprite_->dispose(); }

    Scope& life() { return life_; }

    // The hand. A pick-up stops it, and one that is still to come.
    void HintAfter(double seconds, std::function<void()> show) {
        house_.clock.call(hint_.anew(), seconds, std::move(show));
    }
    void StopHint() {
        hint_.end();
        house_.StopHandHint();
    }

    const Household& house_;
    const ContainerPtr sprite_ = std::make_shared<Container>();

private:
    Scope life_{nullptr}, hint_{&life_};
};

}  // namespace game::laundry
