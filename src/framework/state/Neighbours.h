#pragma once

#include <functional>
#include <string>

#include "engine/life/Scope.h"

// Services that the shared state hands out when the app has them. All of them may be missing.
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

/// The maker's own banner at the bottom of the stage.
class VelnorBanner {
public:
    virtual ~VelnorBanner() = default;
    virtual void Load(engine::Scope& scope, std::function<void()> onLoadComplete) = 0;
    virtual void AddBanner() = 0;
    virtual void RemoveBanner() = 0;
    virtual void AddEventsListners() = 0;
    virtual void RemoveEventsListners() = 0;
};

class IFeedbackPopup {
public:
    virtual ~IFeedbackPopup() = default;
    virtual void Load(engine::Scope& scope, std::function<void()> onLoadComplete) = 0;
    virtual void Unload() = 0;
    virtual void Suspend() = 0;
    virtual void Resume() = 0;
    virtual void StartAnimation(engine::Scope& scope, int stars, std::function<void()> onComplete,
                                bool flag = true) = 0;
    virtual void StopAnimation() = 0;
};

/// Hears which level was chosen.
class ExtendedGameInfo {
public:
    virtual ~ExtendedGameInfo() = default;
    virtual unsigned id() const = 0;
    virtual void LevelSelected(const std::string& challengeId, unsigned levelId) = 0;
};

}  // namespace game
