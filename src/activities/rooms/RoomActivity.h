#pragma once

#include <optional>

#include "activities/common/endings/EndPopup.h"
#include "activities/rooms/ObjectsOrginizationActivity.h"
#include "framework/features/rewards/BlowBubbles.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game::rooms {

/// A room that its element lays out, and that pays: coins for each thing in its place, then coin bubbles and
/// a popup. Positions whose names hold the `item_prefix` are the items, in their order; all others stand
/// still.
class RoomActivity : public ObjectsOrginizationActivity {
public:
    explicit RoomActivity(const Xml& xml);

protected:
    void InitialDisplayObjects() override;
    void ActivityIsDone() override;
    void BackButtonClicked() override;
    void HWBackHandler() override { BackButtonClicked(); }
    void Stopped() override;

private:
    RoomActivity(const Xml& xml, std::unique_ptr<AssetsPositionerInfo> positioner);
    void AddStillObjects();
    void OnCorrectDrop(const DisplayPtr& object);
    void ShowFeedback();

    const std::unique_ptr<AssetsPositionerInfo> positioner_;
    const std::vector<std::string> stillObjects_;
    ParticleAnimator& itemMatchParticle_;
    const NeededSheet feedbackAtlas_;

    CoinsCounterPtr coinsCounter_;
    unsigned dropCoins_ = 0;  // of this visit, landed or not
    std::optional<BlowBubbles> bubbles_;
    EndPopup popup_;
};

}  // namespace game::rooms
