#pragma once

#include "activities/jumper/play/GamePlay.h"
#include "activities/jumper/play/JumpyScore.h"
#include "activities/jumper/stands/JumpyModeInfiniteTiles.h"
#include "framework/stage/widgets/LifesInfo.h"

namespace game::jumper {

/// The endless mode: the character bounces by itself and the child steers, out at one side and in at the
/// other. Each new stand scores; a spike costs one of three lives.
class JumpyGamePlay : public GamePlay {
public:
    static constexpr int POINTS_PER_TILE = 20;
    static constexpr int TRAINING_SCORE = 300;  // until it was reached once, a game goes on by itself

    JumpyGamePlay(JumperGameInfo& info, Container& parent);

    std::string GetMode() const override { return "jumpy"; }
    void StartGame() override;
    Result TakeResult() override;  // the score, and the best one
    void RenewGame() override;     // with its score, and at least one life
    void StoreProgress() const override;
    int GetCurrentScore() const { return score_->GetCurrentScore(); }
    int lives() const { return lifesInfo_.currLifesNum_; }

    JumpyJumper& jumper() const override { return *tiles_.jumper; }
    InfiniteTiles& tilesManager() override { return tiles_; }

private:
    void LayoutBand();
    int BestScore() const;  // this game's included
    bool IsTraining() const override { return BestScore() < TRAINING_SCORE; }

    void OnArrowPressed(Side side) override;
    void OnArrowLifted() override;
    void ArrowListener(Side side) override;
    void OnNewTileReached(const Value&) override { score_->Increase(POINTS_PER_TILE); }
    void OnSpikeTouched();

    JumpyModeInfiniteTiles tiles_;
    const std::shared_ptr<JumpyScore> score_;
    LifesInfo lifesInfo_;
    Scope game_{nullptr};
};

}  // namespace game::jumper
