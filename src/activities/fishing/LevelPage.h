#pragma once

#include <optional>

#include "activities/fishing/LevelPlay.h"
#include "activities/fishing/ShadowFishMovements.h"
#include "activities/fishing/TimeOutDialog.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationJuggler.h"
#include "framework/stage/widgets/TimeProgressBarVertical.h"

namespace game::fishing {

/// The cove for one level: the play in it, the time that it has, and the dialogs that end it.
class LevelPage {
public:
    /// Both may close and destroy the page.
    struct Handlers {
        std::function<void()> onWon;                        // the success dialog is left
        std::function<void(bool reportCompletion)> onExit;  // by the exit question, or after the time-out
    };
    LevelPage(const Kit& kit, AnimationJuggler& clock, FishesPool& pool, Container& parent, int level,
              Handlers handlers);

    void Close();  // coins in the air are paid

private:
    void ShowFishingArea();
    void StartTimeBar();
    void BackToLevelDialog(std::function<void()> onStay = nullptr);

    void EndTime();
    void AddTime();
    void VideoWasCut();

    void Passed();
    void RunUpLevelFunctions();

    const Kit& kit_;
    Clock& clock_;
    FishesPool& pool_;
    const int level_;
    const Handlers handlers_;

    const ContainerPtr layer_ = std::make_shared<Container>();
    const ContainerPtr cove_ = std::make_shared<Container>();  // all that takes no touches
    std::shared_ptr<CoinsCounter> counter_;                    // or none
    std::shared_ptr<TimeProgressBarVertical> bar_;
    std::optional<ShadowFishMovements> shadows_;
    std::optional<LevelPlay> play_;
    TimeOutDialog timeOut_;
    std::optional<SuccessDialog> success_;
    HeldSound cheer_;

    bool isPassed_ = false;
    Scope life_{nullptr};
};

}  // namespace game::fishing
