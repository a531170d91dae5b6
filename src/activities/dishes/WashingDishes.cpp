#include "activities/dishes/WashingDishes.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/Corners.h"
#include "activities/common/endings/CentreLoneExit.h"
#include "activities/common/endings/FulfilTask.h"
#include "activities/common/endings/HubEndOffer.h"
#include "activities/dishes/Layouts.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/screens/scenes/GameBase.h"

namespace game::dishes {

namespace {

constexpr const char* STORES = "washing_dishes";  // begins the names of those for lives and prices
constexpr unsigned LIVES = 3, BUBBLES = 10;
constexpr Point LIVES_BOX = {240, 50};
constexpr double LIVES_SCALE = 0.8;
constexpr double GUIDE_LEVEL = 0.1;  // of the stage's height

/// Numbers come at the left of their fields.
void CentreResult(const AssetsPositionerInfo& layout) {
    for (const char* field : {"success", "fail", "coins"}) {
        const AssetsPositionerInfo::Position position = layout.GetAssetPosition(field);
        if (const DisplayPtr number = position ? position->image() : nullptr)
            number->setX(position->dim.x + (position->dim.width - number->width()) / 2);
    }
    CentreLoneExit(layout);
}

}  // namespace

WashingDishes::WashingDishes(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_HAS_AD_BANNER |
                                                  ANIMATION_LEAVES_ADS_TO_HOST),
      xml_(xml),
      kit_(needs(), xml) {
    EnableLoadingPage = true;
    if (const Xml costs = xml.child("costs")) itemsCostManager_.emplace(STORES, costs);
}

void WashingDishes::LoadContent(std::function<void()> onLoadComplete) {
    if (itemsCostManager_) itemsCostManager_->Parse();
    onLoadComplete();
}

void WashingDishes::Run() {
    ReportStartEvent();
    hintManager_.emplace(GameUtils::instance()->HandPointer(), 1, NONE, std::nullopt, layerPtr());
    story_.emplace(kit_, juggler(), layer(), OrGiveUp([this] { ShowOptions(); }));
    AddBackButton();
    AddCoinsCounter();
    // The guide rises by a banner's height, and would stand on the counter.
    Character::instance().SetY(GUIDE_LEVEL * StageHeight() + gameInfo().currentBannerHeight());
    Character::instance().PlaySound("lets_help_wash_dishes");
}

void WashingDishes::Stopped() {
    EndPlay();
    story_.reset();
    hintManager_.reset();
    now_ = {};
}

// The top controls

void WashingDishes::AddCoinsCounter() {
    const CoinsCounterPtr counter = now_.coinsCounter = CoinsCounter::create();
    PlaceCoinsCounter(*counter);
    layer().addChild(counter);
}

void WashingDishes::AddBackButton() {
    const ImagePtr home = now_.backBtn = kit_.atlas.MakeImage("home_page");
    PlaceBackButton(*home);
    layer().addChild(home);
    OnTap(run(), home, [this] { BackButtonHandler(); });
}

void WashingDishes::AddLives() {
    const double scale = DesignScale();
    const auto lives = now_.livesControl =
        std::make_shared<LivesControl>(STORES, kit_.atlas.texture("heart_2"), kit_.atlas.texture("heart_1"),
                                       LIVES, LIVES_BOX.x * scale, LIVES_BOX.y * scale);
    const Rect home = now_.backBtn->bounds(), counter = now_.coinsCounter->bounds();
    lives->name = "lives";
    lives->setScale(LIVES_SCALE);
    lives->setPlace((home.right() + counter.x - LIVES_SCALE * LIVES_BOX.x * scale) / 2,
                    home.y + counter.height / 3);
    lives->Reset();
    layer().addChild(lives);
}

// The choice

void WashingDishes::ShowOptions() {
    optionsDlg_.emplace(OptionsLayout(), Dialog::Settings{.bgQuadClosing = false});
    optionsDlg_->SetAtlas(kit_.atlas.atlas());
    if (itemsCostManager_)
        optionsDlg_->SetItemsCostManager(&*itemsCostManager_, GameUtils::instance()->CoinsAtlas());
    optionsDlg_->Init({{"hand_wash", OrGiveUp([this] { HandWashClicked(); })},
                       {"dish_washer", OrGiveUp([this] { DishWasherClicked(); })}});
    // The choice has no way out of its own, so the back button stays above it.
    optionsDlg_->ShowDialog({.onLoadComplete = [this] { layer().addChild(now_.backBtn); },
                             .parentSprite = layerPtr(),
                             .playAnimation = true});
}

void WashingDishes::HandWashClicked() {
    Play play = BeginWay();
    gameInfo().flurry().LogEvent("hand_wash_clicked");
    const auto all = static_cast<unsigned>(
        std::min(kit_.atlas.textures("dirty_dishes").size(), kit_.atlas.textures("clean_dishes").size()));
    constexpr unsigned FEWEST = HandWash::FEWEST_DISHES;
    if (dishesToClean_ == 0 || all < FEWEST)
        dishesToClean_ = std::min(FEWEST, all);
    else
        dishesToClean_ = static_cast<unsigned>(Utils::RandomRange(FEWEST, all));
    handWash_.emplace(std::move(play), dishesToClean_, now_.backBtn->bounds().bottom());
}

void WashingDishes::DishWasherClicked() { dishWasher_.emplace(BeginWay()); }

Play WashingDishes::BeginWay() {
    optionsDlg_->CloseDialog();
    gameInfo().soundMngr().PlayClickSound();
    story_.reset();
    const auto scene = std::make_shared<Container>();
    layer().addChildAt(scene, 0);
    AddLives();
    return {.kit = kit_,
            .clock = juggler(),
            .scene = *scene,
            .layer = layer(),
            .counter = *now_.coinsCounter,
            .lives = *now_.livesControl,
            .hint = *hintManager_,
            .tally = now_.tally,
            .startBubbles = OrGiveUp([this] { StartBubbles(); }),
            .showResults = OrGiveUp([this](bool success) { ShowResults(success); })};
}

// The end

void WashingDishes::StartBubbles() {
    FulfilTask();
    const auto count = [this] {
        now_.tally.coins += bubbles_->CollectedCoins();
        ShowResults(true);
    };
    bubbles_.emplace(juggler(), run(), kit_.atlas.atlas(), BUBBLES, now_.coinsCounter, OrGiveUp(count));
    bubbles_->Start({0, 6, 3, 1});
}

void WashingDishes::ShowResults(bool success) {
    ReportCompletionEvent();
    ReportCompletionStatus(success);
    if (success && HubHasEndOffer())
        return ShowHubEndOffer(run(), "wash_dishes", now_.tally.coins, [this] { finishHandler(); });

    success ? gameInfo().soundMngr().PlayFeedbackSound() : kit_.fail.Play();
    result_.emplace(Required(xml_, success ? "success_feedback" : "fail_feedback"), now_.coinsCounter,
                    [this] { finishHandler(); });
    result_->updateNumericField("success", now_.tally.successDishes);
    result_->updateNumericField("fail", now_.tally.failedDishes);
    result_->updateNumericField("coins", now_.tally.coins);
    result_->SetAtlas(kit_.washerAtlas.atlas());
    FeedbackDialog::Showing showing = {.onLoadComplete = [this] { CentreResult(result_->GetPositioner()); }};
    if (!success) showing.onRewardedHanlder = [this] { failRewardedHandler(); };
    result_->ShowDialog(std::move(showing));
}

void WashingDishes::failRewardedHandler() {
    now_.livesControl->Increment();
    handWash_ ? handWash_->PickDish() : dishWasher_->PickWasherDish();
}

void WashingDishes::finishHandler() { GameBase::CurrentGame().LoadPreviousScene(); }

// Leaving

void WashingDishes::BackButtonHandler() {
    ExitDialog::Show(run(), [this] { onExitClicked(); });
}

void WashingDishes::onExitClicked() {
    EndPlay();
    GameBase::CurrentGame().LoadPreviousScene();
    gameInfo().ShowInterstitialAd();
}

void WashingDishes::EndPlay() {
    if (optionsDlg_) optionsDlg_->CloseDialog();
    if (result_) result_->CloseDialog();
    optionsDlg_.reset();
    result_.reset();
    bubbles_.reset();
    handWash_.reset();
    dishWasher_.reset();
}

}  // namespace game::dishes
