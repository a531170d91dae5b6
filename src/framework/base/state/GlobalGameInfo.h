#pragma once

#include <string>

#include "framework/Common.h"
#include "framework/base/ads/AdWrapperInterface.h"
#include "framework/base/assets/Assets.h"
#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/services/FirebaseWrapper.h"
#include "framework/base/settings/AppSetting.h"
#include "framework/base/sound/MusicMngr.h"
#include "framework/base/sound/SoundMngr.h"
#include "framework/base/state/BackKey.h"

namespace game {

/// The shared state as scenes and activities see it, with the rules for ads and the reports to analytics.
class GlobalGameInfo {
public:
    /// Answers from the middle of GameInfo's construction on: all that is built there uses this one.
    static GlobalGameInfo& Instance();

    GlobalGameInfo(Stage& stage, AppSetting& setting, AppOperatingSystems& operatingSystems, Assets& assets,
                   SoundMngr& soundMngr, MusicMngr& musicMngr, double scaleX, double scaleY,
                   FirebaseWrapper& analytics, AdWrapperInterface* adWrapper, Dictionary& globals);
    GlobalGameInfo(const GlobalGameInfo&) = delete;
    GlobalGameInfo& operator=(const GlobalGameInfo&) = delete;
    ~GlobalGameInfo();

    Stage& stage() const { return stage_; }
    AppSetting& setting() const { return setting_; }
    AppOperatingSystems& operatingSystems() const { return operatingSystems_; }
    Assets& assets() const { return assets_; }
    SoundMngr& soundMngr() const { return soundMngr_; }
    MusicMngr& musicMngr() const { return musicMngr_; }
    double scaleX() const { return scaleX_; }  // design units to stage pixels
    double scaleY() const { return scaleY_; }
    double scale() const { return scale_; }  // the smaller one
    FirebaseWrapper& flurry() const { return analytics_; }
    AdWrapperInterface* adWrapper() const { return adWrapper_; }  // or none
    Dictionary& globals() const { return globals_; }
    BackKey& backKey() { return backKey_; }

    std::string FolderOf(const IAsset& file) const;  // the current language's or the global one

    static bool IsAdBannerAvailable(const Xml& scene);
    bool isAdsEnabled() const;
    bool isVideosEnabled() const;
    bool isMobileDevice() const;
    bool isPortrait() const;

    void HideAdBanner();
    void ShowAdBanner();
    bool ShowInterstitialAd();
    bool HasRewardedVideo() const;
    void LoadRewardedVideo();
    unsigned bannerHeight() const;         // in stage pixels
    unsigned currentBannerHeight() const;  // 0 while none shows

    void ReportEvent(const std::string& event);
    void ReportEventWithParam(const std::string& event, const std::string& value);
    void ReportEventWithProperties(const std::string& event, const Parameters& properties);
    void ReportRewardedVideoStart(const std::string& placement);
    void ReportRewardedVideoCompletion(const std::string& placement);
    void ReportActivityPlayStart(const std::string& name);
    void ReportActivityPlayCompletion(const std::string& name);

private:
    Stage& stage_;
    AppSetting& setting_;
    AppOperatingSystems& operatingSystems_;
    Assets& assets_;
    SoundMngr& soundMngr_;
    MusicMngr& musicMngr_;
    double scaleX_, scaleY_, scale_;
    FirebaseWrapper& analytics_;
    AdWrapperInterface* adWrapper_;
    Dictionary& globals_;
    BackKey backKey_;
};

}  // namespace game
