#include "framework/screens/standard/StartScene.h"

#include "framework/base/services/RateWrapper.h"
#include "framework/features/promotion/MoreAppsPopup.h"
#include "framework/screens/standard/DailyBonusDialog.h"

namespace game {

StartScene::StartScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes)
    : AdScene(id, xml, game, gameInfo, attributes | ATTRIBUTE_VELNOR_ADS_POPUP_REQUIRED, 1),
      isMoreAppsShowEnabled_(!gameInfo.isFamilyModeEnabled() &&
                             gameInfo.setting().gameInvokationCounter() >= 3 &&
                             gameInfo.setting().isAdsEnabled()) {}

StartScene::~StartScene() = default;

void StartScene::Init() {
    AdScene::Init();
    if (const Xml play = xml().child("play_control"))
        playControl_ = std::make_unique<PlayControl>(play, *this);
    if (const Xml bonus = xml().child("daily_reward"))
        dailyBonusDialog_ = std::make_unique<DailyBonusDialog>(bonus, *this);
}

void StartScene::LoadContent(std::function<void()> onLoadComplete) {
    AdScene::LoadContent([this, onLoadComplete] {
        dailyBonusDialog_ ? dailyBonusDialog_->Load(onLoadComplete) : onLoadComplete();
    });
}

void StartScene::AddSceneObjects() {
    AdScene::AddSceneObjects();
    if (!isMoreAppsShowEnabled_ || !gameInfo().moreAppsPopup()) areEventsListnersEnabled_ = true;
    ShowMoreApps();
    if (!dailyBonusDialog_) return OnDailyHandleComplete();
    dailyBonusDialog_->ShowDialog(nullptr, nullptr, nullptr, [this] { OnDailyHandleComplete(); });
}

void StartScene::RemoveSceneObjects() {
    if (dailyBonusDialog_) dailyBonusDialog_->Dismiss();
    AdScene::RemoveSceneObjects();
}

void StartScene::ShowMoreApps() {
    const MoreAppsPopup* popup = gameInfo().moreAppsPopup();
    if (!isMoreAppsShowEnabled_) {
        isMoreAppsShowEnabled_ = gameInfo().setting().isAdsEnabled();
    } else if (popup && popup->isLoadCompleted()) {
        areEventsListnersEnabled_ = true;
        AddEventsListners();
    } else if (popup) {
        Loop::current().clock().call(visit(), 0.1, [this] { ShowMoreApps(); });
    }
}

void StartScene::OnDailyHandleComplete() {
    if (currentLoad() > 1 && !interstitialWasShown()) RateWrapper::instance().Show(true);
}

void StartScene::AddIconControls() {
    if (playControl_) playControl_->AddSceneObject();
    AdScene::AddIconControls();
}

void StartScene::RemoveIconControls() {
    if (playControl_) playControl_->RemoveSceneObject();
    AdScene::RemoveIconControls();
}

void StartScene::AddEventsListners() {
    if (!areEventsListnersEnabled_ || areEventsListnersAdded_) return;
    areEventsListnersAdded_ = true;
    if (playControl_) playControl_->AddEventsListners();
    AdScene::AddEventsListners();
}

void StartScene::RemoveEventsListners() {
    if (std::exchange(areEventsListnersAdded_, false)) {
        if (playControl_) playControl_->RemoveEventsListners();
        AdScene::RemoveEventsListners();
    }
    areEventsListnersEnabled_ = true;
}

}  // namespace game
