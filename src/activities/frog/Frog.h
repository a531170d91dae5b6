#pragma once

#include <optional>

#include "activities/common/Scenery.h"
#include "activities/frog/GamePlay.h"
#include "activities/frog/WheelChoice.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/features/coins/offers/FeedbackDialog.h"

namespace game::frog {

/// A frog sits under a turning wheel full of insects, and a tap shoots its tongue up.
/// This is the shell: the pond, and the way from the choice of a wheel through a run to its dialogs and back.
class Frog : public AnimationInterface {
public:
    explicit Frog(const Xml& xml);

    const GamePlay* play() const { return play_.get(); }  // or none
    const Totals& totals() const { return now_.totals; }  // of all runs of this visit

    static bool IsFirstPlay();
    static void SetIsFirstPlay();

protected:
    void Run() override;
    void Stopped() override;

private:
    void InitialStaticDisplayObjects();
    void GenerateDialogs();

    void ShowWheelChoice();
    void OnWheelChosen(int wheel);
    void ShowInstructions(int wheel);
    void StartRun(int wheel);

    void LoseRun();
    void ShowFeedbackDialog(FeedbackDialog& dialog);
    void SuccessDialogEventHandler();
    void FailedDialogEventHandler(const DisplayPtr& obj);
    void ReportLevel(const char* event);

    void BackClick();
    void ExitFailedDialog();

    Clock playClock_;  // stands when the run is lost
    Supplies supplies_;
    const NeededPicture background_;
    const NeededSheet feedback_;
    const Scenery scenery_;
    SkeletonGroupLoader& figures_;
    const Xml successXML_, failedXML_;
    Dialog instructionsDialog_;
    std::optional<FeedbackDialog> successDialog_, failedDialog_;

    struct Visit {
        SkeletonSpritePtr frog;
        Rect frogAtRest;
        CoinsCounterPtr coinsCounter;
        ContainerPtr playLayer;
        Totals totals;
    } now_;
    std::optional<WheelChoice> choice_;
    std::unique_ptr<GamePlay> play_;
    Scope playing_{&run()}, moving_{&playing_};
};

}  // namespace game::frog
