#include "racing/race/PlayScene.h"

#include "framework/screens/scenes/GameBase.h"

namespace game {

PlayScene::PlayScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes)
    : AdScene(id, xml, game, gameInfo,
              attributes | (gameInfo.adWrapper() ? ATTRIBUTE_INTERSITIAL_AD_ENABLE : 0)),
      race_(xml) {}

void PlayScene::LoadContent(std::function<void()> onLoadComplete) {
    AdScene::LoadContent([this, onLoadComplete] { race_.Load(loading(), onLoadComplete); });
}

void PlayScene::AddSceneObjects() {
    AdScene::AddSceneObjects();
    StartRace();
    AddEventsListners();
}

/// The race has been loaded again with the scene.
void PlayScene::AddLanguageSceneObjects() {
    AdScene::AddLanguageSceneObjects();
    StartRace();
}

void PlayScene::StartRace() {
    const bool hasBanner = isBannerAvailable() && race_.isAdBannerAllowed();
    race_.adbannerControlCallback = nullptr;
    if (hasBanner) race_.adbannerControlCallback = [this](bool show) { UpdateAdBannerStatus(show); };
    race_.StartAnimation(visit(), [this] {
        Loop::current().clock().purge();
        game().LoadPreviousScene();
    });
    UpdateAdBannerStatus(false);
    if (hasBanner) UpdateAdBannerStatus(true);
    if (IsAnyAttributeSet(ATTRIBUTE_INTERSITIAL_AD_ENABLE)) gameInfo().adWrapper()->ShowInterstitialAd();
}

void PlayScene::RemoveSceneObjects() {
    AdScene::RemoveSceneObjects();
    race_.StopAnimation();
}

void PlayScene::Unload(bool peformSafeUnloadOnly) {
    AdScene::Unload(peformSafeUnloadOnly);
    race_.Unload();
}

void PlayScene::Suspend() {
    AdScene::Suspend();
    race_.Suspend();
}

void PlayScene::Resume() {
    AdScene::Resume();
    race_.Resume();
}

}  // namespace game
