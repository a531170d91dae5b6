#pragma once

#include <functional>

#include "engine/life/Scope.h"

namespace game {

/// The ad service as the app knows it. Heights and widths are stage pixels.
class AdWrapperInterface {
public:
    virtual ~AdWrapperInterface() = default;

    virtual bool IsAdmobSupported() const = 0;

    virtual void ShowBannerAd(bool isAtBottom = true) = 0;
    virtual void HideBannerAd() = 0;
    virtual void DestoryBannerAd() = 0;

    virtual bool ShowInterstitialAd() = 0;         // by its frequency rule; whether it shows
    virtual bool ShowInterstitialWelcomeAd() = 0;  // without that rule
    virtual void BlockInterstitialAd() = 0;
    virtual void UnblockInterstitialAd() = 0;

    /// False: nothing will be called. With nothing loaded it calls onNoVideo, if there is one, and says true.
    virtual bool ShowRewardedVideo(engine::Scope& scope, std::function<void()> onReward,
                                   std::function<void()> onNoVideo = nullptr,
                                   std::function<void()> onClosed = nullptr) = 0;
    virtual bool LoadRewardedVideo() = 0;  // whether one is ready; else it starts to load
    virtual bool HasRewardedVideo(bool requestIfMissing = false) const = 0;
    virtual void PauseRewardedVideo() {}
    virtual void ResumeRewardedVideo() {}
    virtual void DestroyRewardedVideo() {}

    virtual unsigned BannerHeight() const = 0;
    virtual unsigned CurrentBannerHeight() const = 0;  // 0 while none shows
    virtual bool RemoveInterstitialAd() = 0;           // whether there was one
    virtual unsigned UpdateFrequencyAdIfInterstitialAdInjected(unsigned frequency) = 0;

    virtual void Suspend() = 0;  // the app left the front
    virtual void Resume() = 0;

    virtual void ShowAdaptiveBanner(int width, int height, bool isAtBottom = true) = 0;
    virtual void HideAdaptiveBanner() = 0;
};

}  // namespace game
