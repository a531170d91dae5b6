#pragma once

#include <functional>

#include "framework/Common.h"

namespace game {

/// An error in one of a load's callbacks breaks its chain, and its end never comes. This finds that out:
/// there was an error, and since then no file is on its way any more. An error of somebody else doesn't
/// disturb a load that goes on. A private member of whoever waits for the load.
class LoadWatch {
public:
    /// Until the scope ends or `Stop`: the load has ended.
    void Start(Scope& scope, std::function<void()> onBroken);
    void Stop() { watching_ = nullptr; }

private:
    void Look();

    std::unique_ptr<Scope> watching_;
    std::function<void()> onBroken_;
    long errorsBefore_ = 0;
    int idleRounds_ = 0;
};

}  // namespace game
