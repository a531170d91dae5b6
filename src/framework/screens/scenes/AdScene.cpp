/*
 * Adds advertising to a scene: an ad banner, the maker's own banner and, after enough loads, an
 * interstitial. The overrides run the scene's own step first and then the matching one of the own
 * banner, which is there only if the element asks for it and the game has one.
 */
#include "framework/screens/scenes/AdScene.h"

#include "framework/base/services/RateWrapper.h"
#include "framework/features/promotion/VelnorBanner.h"

namespace game {

namespace {

VelnorBanner* BannerOf(const Xml& xml, GameInfo& gameInfo) {
    return xml.child("velnor_banner") ? gameInfo.velnorBanner() : nullptr;
}

/// A banner of ours may have the grown-ups' gate before it, and a badge on it.
unsigned WithBanner(unsigned attributes, const Xml& xml, GameInfo& gameInfo) {
    // This runs before the base is built, when velnorBanner_ isn't set yet, so the banner is
    // looked up from the arguments.
    if (!BannerOf(xml, gameInfo)) return attributes;
    const ParentsControl* gate = gameInfo.parentsControl();
    if (gate && gate->IsVelnorAdsControlled()) attributes |= Scene::ATTRIBUTE_PARENTS_CONTROL_REQUIRED;
    if (gameInfo.storeBadges()) attributes |= Scene::ATTRIBUTE_STORE_BADGES_REQUIRED;
    return attributes;
}

}  // namespace

AdScene::AdScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes,
                 int showInterstitialAfterXLoads)
    : Scene(id, xml, game, gameInfo, WithBanner(attributes, xml, gameInfo)),
      isAdBannerEnabled_(IsAdBannerAvailable(xml)),
      velnorBanner_(BannerOf(xml, gameInfo)),
      showInterstitialAfterXLoads_(showInterstitialAfterXLoads) {}

void AdScene::LoadContent(std::function<void()> onLoadComplete) {
    if (!velnorBanner_) return Scene::LoadContent(std::move(onLoadComplete));
    // The banner starts loading after the scene's own content, so the caller hears of the end only
    // when both are done.
    Scene::LoadContent([this, onLoadComplete] { velnorBanner_->Load(loading(), onLoadComplete); });
}

void AdScene::AddSceneObjects() {
    Scene::AddSceneObjects();
    ShowAdBanner();
    if (velnorBanner_) velnorBanner_->AddBanner();

    // A negative number turns interstitials off, and its sign is checked before the cast to
    // unsigned. The comparison is strict: with 2, none is due at load 2, but one is at load 3.
    const bool isDue = showInterstitialAfterXLoads_ >= 0 &&
                       currentLoad() > static_cast<unsigned>(showInterstitialAfterXLoads_) &&
                       !RateWrapper::instance().ShowConditionsMet();  // the prompt comes instead
    // Cleared at each showing, so that an earlier interstitial doesn't count for this one.
    interstitialWasShown_ = false;
    if (isDue) interstitialWasShown_ = gameInfo().ShowInterstitialAd();
}

void AdScene::RemoveSceneObjects() {
    RemoveAdBanner();
    Scene::RemoveSceneObjects();
    if (velnorBanner_) velnorBanner_->RemoveBanner();
}

void AdScene::AddEventsListners() {
    Scene::AddEventsListners();
    if (velnorBanner_) velnorBanner_->AddEventsListners();
}

void AdScene::RemoveEventsListners() {
    Scene::RemoveEventsListners();
    if (velnorBanner_) velnorBanner_->RemoveEventsListners();
}

void AdScene::ShowAdBanner() {
    if (isAdBannerEnabled_) gameInfo().ShowAdBanner();
}

}  // namespace game
