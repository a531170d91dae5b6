#pragma once

#include "activities/whack_levels/Board.h"
#include "activities/whack_levels/EndDialogs.h"
#include "activities/whack_levels/LevelBar.h"
#include "activities/whack_levels/ThorHammer.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationJuggler.h"
#include "framework/features/activity/PhaseGuard.h"

namespace game::whack_levels {

/// A play: from the grid of levels, through level after level, until the child is back at the opening screen.
/// Score, coins, the free thunder and the two clocks count for all of it.
class GamePlay {
public:
    /// What the shell lends it.
    struct Shell {
        const Supplies& supplies;
        LevelsManager& levels;
        AnimalsPool& pool;
        CoinsCounterPtr coinsCounter;
        AnimationJuggler& juggler;
        Clock& mainJuggler;
        PhaseGuard orGiveUp;
        std::function<void()> reportCompletionEvent;
        std::function<void()> onExit;  // from an end dialog; it may destroy the play
    };
    GamePlay(const Shell& shell, Container& layer);

    void StartGame();  // shows the grid
    void ExitGame();   // the last call

    int score() const { return score_; }
    const LevelBar& bar() const { return *bar_; }  // while there is a level

private:
    void SetLevel(const Level& level);
    void OnTaskStarted();
    void PlayGame();
    void AddObjectToHole();
    void StartCountdown();

    bool IsHeld() const { return shell_.juggler.paused() || now_.showsExtraTime || now_.isOver; }
    void FollowHolds();

    void OnTouch(Point tap);
    void OnThorHammerClicked();
    void UpdateTask(const Kind& kind);
    void RemoveLife();
    void CollectCoin(int value, bool endsToturial);
    void CollectClock();
    Point CatchStar();

    void KeepLevel() const;
    void Win();
    void Fail(bool noLives);
    EndDialogs::Result EndGame();
    void AddLife();

    const Shell shell_;
    const AnimalsHunterSoundManager& sounds_;
    Clock clock_;  // of the board: it stands while anything holds the play
    const ContainerPtr sprite_ = std::make_shared<Container>();
    const ContainerPtr boardLayer_ = std::make_shared<Container>(), barLayer_ = std::make_shared<Container>();
    Effects effects_;
    ThorHammer thorHammer_;
    EndDialogs endDialogs_;
    Dialog instructionsDialog_;

    TimePowerup timePowerup_;
    int score_ = 0, coinsCollected_ = 0;

    struct Now {
        Level level{};
        int starsAppeared = 0, starsCaught = 0;
        bool isPlayed = false, isWon = false, isOver = false, showsExtraTime = false;
    } now_;
    std::optional<LevelBar> bar_;
    std::optional<Board> board_;
    HeldSound applause_;
    Scope play_{nullptr}, moving_{&play_}, level_{&play_}, spawning_{&level_};
};

}  // namespace game::whack_levels
