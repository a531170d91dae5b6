/*
 * Builds the app's shared services from data.xml, each after those it takes by reference, and
 * publishes the finished object through a static pointer. The promotion pieces come last, since
 * they read the parents' gate and the settings. Afterwards the object passes level choices to its
 * listeners and decides how a rewarded video is paid. A missing required element stops the
 * construction with an error.
 */
#include "framework/features/info/GameInfo.h"

#include "framework/features/promotion/MoreAppsPopup.h"
#include "framework/features/promotion/StoreBadges.h"
#include "framework/features/promotion/VelnorBanner.h"

namespace game {

namespace {

// Not owned. Set at the end of the constructor and cleared by the destructor.
GameInfo* theInfo = nullptr;

/// The first child of that name, which data.xml must have.
Xml Needed(const Xml& dataXml, std::string_view name) {
    const Xml child = dataXml.child(name);
    if (!child) throw Error("data.xml has no " + std::string(name));
    return child;
}

}  // namespace

bool GameInfo::Exists() { return theInfo != nullptr; }

GameInfo& GameInfo::Instance() {
    if (!theInfo) throw Error("The shared game state is not built yet");
    return *theInfo;
}

// The order of the steps below matters: most take references to objects made in earlier ones. The
// scales are stage size over design size, so a stage 1536 wide for a design of 768 gives 2.
GameInfo::GameInfo(unsigned appID, std::vector<unsigned> appWeights, const Xml& dataXml, Stage& stage,
                   const AppInput& input)
    : appID_(appID),
      appWeights_(std::move(appWeights)),
      activityTypes_(input.activityTypes),
      stage_(stage),
      isWelcomeAdEnabled_(dataXml.isTrue("is_welcome_ad_enabled")),
      designWidth_(dataXml.natural("width")),
      designHeight_(dataXml.natural("height")),
      scaleX_(stage.stageWidth() / designWidth_),
      scaleY_(stage.stageHeight() / designHeight_) {
    if (designWidth_ <= 0 || designHeight_ <= 0) throw Error("data.xml gives no width and height");

    assets_ = std::make_unique<Assets>(dataXml.attribute("language_path"), dataXml.attribute("global_path"));
    languages_ = std::make_unique<AppLanguages>(Needed(dataXml, "languages"), *assets_,
                                                dataXml.attribute("languages_base_path"));
    setting_ = std::make_unique<AppSetting>(*languages_);
    soundMngr_ = std::make_unique<SoundMngr>(Needed(dataXml, "global_sounds"), *setting_, *assets_);
    musicMngr_ = std::make_unique<MusicMngr>(*soundMngr_, *setting_, *assets_);
    // Set only now, because the handler uses musicMngr_.
    setting_->MusicVolumeChangedHandler = [this] { musicMngr_->RefreshVolume(); };
    operatingSystems_ = std::make_unique<AppOperatingSystems>(Needed(dataXml, "os_info"));
    // Needs operatingSystems_ for isIOS. On iOS family mode stays off, whatever the app asks for.
    isFamilyModeEnabled_ = input.isFamilyModeEnabled && !isIOS();
    analytics_ = std::make_unique<FirebaseWrapper>(*operatingSystems_);
    remoteConfig_ = std::make_unique<FirebaseRemoteConfigWrapper>();
    rateWrapper_ = std::make_unique<RateWrapper>(*operatingSystems_, *analytics_);
    if (input.adWrapperClass) adWrapper_ = input.adWrapperClass(*operatingSystems_, *setting_, stage_);
    // Catches both an app that gives no factory and a factory that returns null. On iOS adWrapper_
    // may stay null, so its users must check.
    if (!adWrapper_ && !isIOS()) throw Error("Unexpected flow!!! The app names no ad service");

    view_ = std::make_unique<GlobalGameInfo>(stage_, *setting_, *operatingSystems_, *assets_, *soundMngr_,
                                             *musicMngr_, scaleX_, scaleY_, *analytics_, adWrapper_.get(),
                                             globals_);

    // Without this element parentsControl_ stays null, which counts as nothing being controlled.
    if (const Xml gate = dataXml.child("parents_control"))
        parentsControl_ = std::make_unique<ParentsControl>(*view_, gate, isIOS());
    BuildPromotion(dataXml, input);

    const bool isStageWide = stage_.stageWidth() > stage_.stageHeight();
    // Reports a phone whose stage is turned the other way from the design, such as 1024 by 768 for
    // a design of 768 by 1024. It is only logged; construction goes on.
    if (isMobileDevice() && isStageWide != (designWidth_ > designHeight_)) {
        FirebaseWrapper::LogError("screen_dim_issue", "width:" + textFrom(stage_.stageWidth()) +
                                                          " height:" + textFrom(stage_.stageHeight()));
    }
    analytics_->MakeCurrent();
    // Last, so that Instance throws rather than hand out a half-built object, and a constructor
    // that throws leaves no pointer to itself.
    theInfo = this;
}

// Relies on parentsControl_ being settled already. Each of the popup, the badges and the banner
// may be left null.
void GameInfo::BuildPromotion(const Xml& dataXml, const AppInput& input) {
    apps_ = std::make_unique<VelnorApps>();
    if (MoreAppsPopup::isAvailable(*assets_)) {
        const bool isGuarded = parentsControl_ && parentsControl_->IsMoreAppsControlled();
        moreAppsPopup_ =
            std::make_unique<MoreAppsPopup>(*apps_, appID_, appWeights_, isFamilyModeEnabled_, isGuarded);
    }
    // Must precede the banner, which is given storeBadges() as it is at that moment.
    if (!input.storeBadgesPath.empty())
        storeBadges_ = std::make_unique<StoreBadges>(input.storeBadgesPath, isIOS(), *setting_);
    if (const Xml banner = dataXml.child("velnor_banner")) {
        velnorBanner_ = std::make_unique<VelnorBanner>(banner, *apps_, appID_, appWeights_, parentsControl(),
                                                       storeBadges());
    }
}

GameInfo::~GameInfo() { theInfo = nullptr; }

const OperatingSystemInfo* GameInfo::appOperatingSystemInfo() const {
    return operatingSystems_->curreOperatingSystem();
}

bool GameInfo::IsShopParentalControlled() const {
    return parentsControl_ && parentsControl_->IsShopControlled();
}

// Stores the number first, so a listener that reads levelId() sees the new level. challengeId is
// passed as it stands, so set it before this call.
void GameInfo::LevelId(const std::string& level) {
    levelId_ = unsignedFrom(level);
    // Goes by index and reads the size anew, so a listener added during the loop doesn't break it
    // and is told as well.
    for (std::size_t i = 0; i < levelListeners_.size(); ++i) {
        levelListeners_[i]->LevelSelected(challengeId, levelId_);
    }
}

void GameInfo::AddGameExtraInfo(std::shared_ptr<ExtendedGameInfo> listener) {
    // The id must equal the number of listeners so far: after ids 0 and 1, only 2 is accepted. An
    // id is thus also the index for getGameExtraInfo. The listener must not be null.
    if (listener->id() != getUniqueGameExtendedInfoId()) throw Error("Unexpected id value!!!");
    levelListeners_.push_back(std::move(listener));
}

bool GameInfo::ShowRewardedVideo(Scope& scope, std::function<void()> onReward,
                                 std::function<void()> onNoVideo, std::function<void()> onClosed) {
    if (isMobileDevice()) {
        // False if there is no ad service or no video is ready; in those cases no callback has
        // been called from here.
        return adWrapper_ && adWrapper_->HasRewardedVideo(true) &&
               adWrapper_->ShowRewardedVideo(scope, std::move(onReward), std::move(onNoVideo),
                                             std::move(onClosed));
    }
    // Only the reward is called on this path; onNoVideo and onClosed are not.
    if (onReward) onReward();
    return true;
}

}  // namespace game
