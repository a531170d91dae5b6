#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/Common.h"
#include "framework/features/promotion/VelnorApps.h"

namespace game {

/// Draws the app to promote, each as often as it weighs. A tapped app weighs nothing, also in later runs,
/// until all the others have been tapped too.
class VelnorAppsRandomizer {
public:
    /// The name is that of its store. Without weights it takes the usual ones of the app `appId`. That app
    /// itself never has weight, nor has one that is installed or not to be had.
    VelnorAppsRandomizer(const VelnorApps& apps, unsigned appId, const std::string& randomizerName,
                         std::vector<unsigned> orgWeights);

    /// Those that its owner can't show, for the rest of the run.
    void DisableApps(const std::function<bool(unsigned id)>& isDisabled);

    unsigned RandomApp();  // NONE: no app has weight, not even after a reset
    void ReduceCurrWeight(unsigned id);
    void ResetCurrAppsWeights();

    unsigned CurrAppWeight(unsigned id) const { return appWeights_.at(id).currWeight; }
    unsigned numActiveApps() const;  // that have weight now

private:
    struct VelnorAppWeight {
        unsigned origWeight, currWeight;  // only the current one is stored
    };

    void Restore();
    void Save();

    std::vector<VelnorAppWeight> appWeights_;
    Store& store_;
};

}  // namespace game
