#pragma once

#include <optional>

#include "activities/common/Scenery.h"
#include "activities/honey_levels/Level.h"
#include "activities/honey_levels/Tutorial.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/coins/offers/FeedbackDialog.h"
#include "framework/stage/widgets/LifesInfo.h"

namespace game::honey_levels {

/// The child steers a bee with a basket under falling honey and away from the flies' poison, through ten
/// levels and with three lives. This is the visit: it leads from level to level.
class NewNahol : public AnimationInterface {
public:
    explicit NewNahol(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    ContainerPtr AddPlane();
    void Build();
    void PayLevel(Point from);
    void NextLevel();

    void LoseLife();
    void GameOver();
    void BuildGameOverDialog();
    void failedDialogEventHandler(const DisplayPtr& pressed);
    void showVictoryDialog();
    void showFeedbackDialog(const Xml& layout, FeedbackDialog::Handler handler);

    void BackClick();
    void Leave(bool isCompleted);

    void freezeScreen();
    void resumeScreen();
    void FollowHold(bool isHeld);
    void CountDown();

    Clock playClock_;  // stands when the game is lost, and until a countdown is over
    const Supplies supplies_;
    const Scenery scenery_;
    const NeededSheet dialogSheet_;
    SoundsGroupInterface& failSounds_;
    const Xml failed_, success_;

    struct Now {
        int level = 1, totalCollectedDrops = 0;
        unsigned totalCoinsCounter = 0;
        ContainerPtr panel, air;
        CoinsCounterPtr counter;
        ClipPtr countdown;
        HeldSound successSound, failSound, countdownSound;
    } now_;
    std::optional<LifesInfo> lives_;
    std::optional<Catcher> catcher_;
    std::optional<Tutorial> tutorial_;  // until it has served
    std::optional<Level> level_;
    std::optional<FeedbackDialog> dialog_;
    Scope playing_{&run()}, counting_{&run()}, buzzing_{&run()}, flashing_{&run()};
};

}  // namespace game::honey_levels
