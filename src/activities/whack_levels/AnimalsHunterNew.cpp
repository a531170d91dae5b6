#include "activities/whack_levels/AnimalsHunterNew.h"

#include "activities/common/Placing.h"
#include "activities/common/RequiredObject.h"
#include "activities/whack_levels/AnimalHunterInfo.h"
#include "framework/base/utils/Required.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/screens/scenes/GameBase.h"

namespace game::whack_levels {

namespace {

constexpr Dialog::Settings PLAIN_LAYER{.blocking = false, .bgQuadClosing = false};
constexpr double SHOP_RIGHT = 1.0 / 70, SHOP_BOTTOM = 1.0 / 10;  // of the stage's longer side
constexpr double PULSE_SECONDS = 1, PULSE_SHRINK = 1.5, PULSE_SHIFT = 0.125;

}  // namespace

AnimalsHunterNew::AnimalsHunterNew(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      supplies_(needs(), xml),
      levels_(Required(xml, "levels")),
      pool_(supplies_),
      opening_(Required(xml, "opening_scene_positioner"), PLAIN_LAYER),
      topView_(Required(xml, "top_view_positioner"), PLAIN_LAYER),
      shop_(supplies_, juggler(), [this](bool byVideo) {
          gameInfo().soundMngr().PlayClickSound();
          ReturnToOpeningScene(!byVideo);
      }) {
    EnableLoadingPage = true;
}

void AnimalsHunterNew::Run() {
    shownBestScore_ = AnimalHunterInfo::GetBestScore();
    ShowTopView();
    ShowOpeningScene();
}

void AnimalsHunterNew::Stopped() {
    CloseScreen();
    topView_.CloseDialog();
    topView_.DisplayObjectsDictionary().clear();
    coinsCounter_ = nullptr;
}

void AnimalsHunterNew::ShowTopView() {
    coinsCounter_ = CoinsCounter::create();
    topView_.SetAtlas(supplies_.main.atlas());
    topView_.Init({{"back", [this] { OnBackClicked(); }}}, {{"coins_counter", coinsCounter_}});
    const auto findWayOut = [this] { RequiredObject(topView_.DialogPositioner(), "back"); };
    topView_.ShowDialog({.onLoadComplete = OrGiveUp(findWayOut),
                         .parentSprite = layerPtr(),
                         .playAnimation = true,
                         .enableTouchOnAllChilds = true});
}

void AnimalsHunterNew::NewScreen() {
    CloseScreen();
    screen_ = std::make_shared<Container>();
    layer().addChildAt(screen_, 0);
}

void AnimalsHunterNew::CloseScreen() {
    showing_.end();
    opening_.CloseDialog();
    shop_.Close();
    if (play_) std::exchange(play_, nullptr)->ExitGame();
    if (screen_) std::exchange(screen_, nullptr)->dispose();
}

// The opening screen

void AnimalsHunterNew::ShowOpeningScene() {
    NewScreen();
    supplies_.garden.Show(juggler(), showing_, *screen_);
    const auto toShop = OrGiveUp([this] { OnShopButtonClicked(); });
    opening_.SetAtlas(supplies_.main.atlas());
    opening_.Init({{"Play", OrGiveUp([this] { OnPlayButtonClicked(); })},
                   {"hammer_button", toShop},
                   {"hammer1", toShop}},
                  {}, {{"score", shownBestScore_}});
    opening_.ShowDialog({.onLoadComplete = [this] { OnOpeningLoadComplete(); },
                         .parentSprite = screen_,
                         .playAnimation = true});
}

void AnimalsHunterNew::OnOpeningLoadComplete() {
    shownBestScore_ = AnimalHunterInfo::GetBestScore();
    opening_.UpdateNumericField("score", shownBestScore_, true);
    const AssetsPositionerInfo& layout = opening_.DialogPositioner();
    const DisplayPtr button = layout.GetObjectAtPosition("hammer_button");
    const auto hammer = std::dynamic_pointer_cast<Image>(layout.GetObjectAtPosition("hammer1"));
    if (button && hammer) {
        const double longer = std::max(StageWidth(), StageHeight());
        button->setPlace(StageWidth() - button->width() - SHOP_RIGHT * longer,
                         StageHeight() - button->height() - SHOP_BOTTOM * longer);
        hammer->setTexture(supplies_.main.texture(AnimalHunterInfo::GetCurrentHammer()));
        CentreOn(*hammer, button->bounds().centre());
    }
    if (const DisplayPtr play = layout.GetObjectAtPosition("Play")) {
        const Tween pulse = juggler().tween(showing_, *play, PULSE_SECONDS, easeIn).repeat(0).reverse();
        pulse.width(play->width() / PULSE_SHRINK).height(play->height() / PULSE_SHRINK);
        pulse.x(play->x() + PULSE_SHIFT * play->width()).y(play->y() + PULSE_SHIFT * play->height());
    }
    if (isAdBannerAllowed()) gameInfo().ShowAdBanner();
}

void AnimalsHunterNew::OnPlayButtonClicked() {
    ReportStartEvent();
    gameInfo().ShowInterstitialAd();
    NewScreen();
    const GamePlay::Shell shell{.supplies = supplies_,
                                .levels = levels_,
                                .pool = pool_,
                                .coinsCounter = coinsCounter_,
                                .juggler = juggler(),
                                .mainJuggler = mainJuggler(),
                                .orGiveUp = OrGiveUp,
                                .reportCompletionEvent = [this] { ReportCompletionEvent(); },
                                .onExit = [this] { ReturnToOpeningScene(); }};
    play_ = std::make_unique<GamePlay>(shell, *screen_);
    play_->StartGame();
    gameInfo().soundMngr().PlayClickSound();
}

void AnimalsHunterNew::OnShopButtonClicked() {
    NewScreen();
    supplies_.garden.Show(juggler(), showing_, *screen_);
    shop_.Show(screen_, coinsCounter_);
    gameInfo().soundMngr().PlayClickSound();
}

// The way back

void AnimalsHunterNew::OnBackClicked() {
    gameInfo().soundMngr().PlayClickSound();
    if (play_) {
        ExitDialog::Show(run(), [this] {
            ShowOpeningScene();
            gameInfo().ShowInterstitialAd();
        });
    } else if (shop_.IsOpen()) {
        ReturnToOpeningScene();
    } else {
        GameBase::CurrentGame().LoadPreviousScene();
    }
}

void AnimalsHunterNew::ReturnToOpeningScene(bool showInterstetial) {
    if (showInterstetial) gameInfo().ShowInterstitialAd();
    ShowOpeningScene();
}

}  // namespace game::whack_levels
