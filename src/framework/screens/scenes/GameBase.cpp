#include "framework/screens/scenes/GameBase.h"

#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/offers/ItemsShop.h"
#include "framework/features/guide/Character.h"
#include "framework/features/hub/GameUtils.h"
#include "framework/features/promotion/MoreAppsPopup.h"
#include "framework/screens/scenes/SceneSequence.h"
#include "framework/stage/debug/StatisticsDisplay.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game {

namespace {

constexpr double WAIT_STEP = 0.1;  // seconds by which the wait for start-up assets grows

/// What the step throws is reported.
template <class Step>
bool Succeeds(Step&& step) {
    bool succeeded = false;
    runGuarded([&] { step(), succeeded = true; });
    return succeeded;
}

}  // namespace

GameBase& GameBase::CurrentGame() { return static_cast<GameBase&>(Screens::Current()); }

GameBase::GameBase(const Xml& dataXml, GameInfo& gameInfo, const SceneTable& table)
    : dataXml_(dataXml), gameInfo_(gameInfo), table_(table) {
    if (table.size == 0) throw Error("The number of scenes should be non zero.");
    gameUtils_ = std::make_shared<GameUtils>(dataXml_.child("game_utils"), gameInfo_, *this);
    gameInfo_.Globals()["GameUtils"] = gameUtils_;
    gameUtils_->Load(startUp_);
    gameInfo_.gameStage().frame.listen(steps_, [this] { StartUpStep(); });
}

GameBase::~GameBase() { gameInfo_.Globals().erase("GameUtils"); }

void GameBase::AddScene(std::unique_ptr<Scene> scene) {
    const unsigned id = scene->sceneId();
    if (id < table_.size || scenes_.contains(id))
        throw Error("The scene id " + std::to_string(id) + " is taken");
    scenes_[id] = std::move(scene);
}

void GameBase::StartUpStep() {
    switch (phase_) {
        case StartUp::hook:
            phase_ = StartUp::scenes;
            Pre_Scenes_Instantiation(dataXml_);
            break;
        case StartUp::scenes:
            if (nextSlot_ > 0 && IsSceneAvailable(nextSlot_ - 1) && scenes_[nextSlot_ - 1]->BuildSome()) {
                break;
            }
            if (nextSlot_ < table_.size) {
                const unsigned slot = nextSlot_++;  // a scene that can't be built leaves its slot empty
                scenes_[slot] = Instantiate_Scene(dataXml_, slot);
            } else {
                phase_ = StartUp::sounds;
            }
            break;
        case StartUp::sounds:
            phase_ = StartUp::waiting;
            gameInfo_.soundMngr().LoadGlobalSounds(startUp_, [this] { LoadStartScene(); });
            break;
        case StartUp::waiting:
            break;
    }
}

void GameBase::LoadStartScene() {
    steps_.end();
    if (!IsSceneAvailable(table_.start)) {
        Loop::current().exit(1);
        throw Error("The start scene can't be built");
    }
    Scene& start = *scenes_[table_.start];
    start.SetAttributes(Scene::ATTRIBUTE_VELNOR_ADS_POPUP_REQUIRED);
    watch_.Start(startUp_, [] { Loop::current().exit(1); });  // rather than a splash for ever
    const auto ready = [this, &start] {
        watch_.Stop();
        firstSceneReady_ = true;
        start.CheckFiles();
    };
    // Its sheets, too: the splash plays on meanwhile.
    start.Load(startUp_, [this, &start, ready] { start.LoadAtlasesAsync(startUp_, ready); });
}

bool GameBase::IsGameReady() const {
    return firstSceneReady_ && gameUtils_->IsLoaded() && gameInfo_.soundMngr().isCriticalSoundsReady();
}

void GameBase::ActivateStartScene() {
    if (IsMovePending() || currentIndex_ == table_.start) return;
    if (gameInfo_.setting().isMusicOn()) gameInfo_.musicMngr().Play();
    if (CurrentScene()) RemoveCurrentScene(true);
    history_.push_back(table_.start);
    ActivateScene(table_.start);
}

