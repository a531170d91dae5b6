#pragma once

#include <string>

namespace game {

/// Reports uncaught errors, at most five a run, from its construction on.
class VelnorMain {
public:
    VelnorMain();
    ~VelnorMain();
    VelnorMain(const VelnorMain&) = delete;
    VelnorMain& operator=(const VelnorMain&) = delete;

private:
    void Report(const std::string& message);

    unsigned reports_ = 0;
    unsigned lostGraphics_ = 0;  // errors "#3672", which come in swarms: two are enough
};

}  // namespace game
