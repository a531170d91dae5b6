#pragma once

#include "framework/stage/dialogs/Dialog.h"

namespace game {

class Screens;

/// A popup of activities: an object with an `activity_id` opens that one, and "play" goes on without.
/// This app has no `activities_popup_dialog_positioner`.
class ActivitySelectionDialog {
public:
    ActivitySelectionDialog(const Xml& xml, Screens& screens, unsigned activitySceneIndex);

    void ShowDialog(Scope& scope, std::function<void()> onPlayClick);

private:
    void Clicked(const Xml& object);

    const Xml xml_;
    Screens& screens_;
    const unsigned activitySceneIndex_;
    Dialog dialog_;
    Notice<> played_;
    Scope waiting_{nullptr};
};

}  // namespace game
