#pragma once

#include "activities/jumper/play/Backgrounds.h"
#include "activities/jumper/play/GamePlay.h"
#include "activities/jumper/play/LevelView.h"
#include "activities/jumper/play/ProgressBar.h"
#include "activities/jumper/stands/SleepyModeInfiniteTiles.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/coins/CoinsCounter.h"

namespace game::jumper {

/// The level mode: a touch is a jump to that side, from stand to stand up to a checkpoint, and on to the
/// next. A finger that comes down during a fall and stays makes a chain jump; ten coins buy a magic one.
class SleepyGamePlay : public GamePlay {
public:
    static constexpr unsigned MAGIC_BUTTON_PRICE = 10;

    SleepyGamePlay(JumperGameInfo& info, Container& parent, CoinsCounterPtr coinsCounter);

    std::string GetMode() const override { return "sleepy"; }
    void StartGame() override;
    Result TakeResult() override;  // the levels gained since the last one, and the level reached
    void RenewGame() override;     // by a magic jump, for nothing
    void StoreProgress() const override;
    int GetCurrentLevel() const { return level_->GetCurrentLevel(); }

    SleepyJumper& jumper() const override { return *tiles_.jumper; }
    InfiniteTiles& tilesManager() override { return tiles_; }

private:
    void LayoutControls();
    void PutOn(const TilePtr& stand, double heightsAbove);
    bool IsStanding() const;

    void OnArrowPressed(Side side) override;
    void OnArrowLifted() override { jumpOnCollision_ = false; }
    void ArrowListener(Side side) override;
    void DisableArrows();
    void EnableListeners();

    void OnNewTileReached(const Value& data) override;
    void OnTileJumperCollision(bool shouldBeDizzy);
    void RestartToturial();
    void OnLevelFinished(const TileBase& checkpoint);
    void PlayFireworks();

    void EnableMagicButton(bool enable);
    void OnMagicButtonTouched();
    void PerformMagicJump();

    const CoinsCounterPtr coinsCounter_;
    int levelBefore_;  // as stored when the game began, or at its last game over
    SleepyModeInfiniteTiles tiles_;
    const std::shared_ptr<SleepyParallelBG> background_;
    const std::shared_ptr<ProgressBar> progress_;
    const std::shared_ptr<LevelView> level_;
    const ImagePtr magicButton_;
    bool jumpOnCollision_ = false;  // a chain jump is asked for
    bool isMagicUnderWay_ = false;
    HeldSound cheer_;
    Scope game_{nullptr}, dizzy_{&game_};
};

}  // namespace game::jumper
