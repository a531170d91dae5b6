/*
 * A back button that leaves at once or when the exit dialog calls back; both ways end in Leave.
 * From there it goes to the first scene of a sequence if so configured, else the game loads the
 * previous scene.
 */
#include "framework/screens/scenes/icons/BackControl.h"

#include "framework/features/hub/ExitDialog.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/SceneSequence.h"

namespace game {

BackControl::BackControl(const Xml& xml, Scene& scene)
    : SimpleButtonControl(xml, scene, [this](Scene&) { Back(); }),
      showExitDialog_(xml.isTrue("showExitDialog")),
      sceneSequenceBack_(xml.isTrue("sceneSequenceBack")),
      notifySequenceOnBack_(xml.isTrue("notifySequenceOnBack")) {}

void BackControl::Back() {
    if (!showExitDialog_) {
        if (!sceneSequenceBack_) scene().RemoveEventsListners();
        return Leave();
    }
    ExitDialog::Show(asking_, [this] {
        scene().RemoveEventsListners();
        Leave();
    });
}

void BackControl::Leave() {
    SceneSequence* sequence = scene().RelatedSceneSequence();
    ReportButton("back");
    if (notifySequenceOnBack_ && sequence) sequence->UIBackButtonClicked();
    // Returns before the exit event, as this move stays inside the sequence.
    if (sceneSequenceBack_ && sequence) return sequence->GoToScene(0);
    // Inside a sequence the exit is logged under the sequence's report name, not the single
    // scene's.
    const Scene& left = sequence ? static_cast<const Scene&>(*sequence) : scene();
    info().analyticsWrapper().LogEvent("exit_without_completion", {{"id", left.analyticsReportName()}});
    scene().game().LoadPreviousScene();
}

}  // namespace game
