/*
 * Draws apps by weighted chance and stores what is left of their weights between runs. The
 * constructor works out the original weights afresh, Restore lays the stored current ones over
 * them, and Save writes the result back. A tap zeroes the current weight alone, so a reset brings
 * the app back; disabling zeroes both, so a reset doesn't.
 */
#include "framework/features/promotion/VelnorAppsRandomizer.h"

#include <algorithm>

#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/utils/Random.h"
#include "framework/features/promotion/AdsUtils.h"
#include "framework/features/promotion/AppsWeights.h"

namespace game {

VelnorAppsRandomizer::VelnorAppsRandomizer(const VelnorApps& apps, unsigned appId,
                                           const std::string& randomizerName,
                                           std::vector<unsigned> orgWeights)
    : store_(Loop::current().stores().named(randomizerName)) {
    if (orgWeights.empty()) orgWeights = AppsWeights::VelnorAppsWeights(appId);
    // The list is indexed by app id below, so another length is refused before the loop.
    if (orgWeights.size() != VelnorApps::NUM_APPS) throw Error("Invalid weight!!");
    const bool isFreeOnly = !AppOperatingSystems::IsIOSDevice() && AdsUtils::IsAdsModeEnabled();
    for (unsigned id = 0; id < VelnorApps::NUM_APPS; ++id) {
        const VelnorAppInfo& app = apps.App(id);
        const bool isPromoted =
            id != appId && app.isAvailable() && !app.isInstalled() && (app.hasFreeApp() || !isFreeOnly);
        // Worked out anew in each run: an app that has been installed since the last one gets no
        // weight, whatever is stored for it.
        const unsigned weight = isPromoted ? orgWeights[id] : 0;
        appWeights_.push_back({weight, weight});
    }
    Restore();
    Save();
}

void VelnorAppsRandomizer::DisableApps(const std::function<bool(unsigned)>& isDisabled) {
    for (unsigned id = 0; id < appWeights_.size(); ++id)
        if (isDisabled(id)) appWeights_[id] = {0, 0};
    Save();
}

unsigned VelnorAppsRandomizer::RandomApp() {
    if (numActiveApps() == 0) ResetCurrAppsWeights();
    std::size_t sum = 0;
    for (const VelnorAppWeight& app : appWeights_) sum += app.currWeight;
    // Still zero after the reset means that no app has an original weight. There is no range to
    // draw from then.
    if (sum == 0) return NONE;
    std::size_t drawn = Utils::RandomIndex(sum);
    // Walks through the weights until the drawn number falls within one. With weights 3, 0, 5 and
    // 4 drawn: 4 passes the first and leaves 1, passes the zero unchanged, and is below 5, so the
    // id is 2. A weight of zero can't be hit, and since the number is below the sum the walk ends
    // inside the list.
    unsigned id = 0;
    while (drawn >= CurrAppWeight(id)) drawn -= CurrAppWeight(id++);
    return id;
}

void VelnorAppsRandomizer::ReduceCurrWeight(unsigned id) {
    appWeights_.at(id).currWeight = 0;
    Save();
}

void VelnorAppsRandomizer::ResetCurrAppsWeights() {
    for (VelnorAppWeight& app : appWeights_) app.currWeight = app.origWeight;
    Save();
}

unsigned VelnorAppsRandomizer::numActiveApps() const {
    return static_cast<unsigned>(
        std::ranges::count_if(appWeights_, [](const VelnorAppWeight& app) { return app.currWeight > 0; }));
}

void VelnorAppsRandomizer::Restore() {
    const Value stored = store_.get("weights");
    const bool isOfThisCatalogue = store_.get("version").toWhole() == VelnorApps::CURR_VERSION &&
                                   stored.isList() && stored.asList().size() == appWeights_.size();
    // Weights stored for another catalogue could land on the wrong ids, so they are dropped and
    // the original ones stay in force.
    if (!isOfThisCatalogue) return store_.clear();
    for (std::size_t id = 0; id < appWeights_.size(); ++id) {
        VelnorAppWeight& app = appWeights_[id];
        // An app without original weight stays at zero here. A stored zero is taken over as it is,
        // which keeps a tapped app out in later runs.
        if (app.origWeight > 0) app.currWeight = static_cast<unsigned>(stored[id].toWhole());
    }
}

/// A flush writes only what has changed: a start like the last one costs nothing.
void VelnorAppsRandomizer::Save() {
    Value::List weights;
    for (const VelnorAppWeight& app : appWeights_) weights.emplace_back(app.currWeight);
    store_.set("version", VelnorApps::CURR_VERSION);
    store_.set("weights", std::move(weights));
    store_.flush();
}

}  // namespace game
