#include "activities/laundry/NewWasherActivity.h"

#include <cmath>

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/Corners.h"
#include "activities/common/endings/HubEndOffer.h"
#include "activities/laundry/BuiltInLayouts.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/screens/scenes/GameBase.h"

namespace game::laundry {

namespace {

constexpr double GUIDE_HEIGHT = 0.8;  // of the stage's
constexpr double HOME_IN_CLOSET = 0.9;
constexpr double PARTY_SECONDS = 2;

void GoBack() { GameBase::CurrentGame().LoadPreviousScene(); }

/// One without a name tells that the dialog can't be shown.
void FeedbackHandler(const DisplayPtr& button) {
    if (button->name.empty() || button->name == "exit" || button->name == "done") GoBack();
}

}  // namespace

NewWasherActivity::NewWasherActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_HAS_AD_BANNER),
      sheet_(needs().Sheet(xml, "spritesheet_path")),
      ironingSheet_(needs().Sheet("activities/washer/stage_3/stage_3")),
      feedbackSheet_(needs().Sheet("activities/washer/feedback/feedback_dialog")),
      sounds_(needs(), xml),
      particles_(needs()),
      home_(LayoutOf(xml, "btn_home"), sheet_),
      background_(LayoutOf(xml, "background"), sheet_),
      heap_(LayoutOf(xml, "dividing_scene"), sheet_),
      shelf_(LayoutOf(xml, "partial_dividing_scene"), sheet_),
      machine_(LayoutOf(xml, "washing_machine"), sheet_),
      garden_(LayoutOf(xml, "clothes_hanging_scene")),
      board_(LayoutOf(xml, "before_ironing_phase"), ironingSheet_),
      table_(LayoutOf(xml, "ironing_phase"), ironingSheet_),
      closet_(LayoutOf(xml, "closet_phase")),
      victory_(LayoutOf(xml, "feedback_dialog")) {
    for (Layout* layout : {&home_, &background_, &heap_, &shelf_, &machine_})
        needs().Chosen([layout]() -> Needs& { return layout->needs(); });
    EnableLoadingPage = true;
}

void NewWasherActivity::Run() {
    ReportStartEvent();
    MoveIn();
    StartSortingPhase();
    Character::instance().SetY(GUIDE_HEIGHT * StageHeight());
    Character::instance().PlaySound("lets_sort_clothes");
}

void NewWasherActivity::Stopped() {
    if (!now_) return;
    if (now_->feedbackDialog) now_->feedbackDialog->CloseDialog();
    now_.reset();
}

void NewWasherActivity::MoveIn() {
    const auto rooms = std::make_shared<Container>();
    layer().addChild(rooms);
    home_.Show(run(), layer(), {"basket_top_mask", "full_basket_mask"});
    const CoinsCounterPtr counter = CoinsCounter::create();
    PlaceCoinsCounter(*counter);
    layer().addChild(counter);
    const ImagePtr backBtn = home_["btn_home"];
    PlaceBackButton(*backBtn);
    OnTap(run(), backBtn, [this] { BackButtonClicked(); });

    now_.reset(new Play{.house = {.clock = juggler(),
                                  .sounds = sounds_,
                                  .particles = particles_,
                                  .rooms = rooms,
                                  .coinsCounter = counter,
                                  .basketMask = home_.Make("basket_top_mask")->texture(),
                                  .basketFullMask = home_.Make("full_basket_mask")->texture(),
                                  .hintManager = std::make_unique<HintManager>(
                                      sheet_.texture("hand_pointer"), 1, NONE, std::nullopt, layerPtr()),
                                  .orGiveUp = OrGiveUp},
                        .backBtn = backBtn});
}

void NewWasherActivity::BackButtonClicked() {
    ExitDialog::Show(run(), [this] {
        onAnimComplete();
        gameInfo().ShowInterstitialAd();
    });
}

// The chain

