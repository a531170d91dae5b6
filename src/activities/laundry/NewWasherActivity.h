#pragma once

#include "activities/laundry/ClosetPhase.h"
#include "activities/laundry/DryingPhase.h"
#include "activities/laundry/IroningPhase.h"
#include "activities/laundry/PreparingPhase.h"
#include "activities/laundry/SortingPhase.h"
#include "activities/laundry/WashingPhase.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/coins/offers/FeedbackDialog.h"

namespace game::laundry {

/// A whole wash: sorting, washing, drying, ironing and putting away, with coins on the way. This is the shell
/// that leads from phase to phase, under one home button and one counter. A room loads while the one before
/// it is still in view.
class NewWasherActivity : public AnimationInterface {
public:
    explicit NewWasherActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;
    void HWBackHandler() override { BackButtonClicked(); }

private:
    void MoveIn();
    void BackButtonClicked();

    // The chain.
    void StartSortingPhase();
    void StartWashingPhase(const BasketPtr& basket);
    void StartClothesHangingScene();
    void ClothesHangigSceneLoaded();
    void StartBeforeIroningPhase();
    void StartIroningPhase();
    void StartClosetPhase();
    void ClosetLoaded();
    void IronedClothesLoaded();

    // The end.
    void Finish();
    void CreateFeedbackDialog();

    const NeededSheet sheet_, ironingSheet_, feedbackSheet_;
    const LaundrySounds sounds_;
    const WashMachineParticles particles_;
    Layout home_, background_, heap_, shelf_, machine_;  // loaded throughout
    Layout garden_, board_, table_, closet_;             // each for its phase
    const Xml victory_;

    struct Play {
        Household house;
        ImagePtr backBtn;
        Wash wash = {};
        std::optional<SortingPhase> sorting = {};
        std::optional<WashingPhase> washing = {};
        std::optional<DryingPhase> drying = {};
        std::optional<PreparingPhase> preparing = {};
        std::optional<IroningPhase> ironing = {};
        std::optional<ClosetPhase> closet = {};
        std::optional<FeedbackDialog> feedbackDialog = {};
        HeldSound feedbackSound = {};
    };
    std::unique_ptr<Play> now_;
};

}  // namespace game::laundry
