#pragma once

#include <functional>

#include "engine/life/Scope.h"

namespace game {

/// Promotes the maker's other apps.
class MoreAppsPopup {
public:
    virtual ~MoreAppsPopup() = default;
    virtual void LoadCriticalAssets(engine::Scope& scope, std::function<void()> onLoadComplete,
                                    bool isStartScene) = 0;
    virtual void LoadRemainingAssets() = 0;
    virtual bool ShowAd(bool isBackButton, bool largePopupEnabled, bool parentControlConfirmed = false) = 0;
    virtual bool isLoadCompleted() const = 0;  // of the remaining assets, well or not
    virtual bool isAdActive() const = 0;
    virtual bool RemoveAd() = 0;
    virtual void PlayButtonClicked() = 0;
    virtual void Unload() = 0;
};

}  // namespace game
