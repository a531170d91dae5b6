/*
 * Takes the place of the popup of other apps with one that has nothing to load or show.
 */
#pragma once

#include "framework/promotion/MoreAppsPopup.h"

namespace game {

/// Promotes nothing, and is loaded at once.
class NoPromotion : public MoreAppsPopup {
public:
    void LoadCriticalAssets(engine::Scope&, std::function<void()> onLoadComplete, bool) override {
        // Runs before this method returns, so the caller has to be ready for it when it calls.
        onLoadComplete();
    }
    void LoadRemainingAssets() override {}
    bool ShowAd(bool, bool, bool) override { return false; }
    bool isLoadCompleted() const override { return true; }
    bool isAdActive() const override { return false; }
    bool RemoveAd() override { return false; }
    void PlayButtonClicked() override {}
    void Unload() override {}
};

}  // namespace game
