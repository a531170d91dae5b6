#pragma once

#include <functional>

#include "framework/base/utils/Completion.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game {

/// Asks whether the child wants to leave: "ok" does, "cancel" or a tap beside it stays. Meanwhile the back
/// key does nothing, and the game below stands still: also after ok, when the app is on its way to another
/// screen. The app has one, kept by GameUtils. Without an `exit_dialog` there, and when it can't be shown, it
/// is ok.
class ExitDialog {
public:
    /// It clicks, and one of the handlers runs as it closes, unless their scope has ended or the screen has
    /// changed. While it is open, a further call is ignored: don't begin the scope anew for it.
    static void Show(Scope& scope, std::function<void()> userOkHandler,
                     std::function<void()> userCancelHandler = nullptr);
    static bool IsActive();

    explicit ExitDialog(const Xml& xml);

private:
    void Open();
    void Answer(bool ok);
    void Closed();

    Dialog dialog_;
    ContainerPtr layer_;  // on the stage from Show on, so that a change of screens is seen while it loads
    bool okClicked_ = false;
    Completion<bool> answered_;
    Scope showing_{nullptr};
};

}  // namespace game
