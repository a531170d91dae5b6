#pragma once

#include <vector>

#include "framework/features/promotion/VelnorAppInfo.h"

namespace game {

/// The catalogue of the house's apps (AppsTable.h) for one run on one device, which is asked once, here,
/// what it has installed.
class VelnorApps {
public:
    static constexpr unsigned NUM_APPS = 98;
    static constexpr unsigned INVALID_APP_ID = NUM_APPS;  // as the own number: no app is left out
    static constexpr unsigned CURR_VERSION = 62;  // weights that were stored under another are dropped

    VelnorApps();

    const VelnorAppInfo& App(unsigned id) const { return apps_.at(id); }

private:
    std::vector<VelnorAppInfo> apps_;
};

}  // namespace game
