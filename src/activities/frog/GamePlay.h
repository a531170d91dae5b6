#pragma once

#include "activities/frog/Helps.h"
#include "activities/frog/Tongue.h"
#include "framework/features/activity/PhaseGuard.h"
#include "framework/stage/skeletons/SkeletonSprite.h"
#include "framework/stage/widgets/LifesInfo.h"

namespace game::frog {

struct Totals {
    int insects = 0, coins = 0;
};

void PlayIdle(SkeletonSprite& frog);

/// A run on one wheel: three hearts for ten levels. What it shows stands on its layer, which is its owner's.
class GamePlay {
public:
    /// What outlasts a run.
    struct Shell {
        Supplies& supplies;
        Clock& play;
        AnimationJuggler& show;  // goes on when the last life is lost
        SkeletonSprite& frog;
        Rect frogAtRest;
        CoinsCounter& coinsCounter;
        Totals& totals;
        PhaseGuard orGiveUp;
    };
    GamePlay(const Shell& shell, Container& layer, int backgroundIndex);

    void StartRoletaLevel();  // the next one comes half a second later
    Notice<> levelShown, won;
    Notice<> lastLifeLost;
    void DropShot() { tongue_.Clear(); }  // which has stood still since then
    void Continue();                      // with one heart

    int level() const { return level_; }  // 0 before the first
    int lives() const { return lifesInfo_.currLifesNum_; }
    const Wheel& wheel() const { return wheel_; }

private:
    void GoToLevel();
    void ShowLevelNumber();

    void StartTongue();
    void GetIntersectInRange(Tongue::Shot& shot, const Rect& tongue);
    void EatInsect(const Wheel::Catch& insect);
    void TouchHazard(Tongue::Shot& shot, const Wheel::Catch& hazard);
    void ShowPuff(Point place);
    void EndShot(const Tongue::Shot& shot);
    void Recover();

    const Shell shell_;
    Container& layer_;
    const DisplayPtr tongueClickArea_;
    Wheel wheel_;
    Tongue tongue_;
    Helps helps_;
    LifesInfo lifesInfo_;
    ImagePtr levelImage_;
    int level_ = 0;
    Scope life_{nullptr}, shooting_{&life_}, recovering_{&life_};
};

}  // namespace game::frog
