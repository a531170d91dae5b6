/*
 * Stands between the app's ad requests and the device's ad network. The constructor picks the ad
 * units of the current platform, listens, then starts the first loads; if it leaves early,
 * isAdMobSupported_ stays false and requests to show are turned down. For interstitials and
 * videos, flags set by a request and cleared by the network's ready or failed notices keep a
 * second load from starting beside a running one. Ordinary interstitials also pass the frequency
 * rule, and a rewarded video's callbacks wait in rewarded_ and closed_.
 */
#include "framework/base/ads/AdvertWrapper.h"

#include "engine/display/Touches.h"
#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/settings/AppSetting.h"

namespace game {

AdvertWrapper::AdvertWrapper(const AppOperatingSystems& operatingSystems, const AppSetting& setting)
    : network_(Loop::current().ads()),
      frequencyRule_(setting.lastGamePlayingCounter(), setting.gameInvokationCounter()) {
    const OperatingSystemInfo* platform = operatingSystems.curreOperatingSystem();
    if (!operatingSystems.isMobileDevice() || !network_.supported() || !platform) return;
    bannerId_ = platform->adMobBannerId;
    interstitialId_ = platform->adMobInterstitialId;
    rewardedVideoId_ = platform->adMobRewardedVideoId.value_or("");
    // A rewarded video id alone isn't enough: without a banner or an interstitial id the videos
    // stay off too.
    isAdMobSupported_ = !bannerId_.empty() || !interstitialId_.empty();
    if (!isAdMobSupported_) return;

    // Before the first load, so that no ready or failed notice is missed and leaves its flag set.
    Listen();
    network_.start(platform->adMobAppId);
    network_.load(Kind::banner, bannerId_);
    LoadInterstitialAd();
    LoadRewardedVideo();
}

void AdvertWrapper::Listen() {
    // A failure clears the flag as well, or that kind could never be loaded again.
    const auto loadEnded = [this](Kind kind) {
        if (kind == Kind::interstitial) isInterstitialAdLoadInProgress_ = false;
        if (kind == Kind::rewardedVideo) isRewardedVideoLoadInProgress_ = false;
    };
    network_.ready.listen(life_, loadEnded);
    network_.failed.listen(life_, loadEnded);
    network_.rewarded.listen(life_, [this] { rewarded_.Tell(); });  // some networks tell it after the close
    network_.closed.listen(life_, [this](Kind kind) {
        if (kind != Kind::rewardedVideo) return;
        closed_.Tell();
        LoadRewardedVideo();
    });
}

// Banners.

void AdvertWrapper::ShowBannerAd(bool isAtBottom) {
    if (!isAdMobSupported_) return;
    isAdBannerVisible_ = true;
    network_.show(Kind::banner, isAtBottom);
}

void AdvertWrapper::HideBannerAd() {
    if (std::exchange(isAdBannerVisible_, false)) network_.hide(Kind::banner);
}

void AdvertWrapper::DestoryBannerAd() {
    if (isAdMobSupported_) network_.release(Kind::banner);
}

unsigned AdvertWrapper::BannerHeight() const {
    return isAdMobSupported_ ? static_cast<unsigned>(network_.height(Kind::banner)) : 0;
}

unsigned AdvertWrapper::CurrentBannerHeight() const {
    return isAdBannerVisible_ || isAdaptiveBannerVisible_ ? BannerHeight() : 0;
}

void AdvertWrapper::ShowAdaptiveBanner(int width, int /*height*/, bool isAtBottom) {
    if (!isAdMobSupported_) return;
    // Ends the listener of an earlier call; with two of them one ready notice would show the
    // banner twice.
    HideAdaptiveBanner();
    network_.ready.listen(adaptiveBanner_, [this, isAtBottom](Kind kind) {
        if (kind != Kind::adaptiveBanner) return;
        isAdaptiveBannerVisible_ = true;
        network_.show(kind, isAtBottom);
    });
    network_.load(Kind::adaptiveBanner, bannerId_, width);
}

void AdvertWrapper::HideAdaptiveBanner() {
    adaptiveBanner_.end();  // one that is still loading doesn't show up later
    isAdaptiveBannerVisible_ = false;
    network_.release(Kind::adaptiveBanner);
}

// Interstitials.

void AdvertWrapper::LoadInterstitialAd() {
    if (std::exchange(isInterstitialAdLoadInProgress_, true)) return;
    network_.load(Kind::interstitial, interstitialId_);
}

bool AdvertWrapper::ShowInterstitialAd() {
    if (!isAdMobSupported_ || isInterstitialAdBlocked_) return false;
    // A request that finds nothing loaded starts the load and isn't counted by the frequency rule.
    if (!network_.loaded(Kind::interstitial)) {
        LoadInterstitialAd();
        return false;
    }
    if (!frequencyRule_.UpdateAdvertiseCounter() || !network_.show(Kind::interstitial)) return false;
    isInterstitialAdInjectedAtLeastOnce_ = true;
    return true;
}

bool AdvertWrapper::ShowInterstitialWelcomeAd() {
    // Passes by the block and the counter, and leaves isInterstitialAdInjectedAtLeastOnce_ as it
    // is, so a welcome ad alone doesn't open the way for a new frequency.
    return isAdMobSupported_ && network_.show(Kind::interstitial);
}

unsigned AdvertWrapper::UpdateFrequencyAdIfInterstitialAdInjected(unsigned frequency) {
    // Both branches give the frequency in force before the call; it changes only once an ordinary
    // interstitial has shown.
    return isInterstitialAdInjectedAtLeastOnce_ ? frequencyRule_.UpdateAdvertiseFreq(frequency)
                                                : frequencyRule_.advertiseFreq();
}

// Rewarded videos.

bool AdvertWrapper::ShowRewardedVideo(Scope& scope, std::function<void()> onReward,
                                      std::function<void()> onNoVideo, std::function<void()> onClosed) {
    if (!isAdMobSupported_) return false;
    if (network_.show(Kind::rewardedVideo)) {
        rewarded_.Keep(scope, std::move(onReward));
        closed_.Keep(scope, std::move(onClosed));
        // Until it is on the screen, another finger or the back key could close what the reward is for.
        Stage& stage = Loop::current().stage();
        stage.touches().letGo();
        stage.keys().forget();
        return true;
    }
    // Nothing to show now: the load is for a later request, and onNoVideo runs before this call
    // returns.
    LoadRewardedVideo();
    if (!onNoVideo) return false;
    onNoVideo();
    return true;
}

bool AdvertWrapper::LoadRewardedVideo() { return HasRewardedVideo(true); }

bool AdvertWrapper::HasRewardedVideo(bool requestIfMissing) const {
    if (!isAdMobSupported_) return false;
    if (network_.loaded(Kind::rewardedVideo)) return true;
    // The exchange runs only when a load is wanted, so a plain question doesn't set the flag. A
    // load just started still gives false.
    if (requestIfMissing && !std::exchange(isRewardedVideoLoadInProgress_, true))
        network_.load(Kind::rewardedVideo, rewardedVideoId_);
    return false;
}

}  // namespace game