void GameBase::LoadStartupAssets() {
    startupAssetsLeft_ = static_cast<unsigned>(scenes_.size());
    for (const auto& entry : scenes_) {
        bool isAsked = false;
        if (entry.first != table_.start && entry.second) {
            runGuarded([&] {
                entry.second->LoadStartupAssets(startUp_, [this] { --startupAssetsLeft_; });
                isAsked = true;
            });
        }
        if (!isAsked) --startupAssetsLeft_;
    }
}

Scene* GameBase::CurrentScene() const {
    return currentIndex_ == NONE ? nullptr : scenes_.at(currentIndex_).get();
}

bool GameBase::IsSceneAvailable(unsigned sceneIndex) const {
    return scenes_.contains(sceneIndex) && scenes_.at(sceneIndex);
}

bool GameBase::Hosts(unsigned sceneIndex, const std::string& activityId) const {
    return IsSceneAvailable(sceneIndex) && scenes_.at(sceneIndex)->Hosts(activityId);
}

void GameBase::LoadNextScene() {
    if (!CanMove()) return;
    const unsigned target = NextSceneIndex(currentIndex_);
    if (Refuse(target)) return;
    if (target != currentIndex_) history_.push_back(target);
    MoveTo(target);
}

void GameBase::LoadCurrScene() {
    if (CanMove()) MoveTo(currentIndex_);
}

void GameBase::LoadPreviousScene(unsigned distance) {
    if (const auto flag = gameInfo_.Globals().find("DoubleBack");
        flag != gameInfo_.Globals().end() && flag->second.toText() == "true") {
        distance = 2;
        flag->second = false;
    }
    if (!CanMove()) return;
    const auto above = static_cast<unsigned>(history_.size() - 1);  // the first scene stays
    history_.resize(history_.size() - std::min(distance, above));
    MoveTo(history_.back());
}

void GameBase::LoadHomeScene() {
    if (!CanMove() || currentIndex_ == table_.home || Refuse(table_.home)) return;
    PopTo(table_.home);
    MoveTo(table_.home);
}

void GameBase::LoadPlayScene() {
    if (!CanMove()) return;
    const unsigned target = PlaySceneIndex();
    if (Refuse(target)) return;
    PopTo(target);
    MoveTo(target);
}

void GameBase::LoadScene(unsigned index, bool pushScene) {
    if (!IsSceneAvailable(index)) {
        ListenAgain();
        throw Error("Scene not found");
    }
    if (!CanMove()) return;
    if (pushScene) history_.push_back(index);
    MoveTo(index);
}

bool GameBase::Refuse(unsigned target) {
    if (IsSceneAvailable(target)) return false;
    ListenAgain();
    FirebaseWrapper::LogError("ActivateSceneError", "SceneId: " + std::to_string(target));
    return true;
}

void GameBase::ListenAgain() {
    Scene* scene = CurrentScene();
    if (!scene || IsMovePending()) return;
    scene->RemoveEventsListners();
    scene->AddEventsListners();
}

/// A scene that was not visited on the way comes on top.
void GameBase::PopTo(unsigned target) {
    const auto visited = std::find(history_.rbegin(), history_.rend(), target);
    if (visited == history_.rend()) {
        history_.push_back(target);
    } else {
        history_.erase(visited.base(), history_.end());
    }
}

void GameBase::MoveTo(unsigned target) {
    pendingIndex_ = target;
    move_.end();
    if (gameUtils_->loadingFunction().empty()) gameUtils_->AddLoadingAnimation();
    LoadPending();
}

