#include "framework/base/state/GlobalGameInfo.h"

namespace game {

namespace {

GlobalGameInfo* theOne = nullptr;

}  // namespace

GlobalGameInfo& GlobalGameInfo::Instance() {
    if (!theOne) throw Error("The shared game state is not built yet");
    return *theOne;
}

GlobalGameInfo::GlobalGameInfo(Stage& stage, AppSetting& setting, AppOperatingSystems& operatingSystems,
                               Assets& assets, SoundMngr& soundMngr, MusicMngr& musicMngr, double scaleX,
                               double scaleY, FirebaseWrapper& analytics, AdWrapperInterface* adWrapper,
                               Dictionary& globals)
    : stage_(stage),
      setting_(setting),
      operatingSystems_(operatingSystems),
      assets_(assets),
      soundMngr_(soundMngr),
      musicMngr_(musicMngr),
      scaleX_(scaleX),
      scaleY_(scaleY),
      scale_(std::min(scaleX, scaleY)),
      analytics_(analytics),
      adWrapper_(adWrapper),
      globals_(globals) {
    theOne = this;
}

GlobalGameInfo::~GlobalGameInfo() { theOne = nullptr; }

std::string GlobalGameInfo::FolderOf(const IAsset& file) const {
    return file.isLanguageSpecific() ? file.LanguageBasePath(setting_.language().path)
                                     : assets_.globalAssetsPath();
}

bool GlobalGameInfo::IsAdBannerAvailable(const Xml& scene) {
    return scene.child("ad_banner") && Instance().isAdsEnabled();
}

bool GlobalGameInfo::isAdsEnabled() const {
    return adWrapper_ && setting_.isAdsEnabled() && isMobileDevice();
}

bool GlobalGameInfo::isVideosEnabled() const {
    return adWrapper_ && setting_.isVideosEnabled() && isMobileDevice();
}

bool GlobalGameInfo::isMobileDevice() const { return operatingSystems_.isMobileDevice(); }

bool GlobalGameInfo::isPortrait() const { return stage_.stageWidth() < stage_.stageHeight(); }

void GlobalGameInfo::HideAdBanner() {
    if (adWrapper_ && isMobileDevice()) adWrapper_->HideBannerAd();
}

void GlobalGameInfo::ShowAdBanner() {
    if (isAdsEnabled()) adWrapper_->ShowBannerAd();
}

bool GlobalGameInfo::ShowInterstitialAd() { return isAdsEnabled() && adWrapper_->ShowInterstitialAd(); }

// Who finds none hides its button, and no tap would ever ask for one again.
bool GlobalGameInfo::HasRewardedVideo() const { return adWrapper_ && adWrapper_->HasRewardedVideo(true); }

void GlobalGameInfo::LoadRewardedVideo() {
    if (adWrapper_) adWrapper_->LoadRewardedVideo();
}

unsigned GlobalGameInfo::bannerHeight() const { return isAdsEnabled() ? adWrapper_->BannerHeight() : 0; }

unsigned GlobalGameInfo::currentBannerHeight() const {
    return isAdsEnabled() ? adWrapper_->CurrentBannerHeight() : 0;
}

void GlobalGameInfo::ReportEvent(const std::string& event) { analytics_.LogEvent(event); }

void GlobalGameInfo::ReportEventWithParam(const std::string& event, const std::string& value) {
    analytics_.LogEvent(event, {{"id", value}});
}

void GlobalGameInfo::ReportEventWithProperties(const std::string& event, const Parameters& properties) {
    analytics_.LogEvent(event, properties);
}

void GlobalGameInfo::ReportRewardedVideoStart(const std::string& placement) {
    ReportEventWithParam("rewarded_video_start", placement);
}

void GlobalGameInfo::ReportRewardedVideoCompletion(const std::string& placement) {
    ReportEventWithParam("rewarded_video_completion", placement);
}

void GlobalGameInfo::ReportActivityPlayStart(const std::string& name) {
    ReportEventWithParam("activity_start", name);
}

void GlobalGameInfo::ReportActivityPlayCompletion(const std::string& name) {
    ReportEventWithParam("activity_completion", name);
}

}  // namespace game
