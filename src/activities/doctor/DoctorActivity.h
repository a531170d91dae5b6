#pragma once

#include "activities/common/Scenery.h"
#include "activities/common/hints/HintCounter.h"
#include "activities/common/hints/HintHand.h"
#include "activities/doctor/Cleaning.h"
#include "activities/doctor/Layout.h"
#include "activities/doctor/Plastering.h"
#include "activities/doctor/RepeatedSound.h"
#include "activities/doctor/Stitching.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/pictures/AtlasItemInfo.h"

namespace game::doctor {

/// A hurt hand is treated with four tools in turn: the drops are wiped away, the germs picked off, the cut is
/// sewn and a plaster stuck on it. Then a gift may be due.
class DoctorActivity : public AnimationInterface {
public:
    explicit DoctorActivity(const Xml& xml, IFeedbackPopup* feedback = GameInfo::Instance().feedbackPopup());

protected:
    void Run() override;
    void Stopped() override;

private:
    void InitialDisplayObjects();
    void InitHandObjects(const Layout& layout);
    void InitToolsObjects(const Layout& layout);
    void PlayPainSound();  // both again and again
    void PlayGermLaughSound();

    // The phases, in their order: how each begins and ends.
    void TweenHandCompleted();
    void BloodCleanComplete();
    void StartGermsPhase();
    void GermsCleanComplete();
    void StartTrackingStitchTool();
    void StitchPhaseCompleted();
    void StartTrackingPlasterTool();
    void ActivityCompleted();

    void Clean(Tool& tool, const Handling& handling, const std::vector<ImagePtr>& items, Property vanishing,
               std::function<void()> onClean);
    void HandOver(Tool& from, Tool& to, void (DoctorActivity::*startPhase)());
    void AddHandHint(Point from, Point to, std::optional<Point> thenTo = std::nullopt);
    void StartHandHint(Point from, Point to, std::optional<Point> thenTo);

    IFeedbackPopup* const feedback_;  // or none
    const NeededSheet sheet_;
    const Scenery scenery_;
    const AtlasItemInfo backButton_;
    SoundsGroup& painSounds_;
    const NeededSound laughSound_;
    HintCounter hintCounter_{"doctorHandHintCounter", 2};
    HintHand hint_{sheet_, "help_hand"};
    RepeatedSound pain_, laugh_;

    struct Play {
        std::optional<Hand> hand;
        std::optional<Tool> bloodTool, plasterTool, germsTool, stitchTool;
        std::vector<ImagePtr> spots;
        std::optional<Cleaning> cleaning;
        std::optional<Stitching> stitching;
        std::optional<Plastering> plastering;
    };
    std::unique_ptr<Play> now_;
};

}  // namespace game::doctor
