#include "racing/selection/ItemSelectionScene.h"

#include "framework/base/utils/Required.h"
#include "framework/features/coins/CoinFlight.h"
#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "racing/GameScore.h"

namespace game {

namespace {

constexpr unsigned COINS_OF_VIDEO = 25;
constexpr unsigned LOCKED_TINT = 0x999999;

Point PlaceOf(const Dialog& dialog, const char* name) {
    const auto position = dialog.DialogPositioner().GetAssetPosition(name);
    return position ? Point{position->dim.x, position->dim.y} : Point{};
}

Tween FadeAlongCurve(Clock& clock, Scope& scope, Image& coin, Point to, double seconds) {
    coin.setAlpha(0);
    clock.tween(scope, coin, 0.4 * seconds).alpha(1);
    clock.tween(scope, coin, 0.2 * seconds).alpha(0).delay(0.8 * seconds);
    clock.tween(scope, coin, seconds).x(to.x);
    return clock.tween(scope, coin, seconds, easeInOutBack).y(to.y);
}

}  // namespace

ItemSelectionScene::ItemSelectionScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo)
    : ChallengesSliderScene(id, xml, game, gameInfo),
      itemType_(xml.attribute("item_type")),
      confirmation_(Required(xml, "purchase_confirmation_dialog")),
      notEnoughCoins_(Required(xml, "insufficient_coins_count_dialog")),
      layout_(xml.child("scene_layout"), {.blocking = false, .bgQuadClosing = false}) {}

void ItemSelectionScene::Init() {
    ChallengesSliderScene::Init();
    RequireSheet();
    const Xml costs = xml().child("items_costs_info");
    costs_ = listFrom(costs.attribute("costs"));
    tagPrefix_ = costs.attribute("texture_prefix");
    isPaidByVideo_ = costs.attribute("payment_method") == "video";
    if (costs_.size() < numChallenges()) throw Error(name() + ": items_costs_info lacks costs");
    if (itemType_ == "vehicle")
        gameInfo().Globals()["num_vehicles"] = numChallenges();  // the race needs them

    for (Dialog* popup : {&confirmation_, &notEnoughCoins_}) {
        popup->Centralize();
        popup->Init({}, {}, {}, [this](const DisplayPtr& control) { GeneralHandler(control->name); });
    }
    GameScore::Instance().Coins().Land();  // what the last run left in the air
    layout_.Init({}, {}, {{"coins_count", GameScore::Instance().TotalNumOfCoins()}});
    flightStart_ = PlaceOf(notEnoughCoins_, "rewarded_video_btn");
    flightEnd_ = PlaceOf(layout_, "coins_count");
    coinSound_ = gameInfo().soundMngr().AddXmlSound(Required(xml(), "coin_sound"), virtualSceneId());
}

bool ItemSelectionScene::IsLocked(unsigned index) const {
    const GameScore score = GameScore::Instance();
    if (itemType_ == "vehicle") return !GameScore::Holds(score.UnlockedVeciclesIndexes(), index);
    if (itemType_ == "map") return !GameScore::Holds(score.UnlockedMapsIndexes(), index);
    return true;
}

// The visit

void ItemSelectionScene::AddSceneObjects() {
    ChallengesSliderScene::AddSceneObjects();
    const IconBaseControl* back = GetControl("back_button");
    if (const DisplayPtr icon = back ? back->icon() : nullptr; icon && icon->parent())
        icon->parent()->addChild(icon);  // above the cards

    for (Dialog* dialog : {&confirmation_, &notEnoughCoins_, &layout_}) dialog->SetAtlas(GridAtlas());
    layout_.ShowDialog();
    ShowCoins();
}

void ItemSelectionScene::UpdateChallengesSprites(const Sprites& cards) {
    for (unsigned i = 0; i < cards.size(); ++i) {
        if (!IsLocked(i)) continue;
        if (isPaidByVideo_) {
            const auto picture = std::dynamic_pointer_cast<Image>(cards[i]->children().back());
            if (picture) picture->setTint(LOCKED_TINT);
        }
        const std::string mark = isPaidByVideo_ ? "watch_video" : tagPrefix_ + costs_[i];
        const TexturePtr texture = GridAtlas()->texture(mark);
        if (!texture) throw Error(name() + ": its sheet has no picture " + mark);
        cards[i]->addChild(std::make_shared<Image>(texture));
    }
}

