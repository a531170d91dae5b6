#pragma once

#include <string>

#include "engine/life/Scope.h"

namespace game {

/// Reports uncaught errors, at most five a run, from its construction on.
class VelnorMain {
public:
    VelnorMain();

private:
    void Report(const std::string& message);

    unsigned reports_ = 0;
    unsigned lostGraphics_ = 0;  // errors "#3672", which come in swarms: two are enough
    engine::Scope life_{nullptr};
};

}  // namespace game
