#pragma once

#include "activities/whack_levels/LevelsManager.h"
#include "activities/whack_levels/StarsInfo.h"
#include "activities/whack_levels/TaskManager.h"
#include "framework/stage/widgets/LifesInfo.h"
#include "framework/stage/widgets/TimeProgressBar.h"

namespace game::whack_levels {

/// How one level stands, at the top of the stage: stars, hearts, task and time.
/// The task begins in the middle of the stage, above its start button.
class LevelBar {
public:
    LevelBar(const Supplies& supplies, const Level& level, double coinsCounterX, Clock& juggler,
             Container& layer);
    ~LevelBar() { layer_->dispose(); }

    /// Waits for the start button; then the task flies into the bar.
    void OfferTask(Clock& clock, std::function<void()> onArrived);
    void StartCountdown(std::function<void()> onTimeUp);
    double timeLeft() const { return time->GetRemainingTime() / levelTime_; }

    const std::shared_ptr<TaskManager> task;
    const std::shared_ptr<StarsInfo> stars;
    const std::shared_ptr<TimeProgressBar> time;
    LifesInfo lifes;

private:
    void AddBands(double coinsCounterX);
    void AddLivesAndStars();

    const NeededSheet sheet_;
    const double levelTime_;
    const ContainerPtr layer_ = std::make_shared<Container>();
    Rect band_;
    Scope offering_{nullptr};
};

}  // namespace game::whack_levels
