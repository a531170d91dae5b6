/*
 * Runs the start of the app as a chain: the splash calls LoadDataXml when it is ready, that reads
 * data.xml, and MakeGame builds the shared state and, a moment later, the game. Meanwhile
 * readiness_ ticks, and Tick waits until the game is ready and the splash animation is done before
 * it gives way to the first scene. What belongs only to the start hangs on starting_; the device's
 * notices and keys hang on life_ and go on afterwards.
 */
#include "framework/app/start/GameRoot.h"

#include "engine/host/SystemEvents.h"
#include "framework/app/splash/Brisel.h"
#include "framework/app/splash/PlomaSplash.h"
#include "framework/app/splash/TambuSplash1.h"
#include "framework/app/splash/VelnorTiger.h"
#include "framework/base/utils/DebugLog.h"
#include "framework/features/info/GameInfo.h"
#include "framework/screens/scenes/GameBase.h"

namespace game {

GameRoot::GameRoot(AppInput appInput, unsigned appId, std::vector<unsigned> appsWeights,
                   AppDevelopers appDeveloper)
    : appInput_(std::move(appInput)),
      appId_(appId),
      appsWeights_(std::move(appsWeights)),
      appDeveloper_(appDeveloper) {
    Loop& loop = Loop::current();
    loop.returned.listen(life_, [this] {
        if (game_) game_->AppActiveHandler();
    });
    loop.left.listen(life_, [this] {
        if (game_) game_->AppDeactiveHandler();
    });
    loop.listenToKeys(life_, 0, [this](Key& key) { HearKey(key); });
    // onReady uses splash_, so it must not run before this assignment is done.
    splash_ = MakeSplash();
    readiness_.ticked.listen(starting_, [this] { Tick(); });
    readiness_.start(starting_);
}

GameRoot::~GameRoot() = default;

void GameRoot::KeepDeviceAwake() { keepAwake(); }

std::unique_ptr<ISplashScreen> GameRoot::MakeSplash() {
    Stage& stage = Loop::current().stage();
    const auto onReady = [this] { LoadDataXml(); };
    switch (appDeveloper_) {
        case AppDevelopers::PLOMA:
            return std::make_unique<PlomaSplash>(stage, onReady);
        case AppDevelopers::BRISEL:
            return std::make_unique<Brisel>(stage, onReady);
        case AppDevelopers::TAMBU:
            return std::make_unique<TambuSplash1>(stage, onReady);
        default:
            return std::make_unique<VelnorTiger>(stage, onReady);
    }
}

void GameRoot::LoadDataXml() {
    Loop& loop = Loop::current();
    splash_->StartAnimation();
    initialFrameRate_ = loop.frameRate();
    loop.setFrameRate(60);
    // A second call starts the animation but doesn't read the file again.
    if (std::exchange(dataRequested_, true)) return;
    loop.files().text(starting_, Folder::application, "data.xml",
                      [this](const std::string& text) { MakeGame(text); });
}

void GameRoot::MakeGame(const std::string& dataXml) {
    Loop& loop = Loop::current();
    // The inner OrEnd is needed because the delayed call runs after this one's try block has been
    // left. It holds its own copy of root, which is a local here.
    OrEnd([&] {
        const Xml root = Xml::parse(dataXml);
        gameInfo_ = std::make_unique<GameInfo>(appId_, appsWeights_, root, loop.stage(), appInput_);
        // Not in the same round: both would take a phone too long.
        loop.time().call(starting_, 0.05,
                         [this, root] { OrEnd([&] { game_ = appInput_.gameClass(root, *gameInfo_); }); });
    });
}

// Without a sound data.xml there is no app: one clear message, and the end.
void GameRoot::OrEnd(const std::function<void()>& start) {
    try {
        start();
    } catch (const std::exception& error) {
        DebugLog(std::string("The app can't start, data.xml: ") + error.what());
        Loop::current().exit(1);
    }
}

void GameRoot::Tick() {
    if (!game_ || !game_->IsGameReady() || !splash_->IsAnimationDone()) return;
    FinishSplash();
    if (!IsWelcomeAdOver()) return;
    splash_->Dispose();
    splash_ = nullptr;
    // Ends the ticks: another Tick would call through the splash_ just cleared.
    starting_.end();
    game_->ActivateStartScene();
}

void GameRoot::FinishSplash() {
    Loop& loop = Loop::current();
    if (loop.device().debugger) {
        loop.clock().purge();
        inspector_.Start();
    }
    loop.setFrameRate(initialFrameRate_);
}

bool GameRoot::IsWelcomeAdOver() {
    AdWrapperInterface* ads = gameInfo_->adWrapper();
    if (!gameInfo_->isWelcomeAdEnabled() || !ads || !ads->IsAdmobSupported()) return true;
    const bool shown = ads->ShowInterstitialWelcomeAd();
    // A failed try returns false and the next tick tries again: tries 1 to 5 wait, the sixth
    // brings the counter to 6, reports "failed" and lets the start go on.
    if (!shown && ++welcomeAdTries_ < WELCOME_AD_COUNTER_MAX) return false;
    gameInfo_->ReportEventWithProperties("welcome_ad", {{"result", shown ? "succeed" : "failed"}});
    return true;
}

void GameRoot::HearKey(Key& key) {
    if (key.code != Key::back) return;
    key.consumed = true;
    // The back key leaves the app while there is no game yet; later the game decides, and true
    // from its handler means leave.
    if (!game_ || game_->BackButtonHandler()) Loop::current().exit();
}

}  // namespace game