void ItemSelectionScene::RemoveSceneObjects() {
    for (Dialog* dialog : {&confirmation_, &notEnoughCoins_, &layout_}) dialog->CloseDialog();
    ChallengesSliderScene::RemoveSceneObjects();
}

// Taps

void ItemSelectionScene::ChallengeClicked(const DisplayPtr& card) {
    const std::optional<unsigned> index = ChallengeIndex(card);
    if (!index) return;
    if (IsLocked(*index)) return LockedItemClicked(*index);
    if (itemType_ == "vehicle") GameScore::Instance().SetSelectedCar(*index);
    gameInfo().analyticsWrapper().LogEvent(itemType_ + "_unlocked_item_clicked",
                                           {{"id", std::to_string(*index)}});
    ChallengesSliderScene::ChallengeClicked(card);
}

void ItemSelectionScene::LockedItemClicked(unsigned index) {
    clickedItemIndex_ = index;
    gameInfo().analyticsWrapper().LogEvent(itemType_ + "_locked_item_clicked",
                                           {{"id", std::to_string(index)}});
    PlayClickSound();
    if (isPaidByVideo_) return ShowRewardedVideo();
    Dialog::Showing showing{.wayOut = "exit_btn"};
    if (GameScore::Instance().TotalNumOfCoins() >= Price(index)) return confirmation_.ShowDialog(showing);
    if (!GameInfo::gloablGameInfo().HasRewardedVideo()) showing.hiddenPositions = {"rewarded_video_btn"};
    notEnoughCoins_.ShowDialog(showing);
}

void ItemSelectionScene::GeneralHandler(const std::string& control) {
    if (control == "exit_btn") {
        PlayClickSound();
        confirmation_.CloseDialog();
        notEnoughCoins_.CloseDialog();
    } else if (control == "accept_btn") {
        PlayClickSound();
        confirmation_.CloseDialog();
        Buy(clickedItemIndex_);
    } else if (control == "rewarded_video_btn") {
        PlayClickSound();
        ShowRewardedVideo();
    }
}

void ItemSelectionScene::Buy(unsigned index) {
    const GameScore score = GameScore::Instance();
    if (!IsLocked(index) || score.TotalNumOfCoins() < Price(index)) return;
    itemType_ == "vehicle" ? score.UnlockVecicle(index, Price(index)) : score.UnlockMap(index, Price(index));
    Container& card = *ChallengeSprite().at(index);
    card.removeChildAt(card.childCount() - 1);  // its price
    layout_.UpdateNumericField("coins_count", score.TotalNumOfCoins(), true);
}

// Coins for a video

void ItemSelectionScene::ShowRewardedVideo() {
    AdWrapperInterface* ads = gameInfo().adWrapper();
    if (!ads) return;
    ads->ShowRewardedVideo(film_, [this] {
        gameInfo().analyticsWrapper().LogEvent("rewarded_videos_completed_items_page");
        // Told late, it may find the child on the other screen that shows them, or on none.
        if (auto* shown = dynamic_cast<ItemSelectionScene*>(game().CurrentScene()))
            return shown->AnimateCoins();
        GameScore::Instance().Coins().Increase(COINS_OF_VIDEO);
    });
}

void ItemSelectionScene::AnimateCoins() {
    const auto flight =
        CoinFlight::Launch(visit(), {.texture = GridAtlas()->texture("coin_1"),
                                     .coins = COINS_OF_VIDEO,
                                     .from = flightStart_,
                                     .to = flightEnd_,
                                     .purse = std::make_shared<Purse>(GameScore::Instance().Coins()),
                                     .scale = gameInfo().scale(),
                                     .path = FadeAlongCurve});
    flight->landed.listen(visit(), [this] { CoinAnimationComplete(); });
    flight->ended.listen(visit(), [this] { ShowCoins(); });
}

void ItemSelectionScene::CoinAnimationComplete() {
    ShowCoins();
    gameInfo().soundMngr().PlaySound(coinSound_);
}

void ItemSelectionScene::ShowCoins() {
    layout_.UpdateNumericField("coins_count", GameScore::Instance().TotalNumOfCoins());
}

}  // namespace game
