#pragma once

#include <functional>

#include "framework/Common.h"

namespace game {

/// Asks whether the child wants to leave. Without a dialog in data.xml that is settled at once.
class ExitDialog {
public:
    /// One of the handlers runs as it closes, unless their scope has ended or the screen has changed.
    /// While it is open, a further call is ignored: don't begin the scope anew for it.
    static void Show(Scope& /*scope*/, const std::function<void()>& userOkHandler,
                     const std::function<void()>& /*userCancelHandler*/ = nullptr) {
        userOkHandler();
    }
    static bool IsActive() { return false; }
};

}  // namespace game
