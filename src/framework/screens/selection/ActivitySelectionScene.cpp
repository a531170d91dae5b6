#include "framework/screens/selection/ActivitySelectionScene.h"

#include "framework/features/activity/SelectedActivityInfo.h"
#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/guide/Character.h"
#include "framework/screens/scenes/GameBase.h"

namespace game {

namespace {

constexpr const char* PLACEMENT = "activity_selection";  // of its videos, and the name of its price list

/// Two cards lead to a screen of their own, where `globals` names one. Else NONE.
unsigned OwnScreen(Dictionary& globals, std::string_view card) {
    const Value scene = card == "rooms"     ? globals[GlobalVariables::ROOMS_SELECTION_SCENE_ID]
                        : card == "newcake" ? globals[GlobalVariables::CAKES_SELECTION_SCENE_ID]
                                            : Value();
    return scene.missing() ? NONE : static_cast<unsigned>(scene.toWhole());
}

// Keys of the store. Cards with one picture share the first two.
std::string NewKey(const SectionInfo& section) { return section.atlasItemInfo().name + "_isNEW"; }
std::string VideoKey(const SectionInfo& section) { return section.atlasItemInfo().name + "_isVideoWatched"; }
std::string PayKey(const SectionInfo& section) { return section.id() + "_next_pay_time"; }

void TakeOff(const SectionInfo& section, std::string_view badge) {
    if (const DisplayPtr shown = section.sprite()->childNamed(badge)) shown->dispose();
}

/// None without a texture.
ImagePtr ImageOfWidth(const TexturePtr& texture, double width) {
    if (!texture) return nullptr;
    const auto image = std::make_shared<Image>(texture);
    image->setSmoothing(Smoothing::trilinear);
    image->setScale(width / texture->width());
    return image;
}

}  // namespace

ActivitySelectionScene::ActivitySelectionScene(unsigned sceneId, const Xml& xml, GameBase& game,
                                               GameInfo& gameInfo, const Dictionary& activitiesMap)
    : SectionSelectionScene(sceneId, xml, game, gameInfo),
      store_(Loop::current().stores().named("ActivitySelectionScene")) {
    Value& shared = gameInfo.Globals()[GlobalVariables::ACTIVITES_MAP];
    if (!shared.isMap()) shared = activitiesMap_;
    for (const auto& [id, entry] : activitiesMap) {
        activitiesMap_.set(id, entry);
        shared.set(id, entry);
    }
    if (const Xml costs = xml.child("costs")) {
        costs_ = std::make_unique<ItemsCostManager>(PLACEMENT, costs);
        costs_->OpensGames = true;
    }
    game.fareReturned.listen(life_, [this] { store_.remove(paid_); });
}

ActivitySelectionScene::~ActivitySelectionScene() = default;

void ActivitySelectionScene::LoadContent(std::function<void()> onLoadComplete) {
    if (costs_) {
        costs_->Parse();
        Character::instance().SetCostManager(costs_.get());  // its tasks open games, and nobody pays there
    }
    SectionSelectionScene::LoadContent(std::move(onLoadComplete));
}

// What the cards wear. A badge without its picture is left out.

void ActivitySelectionScene::AddSceneObjects() {
    SectionSelectionScene::AddSceneObjects();
    for (const auto& section : sectionsInfo()) Decorate(*section);
    store_.flush();
    RefreshCostTags();
    refresh_.ticked.listen(visit(), [this] { RefreshCostTags(); });
    refresh_.start(visit());
    gameInfo().ShowInterstitialAd();
}

void ActivitySelectionScene::Decorate(SectionInfo& section) {
    if (costs_ && SceneBehind(section.id()) != NONE)
        costs_->AddCost(section.id(), section.sprite(), {&section.sectionClickTracker()});
    const unsigned type = section.entryType();
    if (type == EntryType::NEW && Remembered(NewKey(section), true).toBool()) AddNewSticker(section);
    if (type == EntryType::VIDEO || type == EntryType::VIDEO_COST) {
        const bool isWatched = Remembered(VideoKey(section), false).toBool();
        const ImagePtr sticker =
            type == EntryType::VIDEO && !isWatched ? CornerBadge(section, "watchVideo") : nullptr;
        if (sticker) section.sprite()->addChild(sticker);
    }
    if (type == EntryType::VIDEO_COST && section.Cost() == 0) AddVideoBadge(section);
    Remembered(PayKey(section), Loop::current().wallClock());
}

void ActivitySelectionScene::AddNewSticker(const SectionInfo& section) {
    const ImagePtr sticker = ImageOfWidth(AtlasTextureFromName(section.EntrySpritesheet(), "label_new"),
                                          section.sprite()->ownBounds().width / 2);
    if (!sticker) return;
    sticker->name = "newImage";
    section.sprite()->addChild(sticker);
}

void ActivitySelectionScene::AddVideoBadge(const SectionInfo& section) {
    const auto info = section.CostInfo();
    const AssetDimensions& card = section.atlasItemInfo().dim;
    const ImagePtr badge =
        info ? ImageOfWidth(AtlasTextureFromName(section.EntrySpritesheet(), info->texture), card.width / 2)
             : nullptr;
    if (!badge) return;
    badge->setPlace((card.width - badge->width()) / 2, card.height - badge->height() / 2);
    section.sprite()->addChild(badge);
}

ImagePtr ActivitySelectionScene::CornerBadge(const SectionInfo& section, const char* name) {
    const auto info = section.CostInfo();
    const TexturePtr texture = info ? AtlasTextureFromName(info->spritesheet, info->texture) : nullptr;
    if (!texture) return nullptr;
    const ImagePtr badge = ImageOfWidth(texture, texture->width() * gameInfo().scale());
    badge->name = name;
    return badge;
}

void ActivitySelectionScene::RefreshCostTags() {
    for (const auto& section : sectionsInfo()) {
        if (!IsPaymentDue(*section)) {
            TakeOff(*section, "cost");
        } else if (!section->sprite()->childNamed("cost")) {
            const auto tag = std::make_shared<Container>();
            tag->name = "cost";
            if (const ImagePtr image = CornerBadge(*section, "costImage")) tag->addChild(image);
            section->sprite()->addChild(tag);
        }
    }
}

// A tap on a card.

void ActivitySelectionScene::AddEventsListners() {
    SectionSelectionScene::AddEventsListners();
    if (!game().IsMovePending()) {
        paid_.clear();
        EarnCoins(CoinsCounterState::Instance()->TakeHeld());  // no game has opened for what is still held
    }
    if (!costs_) return;
    costs_->StopOriginalTrackers();
    costs_->StartTrackers();
}

void ActivitySelectionScene::RemoveEventsListners() {
    SectionSelectionScene::RemoveEventsListners();
    if (costs_) costs_->ClearTrackers();  // nobody pays for a game that can't open now
}

void ActivitySelectionScene::RemoveSceneObjects() {
    // Only now the game opens. Until here a kill gives the coins back.
    if (!paid_.empty()) store_.set(paid_, Loop::current().wallClock() + ACTIVITY_NEXT_PAY);
    SectionSelectionScene::RemoveSceneObjects();
}

/// Behind the shop nobody would see what the guide asks for.
void ActivitySelectionScene::OnMoreCoinsShowed() { Character::instance().Hush(true); }

void ActivitySelectionScene::OnMoreCoinsClosed() { Character::instance().Hush(false); }

void ActivitySelectionScene::SectionClicked(const DisplayPtr& obj) {
    if (game().IsMovePending()) return;  // begun by the guide or the back key: nothing would open
    SectionInfo& section = *sectionsInfo().Section(obj->name);
    if (section.isVelnorAd()) return VelnorAdClicked(section);
    PlayClickSound();
    RemoveEventsListners();
    ReportChoice(section);
    if (store_.get(NewKey(section)).toBool()) {
        TakeOff(section, "newImage");
        Write(NewKey(section), false);
    }
    if (!LeadsSomewhere(section.id())) return;  // before anything is paid
    if (store_.has(VideoKey(section)) && !store_.get(VideoKey(section)).toBool()) return AskForVideo(section);
    if (IsPaymentDue(section) && !Pay(section)) return AddEventsListners();
    GoToActivity(obj);
}

/// The ad service itself is asked: only it tells "no video now" from "no ads on this device".
void ActivitySelectionScene::AskForVideo(const SectionInfo& section) {
    const auto rewarded = [this, card = &section] {
        gameInfo().ReportRewardedVideoCompletion(PLACEMENT);
        TakeOff(*card, "watchVideo");
        Write(VideoKey(*card), false);  // the next play asks again
        GoToActivity(card->sprite());
    };
    const auto noVideo = [this] {
        gameInfo().adWrapper()->LoadRewardedVideo();
        AddEventsListners();
    };
    AdWrapperInterface* ads = gameInfo().adWrapper();
    if (ads && ads->HasRewardedVideo()) gameInfo().ReportRewardedVideoStart(PLACEMENT);
    if (!ads || !ads->ShowRewardedVideo(visit(), rewarded, noVideo, [this] { ListenUnlessLeaving(); })) {
        rewarded();
    }
}

bool ActivitySelectionScene::IsPaymentDue(const SectionInfo& section) const {
    return section.Cost() > 0 && store_.get(PayKey(section)).toNumber() <= Loop::current().wallClock();
}

/// With too few coins, the counter offers more.
bool ActivitySelectionScene::Pay(const SectionInfo& section) {
    const auto balance = CoinsCounterState::Instance();
    if (balance->Value() >= section.Cost()) {
        paid_ = PayKey(section);
        balance->Hold(section.Cost());
    }
    return SpendCoins(section.Cost());
}

// Where a card leads.

void ActivitySelectionScene::GoToActivity(const DisplayPtr& obj) {
    const std::string id = obj->name;
    if (game().IsMovePending() || !LeadsSomewhere(id)) return;
    Dictionary& globals = gameInfo().Globals();
    if (OwnScreen(globals, id) == NONE) {
        const bool isNamed = activitiesMap_[id].as<SelectedActivityInfo>()->updateSelectedActivityId;
        globals[GlobalVariables::SELECTED_ACTIVITY_ID] = isNamed ? Value(id) : Value();
    }
    if (lowerCase(xml().attribute("sub_activity")) == "true") globals["DoubleBack"] = true;
    game().LoadScene(SceneBehind(id), true);
}

unsigned ActivitySelectionScene::SceneBehind(const std::string& id) const {
    const unsigned own = OwnScreen(gameInfo().Globals(), id);
    if (own != NONE) return game().IsSceneAvailable(own) ? own : NONE;
    const auto entry = activitiesMap_[id].as<SelectedActivityInfo>();
    if (!entry) return NONE;
    const unsigned scene = entry->sceneId;  // which may lack the game
    const bool plays =
        entry->updateSelectedActivityId ? game().Hosts(scene, id) : game().IsSceneAvailable(scene);
    return plays ? scene : NONE;
}

/// If not, it says so and listens again.
bool ActivitySelectionScene::LeadsSomewhere(const std::string& id) {
    if (SceneBehind(id) != NONE) return true;
    ListenUnlessLeaving();
    FirebaseWrapper::LogError("ActivitySelectionScene", "No scene plays " + id);
    return false;
}

void ActivitySelectionScene::Write(const std::string& key, const Value& value) {
    store_.set(key, value);
    store_.flush();
}

/// The caller flushes.
Value ActivitySelectionScene::Remembered(const std::string& key, const Value& atFirst) {
    if (!store_.has(key)) store_.set(key, atFirst);
    return store_.get(key);
}

}  // namespace game