void NewWasherActivity::StartSortingPhase() {
    const double overlap =
        bannerHeight() > 0 ? std::trunc(heap_.lowestEdge() - (StageHeight() - bannerHeight())) : 0;
    for (Layout* layout : {&heap_, &shelf_, &machine_}) layout->Raise(std::max(overlap, 0.0));
    ReportStartPhase("sorting");
    now_->sorting.emplace(now_->house, SortingPhase::Room{background_, heap_, shelf_},
                          OrGiveUp([this](const BasketPtr& basket, const Wash& wash) {
                              now_->wash = wash;
                              StartWashingPhase(basket);
                          }));
}

void NewWasherActivity::StartWashingPhase(const BasketPtr& basket) {
    ReportStartPhase("washing");
    now_->washing.emplace(now_->house, shelf_, machine_, basket, [this] { StartClothesHangingScene(); });
}

void NewWasherActivity::StartClothesHangingScene() {
    ReportStartPhase("drying");
    ReportDryingPhase("start");
    LoadPhase(garden_.needs(), [this] { ClothesHangigSceneLoaded(); });
}

void NewWasherActivity::ClothesHangigSceneLoaded() {
    now_->drying.emplace(now_->house, garden_, now_->wash, [this] { StartBeforeIroningPhase(); });
    now_->washing.reset();
    now_->sorting.reset();
}

void NewWasherActivity::StartBeforeIroningPhase() {
    ReportStartPhase("prepare_for_ironing");
    LoadPhase(board_.needs(), [this] {
        now_->preparing.emplace(now_->house, board_, now_->wash, [this](const Wash& wash) {
            now_->wash = wash;
            StartIroningPhase();
        });
        now_->drying.reset();
        garden_.Close();
    });
}

void NewWasherActivity::StartIroningPhase() {
    ReportStartPhase("ironing");
    LoadPhase(table_.needs(), [this] {
        std::deque<ImagePtr> garments;
        for (const std::string& name : now_->wash.garments) garments.push_back(board_.Make(name));
        now_->ironing.emplace(now_->house, table_, garments, now_->backBtn->bounds().bottom(),
                              [this] { StartClosetPhase(); });
        now_->preparing.reset();
        board_.Close();
    });
}

void NewWasherActivity::StartClosetPhase() {
    ReportStartPhase("hanging_in_closet");
    gameInfo().HideAdBanner();
    LoadPhase(closet_.needs(), [this] { ClosetLoaded(); });
}

void NewWasherActivity::ClosetLoaded() {
    LoadPhase(board_.needs(), [this] { IronedClothesLoaded(); });
}

void NewWasherActivity::IronedClothesLoaded() {
    std::vector<DisplayPtr> garments;
    for (const std::string& name : now_->wash.garments) garments.push_back(board_.Make(name));
    now_->closet.emplace(now_->house, closet_, garments, OrGiveUp([this] { Finish(); }));
    now_->backBtn->setScale(HOME_IN_CLOSET * now_->backBtn->scale());
    now_->ironing.reset();
    table_.Close();
}

// The end. It waits on the clock that stands while the child is asked whether to leave.

void NewWasherActivity::Finish() {
    ReportCompletionEvent();
    if (HubHasEndOffer()) {
        juggler().call(run(), PARTY_SECONDS,
                       [this] { ShowHubEndOffer(run(), "washer", now_->house.coinsEarned, GoBack); });
        return;
    }
    now_->feedbackSound = gameInfo().soundMngr().PlayFeedbackSound();
    CreateFeedbackDialog();
    juggler().call(run(), PARTY_SECONDS, [this] { now_->feedbackDialog->ShowDialog(); });
}

void NewWasherActivity::CreateFeedbackDialog() {
    FeedbackDialog& dialog =
        now_->feedbackDialog.emplace(victory_, now_->house.coinsCounter, FeedbackHandler);
    dialog.updateNumericField("drop_count", static_cast<double>(now_->wash.garments.size()));
    dialog.updateNumericField("coins_count", now_->house.coinsEarned);
    dialog.SetAtlas(feedbackSheet_.atlas());
}

}  // namespace game::laundry
