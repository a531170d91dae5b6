/*
 * Gives scenes and features a single object through which they reach the app's services, sizes and
 * settings, and leave values for the next scene. The constructor makes everything, and this object
 * owns it, so what the accessors return must not be kept beyond its life. Accessors that return
 * references are filled by any construction that succeeds; those that return pointers can give
 * null. Reports and ad calls are passed to view_, except rewarded videos, which are handled here.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/Common.h"
#include "framework/base/services/FirebaseRemoteConfigWrapper.h"
#include "framework/base/services/RateWrapper.h"
#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/state/GlobalVariables.h"
#include "framework/features/gate/ParentsControl.h"
#include "framework/features/info/AppInput.h"
#include "framework/features/info/ExtendedGameInfo.h"
#include "framework/features/info/IFeedbackPopup.h"

namespace game {

// Only declared here, so the constructor and destructor must be defined where these types are
// complete, as the unique_ptr members need.
class MoreAppsPopup;
class StoreBadges;
class VelnorApps;
class VelnorBanner;

/// What the whole app shares, built once from data.xml.
class GameInfo {
public:
    // Values for gameState, which starts as INVALID_GAME_STATE until something sets it.
    static constexpr unsigned RANDOM_GAME = 0;  // a new choice was made
    static constexpr unsigned REPLAY_GAME = 1;
    static constexpr unsigned INVALID_GAME_STATE = 2;

    GameInfo(unsigned appID, std::vector<unsigned> appWeights, const Xml& dataXml, Stage& stage,
             const AppInput& input);
    // A copy would not be the object that Instance returns, and the members hold references to one
    // another.
    GameInfo(const GameInfo&) = delete;
    GameInfo& operator=(const GameInfo&) = delete;
    ~GameInfo();

    // Lets a caller ask first, where Instance would throw.
    static bool Exists();
    static GameInfo& Instance();  // an error before its construction has ended
    // Leads to another object than Instance does: the GlobalGameInfo with its own Instance.
    static GlobalGameInfo& gloablGameInfo() { return GlobalGameInfo::Instance(); }

    Stage& gameStage() const { return stage_; }
    double scaleX() const { return scaleX_; }  // design units to stage pixels
    double scaleY() const { return scaleY_; }
    // The smaller of the two, so that a thing scaled evenly fits both ways. For a design of 768 by
    // 1024 on a stage of 1536 by 1536 the scales are 2 and 1.5, and this gives 1.5.
    double scale() const { return std::min(scaleX_, scaleY_); }
    double designWidth() const { return designWidth_; }
    double designHeight() const { return designHeight_; }

    Assets& assets() const { return *assets_; }
    AppSetting& setting() const { return *setting_; }
    SoundMngr& soundMngr() const { return *soundMngr_; }
    MusicMngr& musicMngr() const { return *musicMngr_; }
    // The same dictionary is handed to view_ at construction.
    Dictionary& Globals() { return globals_; }

    bool isAndroid() const { return operatingSystems_->isAndroid(); }
    bool isIOS() const { return operatingSystems_->isIOS(); }
    bool isMobileDevice() const { return operatingSystems_->isMobileDevice(); }
    AppOperatingSystems& appOperatingSystem() const { return *operatingSystems_; }
    const OperatingSystemInfo* appOperatingSystemInfo() const;  // none without its element in data.xml

    FirebaseWrapper& analyticsWrapper() const { return *analytics_; }
    FirebaseRemoteConfigWrapper& remoteConfig() const { return *remoteConfig_; }
    RateWrapper& rateWrapper() const { return *rateWrapper_; }
    // Can be null on iOS only; elsewhere construction fails without an ad service.
    AdWrapperInterface* adWrapper() const { return adWrapper_.get(); }
    // Null when data.xml has no parents_control. IsShopParentalControlled covers that case itself.
    ParentsControl* parentsControl() const { return parentsControl_.get(); }
    MoreAppsPopup* moreAppsPopup() const { return moreAppsPopup_.get(); }
    VelnorBanner* velnorBanner() const { return velnorBanner_.get(); }
    StoreBadges* storeBadges() const { return storeBadges_.get(); }
    // Always null, so callers have to manage without a popup.
    IFeedbackPopup* feedbackPopup() const { return nullptr; }

    unsigned appID() const { return appID_; }
    const std::vector<unsigned>& appWeights() const { return appWeights_; }
    const ActivityTypes& activityTypes() const { return activityTypes_; }
    bool isFamilyModeEnabled() const { return isFamilyModeEnabled_; }
    bool isWelcomeAdEnabled() const { return isWelcomeAdEnabled_; }
    bool IsShopParentalControlled() const;

    // What scenes hand on.
    unsigned gameState = INVALID_GAME_STATE;
    // LevelId hands this to the listeners, so it has to be set before the level.
    std::string challengeId;  // the item last chosen on a selection screen
    std::string lastUnlockedChallengeId;
    unsigned levelId() const { return levelId_; }
    void LevelId(const std::string& level);
    void AddGameExtraInfo(std::shared_ptr<ExtendedGameInfo> listener);
    // An index with no listener throws std::out_of_range, because of at().
    ExtendedGameInfo& getGameExtraInfo(unsigned index) const { return *levelListeners_.at(index); }
    // The id that the next listener must have to be accepted by AddGameExtraInfo. It goes up by
    // one with each that is added.
    unsigned getUniqueGameExtendedInfoId() const { return static_cast<unsigned>(levelListeners_.size()); }

    // The same as in GlobalGameInfo.
    bool isAdsEnabled() const { return view_->isAdsEnabled(); }
    bool isVideosEnabled() const { return view_->isVideosEnabled(); }
    unsigned bannerHeight() const { return view_->bannerHeight(); }
    void HideAdBanner() { view_->HideAdBanner(); }
    void ShowAdBanner() { view_->ShowAdBanner(); }
    bool ShowInterstitialAd() { return view_->ShowInterstitialAd(); }
    void ReportEvent(const std::string& event) { view_->ReportEvent(event); }
    void ReportEventWithParam(const std::string& event, const std::string& value) {
        view_->ReportEventWithParam(event, value);
    }
    void ReportEventWithProperties(const std::string& event, const Parameters& properties) {
        view_->ReportEventWithProperties(event, properties);
    }
    void ReportRewardedVideoStart(const std::string& placement) {
        view_->ReportRewardedVideoStart(placement);
    }
    void ReportRewardedVideoCompletion(const std::string& placement) {
        view_->ReportRewardedVideoCompletion(placement);
    }
    void ReportActivityPlayStart(const std::string& name) { view_->ReportActivityPlayStart(name); }
    void ReportActivityPlayCompletion(const std::string& name) { view_->ReportActivityPlayCompletion(name); }

    /// Away from phones there are no ads: the reward is paid at once.
    bool ShowRewardedVideo(Scope& scope, std::function<void()> onReward,
                           std::function<void()> onNoVideo = nullptr,
                           std::function<void()> onClosed = nullptr);

private:
    // Called once, from the constructor, when the services and the gate are in place.
    void BuildPromotion(const Xml& dataXml, const AppInput& input);

    // Members are initialised in the order of declaration, not that of the constructor's list. The
    // stage and the design size must stay ahead of the scales, which are computed from them.
    unsigned appID_;
    std::vector<unsigned> appWeights_;
    ActivityTypes activityTypes_;
    Stage& stage_;
    // Family mode has a default because its real value needs operatingSystems_, which is made only
    // in the constructor's body.
    bool isFamilyModeEnabled_ = false, isWelcomeAdEnabled_;
    double designWidth_, designHeight_, scaleX_, scaleY_;

    // Destroyed from the last to the first, so each object goes before those declared above it. A
    // new member that refers to another belongs below it.
    std::unique_ptr<Assets> assets_;
    std::unique_ptr<AppLanguages> languages_;
    std::unique_ptr<AppSetting> setting_;
    std::unique_ptr<SoundMngr> soundMngr_;
    std::unique_ptr<MusicMngr> musicMngr_;
    std::unique_ptr<AppOperatingSystems> operatingSystems_;
    std::unique_ptr<FirebaseWrapper> analytics_;
    std::unique_ptr<FirebaseRemoteConfigWrapper> remoteConfig_;
    std::unique_ptr<RateWrapper> rateWrapper_;
    std::unique_ptr<AdWrapperInterface> adWrapper_;
    // Stands above view_, which was given it and so must go first.
    Dictionary globals_;
    std::unique_ptr<GlobalGameInfo> view_;
    std::unique_ptr<ParentsControl> parentsControl_;
    // Above the popup and the banner, since both are built with a reference to it.
    std::unique_ptr<VelnorApps> apps_;
    std::unique_ptr<StoreBadges> storeBadges_;
    std::unique_ptr<MoreAppsPopup> moreAppsPopup_;
    std::unique_ptr<VelnorBanner> velnorBanner_;

    // Shared with whoever added them, and never removed here, so a listener lives at least as long
    // as this object.
    std::vector<std::shared_ptr<ExtendedGameInfo>> levelListeners_;
    // Stays NONE until the first LevelId call.
    unsigned levelId_ = NONE;
};

}  // namespace game
