#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "activities/common/Scenery.h"
#include "activities/common/falling/FallingSchedule.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/animation/MotionPath.h"

namespace game::aliens {

/// Seven to nine jelly aliens curve down to the earth; a tap pops one. If none has landed in the end, the
/// astronaut cheers under fireworks. Else the earth stays red, the guests pop, and he sits there puzzled.
class AlliensAnimation : public AnimationInterface {
public:
    explicit AlliensAnimation(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    struct Alien {
        explicit Alien(Scope& run) : falling(&run) {}

        ImagePtr picture;
        std::optional<MotionPath> path;
        std::size_t cues = 0;  // how often it has giggled
        Scope falling;         // while it can be tapped
    };
    struct Astronaut;

    void ShowEarth();
    void ShowAllien(double seconds, int slot);
    void AllienFallingUpdate(Alien& alien, double progress);
    void AllienClicked(Alien& alien);
    void AllienKilled(DisplayObject& picture, std::function<void()> onBoomDone);
    void FallingTweenCompleted(Alien& alien);
    void AllienIsDone();

    // Each gives the seconds that its show adds to the end.
    double Win();
    double Lose();
    void ShowAstronaut(const Astronaut& astronaut);
    void StartFireworks(double delay);

    const NeededSheet sheet_, fireworksSheet_;
    const Scenery scenery_;
    SoundsGroup &aliensSounds_, &failSounds_;
    const NeededSound bombSound_, successSound_, fireworksSound_;

    FallingSchedule schedule_;
    struct {
        ClipPtr earth;
        std::vector<Point> landingPoints;  // by slot
        std::deque<Alien> aliens;          // they stay in place: callbacks point at them
        std::vector<ImagePtr> landed;      // in the order of landing
        std::vector<HeldSound> endSounds;
    } now_;
};

}  // namespace game::aliens