void GameBase::LoadPending() {
    if (currentIndex_ == table_.start && startupAssetsLeft_ != 0) {
        waitDelay_ += WAIT_STEP;
        Loop::current().time().call(move_, waitDelay_, [this] { LoadPending(); });
        return;
    }
    waitDelay_ = WAIT_STEP;
    watch_.Start(move_, [this] { GiveUpMove(); });
    try {
        if (Scene* old = CurrentScene()) {
            old->RemoveEventsListners();
            old->UnloadUnneccessaryAssets();
        }
        // Not at once: the end of a load has taken its part of a round.
        const auto show = [this] { Loop::current().time().call(move_, 0, [this] { ShowPending(); }); };
        scenes_[pendingIndex_]->Load(move_,
                                     [this, show] { scenes_[pendingIndex_]->LoadAtlasesAsync(move_, show); });
    } catch (...) {
        GiveUpMove();
        throw;
    }
}

void GameBase::ShowPending() {
    // The way back is never barred.
    const bool isWayBack = std::ranges::count(historyBeforeMove_, pendingIndex_) > 0;
    if (!Succeeds([this] { scenes_[pendingIndex_]->CheckFiles(); }) && !isWayBack) return GiveUpMove();
    RemoveCurrentScene(currentIndex_ != pendingIndex_);
    watch_.Stop();
    fare_ = CoinsCounterState::Instance()->TakeHeld();
    ActivateScene(std::exchange(pendingIndex_, NONE));
    if (fare_ > 0) Loop::current().stores().flush();  // not before: a crash as it starts gives the fare back
}

void GameBase::RemoveCurrentScene(bool unload) {
    Scene& scene = *CurrentScene();
    Stage& stage = gameInfo_.gameStage();
    runGuarded([&] { scene.RemoveEventsListners(); });
    if (!Succeeds([&] { scene.RemoveSceneObjects(); })) stage.removeChildren();
    if (stage.childCount() > 0) runGuarded([] { FirebaseWrapper::LogError("NotAllSceneObjectRemoved"); });
    if (!unload) return;
    runGuarded([&] { scene.Unload(true); });
    Loop::current().clock().purge();
}

void GameBase::ActivateScene(unsigned index) {
    if (!IsSceneAvailable(index)) {
        return FirebaseWrapper::LogError("ActivateSceneError", "SceneId: " + std::to_string(index));
    }
    if (startupAssetsLeft_ == NONE && index == table_.start) LoadStartupAssets();
    currentIndex_ = index;
    LetFingersGo();
    historyBeforeMove_ = history_;
    PreSceneActivation(index);
    const bool isShown = Succeeds([&] { scenes_[index]->AddSceneObjects(); });
    const bool listens = Succeeds([&] { scenes_[index]->AddEventsListners(); });
    PostSceneActivation(index);
    if (!isShown || !listens) LeaveBrokenScene();
}

// Loads that fail. Their errors have been reported.

/// The present scene is still on the screen, and can be used on.
void GameBase::GiveUpMove() {
    const unsigned target = std::exchange(pendingIndex_, NONE);
    move_.end();
    if (target != NONE && target != currentIndex_) runGuarded([&] { scenes_[target]->Unload(true); });
    Scene* scene = CurrentScene();
    if (!scene) return;
    history_ = historyBeforeMove_;
    runGuarded([&] { scene->MoveGivenUp(); });
    ListenAgain();
    if (target == currentIndex_) LeaveBrokenScene();  // it has let go what it showed
    if (target != NONE && target == table_.gifts) gifts_.SceneFailed();
}

/// The first scene stays, and serves as well as it can.
void GameBase::LeaveBrokenScene() {
    ReturnFare();
    if (IsMovePending() || history_ == std::vector{currentIndex_}) return;
    if (history_.back() == currentIndex_) history_.pop_back();
    MoveTo(history_.back());
}

void GameBase::ReturnFare() {
    if (fare_ == 0) return;
    fareReturned.tell();  // the coins' flush writes what that changes
    EarnCoins(std::exchange(fare_, 0));
}

void GameBase::PostSceneActivation(unsigned /*sceneIndex*/) {
    if (Loop::current().device().debugger) StatisticsDisplay::Show(std::max(gameInfo_.scale(), 1.0));
}

// The device.

