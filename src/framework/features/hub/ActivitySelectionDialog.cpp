#include "framework/features/hub/ActivitySelectionDialog.h"

#include "framework/features/info/GameInfo.h"
#include "framework/features/info/Screens.h"

namespace game {

namespace {

constexpr double PLAY_DELAY = 0.5;

bool OpensActivity(const Xml& object) {
    return object.attribute("name") != "backgroung" && object.has("activity_id");
}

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
    std::vector<std::string> exits;
    for (const Xml& object : xml_.children("object")) {
        const std::string name = object.attribute("name");
        handlers[name] = [this, object] { Clicked(object); };
        if (OpensActivity(object)) exits.push_back(name);
    }
    exits.emplace_back("play");
    dialog_.Init(std::move(handlers));
    dialog_.ShowDialog({.wayOut = "play", .exits = exits});
}

void ActivitySelectionDialog::Clicked(const Xml& object) {
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    const std::string name = object.attribute("name");
    info.ReportEventWithParam("activity_selection_popup", name);
    if (name == "play") {
        dialog_.CloseDialog();
        Loop::current().clock().call(waiting_.anew(), PLAY_DELAY, [this] { played_.tell(); });
    } else if (OpensActivity(object)) {
        dialog_.CloseDialog();
        // The id stays: the scene reads it only when its own files have loaded.
        info.globals()[GlobalVariables::SELECTED_ACTIVITY_ID] = object.attribute("activity_id");
        screens_.LoadScene(activitySceneIndex_, true);
    }
}

}  // namespace game
