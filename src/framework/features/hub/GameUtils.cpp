// How the hub is built and loaded. What it does for others is in GameUtilsServices.cpp.
#include "framework/features/hub/GameUtils.h"

#include "framework/base/utils/Required.h"
#include "framework/features/coins/EntryFee.h"
#include "framework/features/coins/PriceLists.h"
#include "framework/features/coins/offers/WatchVideoActivity.h"
#include "framework/features/coins/offers/WatchVideoFeedbackPopup.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/ActivitySelectionDialog.h"
#include "framework/features/hub/BitmapOverlay.h"
#include "framework/features/hub/BonusPlayer.h"
#include "framework/features/hub/FireworkShow.h"
#include "framework/features/hub/PopupsCollection.h"
#include "framework/features/hub/RateUsDialog.h"
#include "framework/features/hub/StarBursts.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/supplies/LoadingPage.h"
#include "framework/features/supplies/SharedSounds.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"
#include "framework/stage/widgets/ClipGroup.h"

namespace game {

namespace {

template <class Piece, class... Args>
std::unique_ptr<Piece> IfGiven(const Xml& element, Args&&... args) {
    return element ? std::make_unique<Piece>(element, args...) : nullptr;
}

}  // namespace

GameUtils* GameUtils::instance() { return static_cast<GameUtils*>(Supplies::instance()); }

GameUtils::GameUtils(const Xml& xml, GameInfo& gameInfo, Screens& screens, unsigned activitySceneIndex)
    : Supplies(xml, gameInfo.soundMngr()), gameInfo_(gameInfo) {
    gameInfo_.Globals()[GlobalVariables::GAME_UTILS_LOADED] = false;
    runGuarded([this] {  // without them the app goes on
        fireworks_ = IfGiven<FireworkShow>(xml_.child("firework_animation"), sounds_->fireworks);
    });
    bonus_ = std::make_unique<BonusPlayer>(xml_.child("animation_activities"), gameInfo_);
    stars_ = std::make_unique<StarBursts>(xml_.child("stars_spritesheet"));
    activitySelection_ = IfGiven<ActivitySelectionDialog>(xml_.child("activities_popup_dialog_positioner"),
                                                          screens, activitySceneIndex);
    entryFee_ = std::make_unique<EntryFee>(xml_.child("activity_popup"));
    overlay_ = std::make_unique<BitmapOverlay>();
    if (xml_.child("rate_us_dialog")) rateUs_ = std::make_shared<RateUsDialog>();
    if (const Xml prompt = xml_.child("in_app_rate")) RateWrapper::instance().Init(prompt);
    videoOffer_ = IfGiven<WatchVideoFeedbackPopup>(xml_.child("watch_video_feedback_popup"));
    multiplier_ = IfGiven<WatchVideoActivity>(xml_.child("watch_video_activity"));
    popups_ = std::make_unique<PopupsCollection>();
    popups_->Init(xml_.child("popups_collection"));
    priceLists_ = IfGiven<PriceLists>(xml_.child("cost"));
    if (priceLists_) {
        for (const auto& [id, sheet] : priceLists_->sheets())
            sheets_[id] = std::make_unique<AtlasLoader>(RequiredText(sheet, "path"));
    }
    if (const Xml guide = xml_.child("character")) Character::instance().Init(guide);
}

GameUtils::~GameUtils() = default;

// Loading

void GameUtils::Load(Scope& scope, Done onLoadComplete) {
    if (IsLoaded()) return AddLoadCompleteListener(scope, std::move(onLoadComplete));
    if (onLoadComplete) asked_.listen(scope, std::move(onLoadComplete));
    if (!steps_.empty()) return;
    PlanLoad();
    LoadFrom(0);
}

void GameUtils::AddLoadCompleteListener(Scope& scope, Done onLoadComplete) {
    if (!onLoadComplete) return;
    if (IsLoaded()) return onLoadComplete();
    loaded_.listen(scope, std::move(onLoadComplete));
}

bool GameUtils::IsLoaded() const { return gameInfo_.Globals()[GlobalVariables::GAME_UTILS_LOADED].toBool(); }

void GameUtils::PlanLoad() {
    const auto load = [this](auto* piece) {
        if (piece) steps_.push_back([this, piece](Done next) { piece->Load(loading_, std::move(next)); });
    };
    const auto then = [this](const Done& act) {
        steps_.push_back([act](const Done& next) {
            act();
            next();
        });
    };

    load(loadingPage_->sheet.get());
    load(sounds_.get());
    load(gameInfo_.parentsControl());
    for (const auto& [id, sheet] : sheets_) load(sheet.get());
    if (priceLists_) {
        for (const auto& sheet : priceLists_->sheets())
            then([this, id = sheet.first] { priceLists_->Price(id, sheets_.at(id)->Atlas()); });
    }
    for (const auto& [id, particle] : particles_) load(particle.get());
    load(coinsSheet_.get());
    load(entryFee_->sheet.get());
    if (xml_.child("character") && Character::instance().Initialized()) load(&Character::instance());
    if (clips_) then([this] { clips_->Load(loading_); });  // nobody waits for them
    load(stars_.get());
}

void GameUtils::LoadFrom(std::size_t step) {
    if (step == steps_.size()) return Loaded();
    const auto isOver = std::make_shared<bool>(false);
    const Done next = [this, step, isOver] {
        if (!std::exchange(*isOver, true)) LoadFrom(step + 1);
    };
    try {
        steps_[step](next);
    } catch (...) {  // the start of the app waits for the last step
        reportUncaughtError();
        next();
    }
}

void GameUtils::Loaded() {
    if (asked_.heard()) {
        asked_.tell();
        asked_.dropAll();
        RemoveLoadingAnimation();
    }
    gameInfo_.Globals()[GlobalVariables::GAME_UTILS_LOADED] = true;
    loaded_.tell();
    loaded_.dropAll();
    gameInfo_.gameStage().send("gameutils_load_complete");
}

void GameUtils::Unload() {
    loading_.end();
    RemoveLoadingAnimation();
    entryFee_->Close();
    sounds_->Unload();
    if (ParentsControl* gate = gameInfo_.parentsControl()) gate->Unload();
    for (auto* sheet : {&loadingPage_->sheet, &coinsSheet_, &entryFee_->sheet})
        if (*sheet) std::exchange(*sheet, nullptr)->Unload();
    for (const auto& [id, sheet] : std::exchange(sheets_, {})) sheet->Unload();
    stars_->Unload();
}

}  // namespace game
