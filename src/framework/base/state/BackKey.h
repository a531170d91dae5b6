#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "framework/Common.h"

namespace game {

/// The phone's back key belongs to what opened last, and to the screen when nothing is open.
class BackKey {
public:
    void Take(Scope& scope, std::function<void()> onPress);  // until the scope ends
    bool Press();                                            // false: it is the screen's

private:
    std::vector<std::shared_ptr<Notice<>>> owners_;
};

}  // namespace game