bool GameBase::BackButtonHandler() {
    gameInfo_.ReportEventWithParam("button", "hw_back");
    return AnswerBackKey();
}

bool GameBase::AnswerBackKey() {
    Scene* scene = CurrentScene();
    if (!scene) return true;
    if (startupAssetsLeft_ != 0 || IsMovePending() || !HWClickEnabled) return false;
    if (GlobalGameInfo::Instance().backKey().Press()) return false;
    if (!scene->BackButtonClicked()) return false;
    if (currentIndex_ == table_.start) return StartSceneKey();
    scene->RemoveEventsListners();
    if (dynamic_cast<SceneSequence*>(scene)) {
        // Its sub-scenes move by themselves; one that doesn't goes on listening.
        if (scene->BackButtonClicked()) ListenAgain();
        return false;
    }
    LoadPreviousScene(scene->HardwareBackButtonStepDistance());
    return false;
}

bool GameBase::StartSceneKey() {
    if (MoreAppsPopup* popup = gameInfo_.moreAppsPopup()) {
        if (popup->isAdActive()) {
            popup->RemoveAd();
            return false;
        }
        if (popup->isComing()) {  // the key waits for it
            Loop::current().time().call(waitingKey_.anew(), 0, [this] {
                if (AnswerBackKey()) Loop::current().exit();
            });
            return false;
        }
        if (popup->ShowAd(true, true)) return false;
    }
    Silence();
    if (AdWrapperInterface* ads = gameInfo_.adWrapper()) ads->DestoryBannerAd();
    gameInfo_.analyticsWrapper().StopSession();
    return true;
}

void GameBase::Silence() {
    gameInfo_.musicMngr().Stop();
    Loop::current().sounds().cutAll();
}

void GameBase::AppDeactiveHandler() {
    gameInfo_.analyticsWrapper().StopSession();
    Silence();
    if (Scene* scene = CurrentScene()) scene->Suspend();
    if (IFeedbackPopup* popup = gameInfo_.feedbackPopup()) popup->Suspend();
    if (AdWrapperInterface* ads = gameInfo_.adWrapper()) ads->Suspend();
    Character::instance().Suspend();
}

void GameBase::AppActiveHandler() {
    if (Scene* scene = CurrentScene()) {
        if (gameInfo_.setting().isMusicOn()) gameInfo_.musicMngr().Play();
        scene->Resume();
    }
    if (IFeedbackPopup* popup = gameInfo_.feedbackPopup()) popup->Resume();
    if (AdWrapperInterface* ads = gameInfo_.adWrapper()) ads->Resume();
    Character::instance().Resume();
}

// Rewards and changed settings.

void GameBase::OnShopPurchaseSuccess(ItemsShop& shopPopup, DisplayObject& /*clickedButton*/,
                                     const std::string& itemType, const std::string& /*itemValue*/) {
    if (itemType == "coins") shopPopup.OnCoinsPurchase();
    if (itemType == "spins") shopPopup.OnSpinsPurchase();
}

void GameBase::LanguageChanged() {
    gameInfo_.assets().LanguageChanged();
    for (const auto& [id, scene] : scenes_) {
        if (scene) scene->LanguageChanged();
    }
}

void GameBase::ReloadScene(Scene& scene, Scope& scope, std::function<void()> onLoadComplete) {
    reloaded_.Keep(scope, std::move(onLoadComplete));
    pendingIndex_ = currentIndex_;
    const auto ended = [this](bool isLoaded) {
        watch_.Stop();
        pendingIndex_ = NONE;
        reloaded_.Tell();
        if (!isLoaded) LeaveBrokenScene();
    };
    watch_.Start(move_.anew(), [ended] { ended(false); });
    runGuarded([&] { scene.Load(move_, [&scene, ended] { ended(Succeeds([&] { scene.CheckFiles(); })); }); });
}

void GameBase::SoundStateChanged() {
    gameInfo_.setting().SwitchSoundState();
    if (Scene* scene = CurrentScene()) scene->SoundStateChanged();
}

}  // namespace game
