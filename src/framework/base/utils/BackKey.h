#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "framework/Common.h"

namespace game {

/// The phone's back key belongs to what opened last, and to the screen when nothing is open.
class BackKey {
public:
    static void Take(Scope& scope, std::function<void()> onPress);  // until the scope ends
    static bool Press();                                            // false: it is the screen's

private:
    static inline std::vector<std::shared_ptr<Notice<>>> owners_;
};

}  // namespace game
