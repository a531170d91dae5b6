/*
 * Stands in for the ad service and keeps no state: questions get false or zero, orders do nothing.
 * TestApp::input() puts it into the apps' input, so a test has it unless it brings an input of its
 * own.
 */
#pragma once

#include "framework/base/ads/AdWrapperInterface.h"

namespace game {

/// An ad service without ads: supports nothing, shows nothing, calls nobody back.
class NoAds : public AdWrapperInterface {
public:
    bool IsAdmobSupported() const override { return false; }
    void ShowBannerAd(bool) override {}
    void HideBannerAd() override {}
    void DestoryBannerAd() override {}
    bool ShowInterstitialAd() override { return false; }
    bool ShowInterstitialWelcomeAd() override { return false; }
    void BlockInterstitialAd() override {}
    void UnblockInterstitialAd() override {}
    // The three callbacks are dropped, so false is the caller's one sign that no video will end.
    bool ShowRewardedVideo(engine::Scope&, std::function<void()>, std::function<void()>,
                           std::function<void()>) override {
        return false;
    }
    bool LoadRewardedVideo() override { return false; }
    bool HasRewardedVideo(bool) const override { return false; }
    unsigned BannerHeight() const override { return 0; }
    unsigned CurrentBannerHeight() const override { return 0; }
    bool RemoveInterstitialAd() override { return false; }
    // Hands the frequency back as it came: 3 stays 3.
    unsigned UpdateFrequencyAdIfInterstitialAdInjected(unsigned frequency) override { return frequency; }
    void Suspend() override {}
    void Resume() override {}
    void ShowAdaptiveBanner(int, int, bool) override {}
    void HideAdaptiveBanner() override {}
};

}  // namespace game
