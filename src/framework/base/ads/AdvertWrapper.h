#pragma once

#include <string>

#include "framework/base/ads/AdWrapperInterface.h"
#include "framework/base/ads/AdvertiseSetting.h"
#include "framework/base/utils/Completion.h"

namespace game {

class AppOperatingSystems;
class AppSetting;

/// The app's ads, from the device's ad network: a banner, an adaptive banner, an interstitial and a rewarded
/// video. Without a phone or without ad units nothing is loaded or shown.
class AdvertWrapper : public AdWrapperInterface {
public:
    AdvertWrapper(const AppOperatingSystems& operatingSystems, const AppSetting& setting);

    bool IsAdmobSupported() const override { return isAdMobSupported_; }

    void ShowBannerAd(bool isAtBottom = true) override;
    void HideBannerAd() override;
    void DestoryBannerAd() override;

    bool ShowInterstitialAd() override;
    bool ShowInterstitialWelcomeAd() override;
    void BlockInterstitialAd() override { isInterstitialAdBlocked_ = true; }
    void UnblockInterstitialAd() override { isInterstitialAdBlocked_ = false; }

    bool ShowRewardedVideo(Scope& scope, std::function<void()> onReward,
                           std::function<void()> onNoVideo = nullptr,
                           std::function<void()> onClosed = nullptr) override;
    bool LoadRewardedVideo() override;
    bool HasRewardedVideo(bool requestIfMissing = false) const override;

    unsigned BannerHeight() const override;
    unsigned CurrentBannerHeight() const override;
    bool RemoveInterstitialAd() override { return false; }  // only the person closes it
    unsigned UpdateFrequencyAdIfInterstitialAdInjected(unsigned frequency) override;

    void Suspend() override { frequencyRule_.Suspend(); }
    void Resume() override { frequencyRule_.Resume(); }

    void ShowAdaptiveBanner(int width, int height, bool isAtBottom = true) override;
    void HideAdaptiveBanner() override;

private:
    using Kind = AdNetwork::Kind;

    void LoadInterstitialAd();
    void Listen();

    AdNetwork& network_;
    AdvertiseSetting frequencyRule_;
    std::string bannerId_, interstitialId_, rewardedVideoId_;
    bool isAdMobSupported_ = false;

    bool isAdBannerVisible_ = false, isAdaptiveBannerVisible_ = false;
    bool isInterstitialAdLoadInProgress_ = false;
    mutable bool isRewardedVideoLoadInProgress_ = false;  // asking for one may start its load
    bool isInterstitialAdBlocked_ = false;
    bool isInterstitialAdInjectedAtLeastOnce_ = false;

    Completion<> rewarded_, closed_;  // of the last video

    Scope life_{nullptr}, adaptiveBanner_{&life_};
};

}  // namespace game
