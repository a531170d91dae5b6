#pragma once

#include <functional>

#include "framework/Common.h"

namespace game {

/// Asks whether the child wants to leave. Without a dialog in data.xml that is settled at once.
class ExitDialog {
public:
    static void Show(Scope& /*scope*/, const std::function<void()>& userOkHandler,
                     const std::function<void()>& /*userCancelHandler*/ = nullptr) {
        userOkHandler();
    }
};

}  // namespace game
