#pragma once

#include "activities/common/Scenery.h"
#include "activities/common/hints/HintHand.h"
#include "activities/farm/Ploughing.h"
#include "activities/farm/Reaping.h"
#include "activities/farm/Sowing.h"
#include "activities/farm/Watering.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/screens/scenes/GiftGallery.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game::farm {

/// Three rows are ploughed, sown, watered and reaped, each step begun by its own button. After such a cycle
/// comes a gift when one is due, and else the next cycle.
class FarmerActivity : public AnimationInterface {
public:
    explicit FarmerActivity(const Xml& xml, IFeedbackPopup* feedback = GameInfo::Instance().feedbackPopup());

protected:
    void Run() override;
    void Stopped() override;

private:
    enum Step { plough, sow, water, reap, STEPS };
    struct ToolButton {
        ImagePtr on, off;
    };

    void InitialDisplayObjects();
    void AddButton(Step step, const std::function<void()>& onTap);
    Point CentreOf(Step step) const { return now_->buttons[step].on->bounds().centre(); }
    void Enable(Step step);
    void AddHandHint(const Rect& button);
    bool AcceptTap(Step step);  // always clicks; the button whose turn it is goes grey

    // A cycle, in its order.
    void TraktorButtonClicked();
    void SeedButtonClicked();
    void WaterButtonClicked();
    void ReapButtonClicked();
    void Praise();
    void ReapCollectionDone();

    IFeedbackPopup* const feedback_;  // or none
    const bool endlessActivity_;
    const NeededSheet sheet_;
    const Scenery scenery_;
    const NeededSound tractorSound_, seedSound_, waterSound_, vehicleSound_;
    const AtlasItemInfo backButton_;
    std::vector<AssetDimensions> toolBoxes_;  // by Step
    std::vector<std::pair<GiftKind, AtlasItemInfo>> galleryButtons_;
    HintCounter handHintCounter_{"farmHandHintCounter", 2}, waterArrowCounter_{"farmWaterArrowCounter", 3};
    HintHand hint_{sheet_, "hand"};
    HeldSound praise_;

    struct Play {
        std::array<ToolButton, STEPS> buttons;
        std::optional<Field> field;
        std::optional<Ploughing> ploughing;
        std::optional<Sowing> sowing;
        std::optional<Watering> watering;
        std::optional<Reaping> reaping;
    };
    std::unique_ptr<Play> now_;
};

}  // namespace game::farm
