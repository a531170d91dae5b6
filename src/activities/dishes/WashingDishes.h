#pragma once

#include <optional>

#include "activities/dishes/DishWasher.h"
#include "activities/dishes/HandWash.h"
#include "activities/dishes/Story.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/coins/offers/FeedbackDialog.h"
#include "framework/features/rewards/BlowBubbles.h"

namespace game::dishes {

/// A child helps with the dishes: a story, the choice between the sink and the machine, the washing with
/// three lives, coin bubbles, and the result.
class WashingDishes : public AnimationInterface {
public:
    explicit WashingDishes(const Xml& xml);

    const Tally& tally() const { return now_.tally; }

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;
    void Run() override;
    void Stopped() override;
    void HWBackHandler() override { BackButtonHandler(); }

private:
    void AddCoinsCounter();
    void AddBackButton();
    void AddLives();

    void ShowOptions();
    void HandWashClicked();
    void DishWasherClicked();
    Play BeginWay();

    void StartBubbles();
    void ShowResults(bool success);
    void failRewardedHandler();
    void finishHandler();

    void BackButtonHandler();
    void onExitClicked();
    void EndPlay();

    const Xml xml_;
    const Kit kit_;
    std::optional<ItemsCostManager> itemsCostManager_;
    unsigned dishesToClean_ = 0;  // of the last play by hand

    struct Now {
        Tally tally;
        CoinsCounterPtr coinsCounter;
        ImagePtr backBtn;
        std::shared_ptr<LivesControl> livesControl;
    } now_;
    std::optional<HintManager> hintManager_;
    std::optional<Story> story_;
    std::optional<Dialog> optionsDlg_;
    std::optional<HandWash> handWash_;  // one of the two
    std::optional<DishWasher> dishWasher_;
    std::optional<BlowBubbles> bubbles_;
    std::optional<FeedbackDialog> result_;
};

}  // namespace game::dishes
