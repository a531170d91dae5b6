#include "framework/features/hub/ActivitySelectionDialog.h"

#include "framework/features/info/GameInfo.h"
#include "framework/features/info/Screens.h"

namespace game {

namespace {

constexpr double PLAY_DELAY = 0.5;

}  // namespace

ActivitySelectionDialog::ActivitySelectionDialog(const Xml& xml, Screens& screens,
                                                 unsigned activitySceneIndex)
    : xml_(xml),
      screens_(screens),
      activitySceneIndex_(activitySceneIndex),
      dialog_(xml, {.bgQuadClosing = false}) {}

void ActivitySelectionDialog::ShowDialog(Scope& scope, std::function<void()> onPlayClick) {
    played_.dropAll();
    if (onPlayClick) played_.listen(scope, std::move(onPlayClick));
    Dialog::Handlers handlers;
    for (const Xml& object : xml_.children("object")) {
        handlers[object.attribute("name")] = [this, object] { Clicked(object); };
    }
    dialog_.Init(std::move(handlers));
    dialog_.ShowDialog({.wayOut = "play"});
}

void ActivitySelectionDialog::Clicked(const Xml& object) {
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    const std::string name = object.attribute("name");
    info.ReportEventWithParam("activity_selection_popup", name);
    if (name == "play") {
        dialog_.CloseDialog();
        Loop::current().clock().call(waiting_.anew(), PLAY_DELAY, [this] { played_.tell(); });
    } else if (name != "backgroung" && object.has("activity_id")) {
        dialog_.CloseDialog();
        // The id stays: the scene reads it only when its own files have loaded.
        info.globals()[GlobalVariables::SELECTED_ACTIVITY_ID] = object.attribute("activity_id");
        screens_.LoadScene(activitySceneIndex_, true);
    }
}

}  // namespace game
