/*
 * Leads from the mode screen into a game, through game over to another go or back, and finally out
 * to the host. gamePlay_ tells which screen is up: it is null on the mode screen. playing_ holds
 * the listeners of a running game and is busy as long as it runs, so ending it both silences them
 * and marks the time between game over and renewal. A start and a renewal both go through Play.
 */
#include "activities/jumper/PenguineJump.h"

#include "activities/jumper/Events.h"
#include "activities/jumper/play/JumpyGamePlay.h"
#include "activities/jumper/play/SleepyGamePlay.h"
#include "framework/base/utils/Random.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::jumper {

namespace {

constexpr double RISE_SECONDS = 4, HEARTS_SECONDS = 1;

}  // namespace

PenguineJump::PenguineJump(const Xml& xml)
    : AnimationInterface("penguine_jump_adults",
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC |
                             (GlobalGameInfo::IsAdBannerAvailable(xml) ? ANIMATION_HAS_AD_BANNER : 0)),
      feedbackXML_(xml.child("feedback")),
      info_(xml, needs(), juggler(), mainJuggler()) {
    EnableLoadingPage = true;
}

void PenguineJump::Run() {
    if (!feedbackXML_) throw Error("the jumper's element lacks <feedback>");
    topControls_ = std::make_shared<TopControls>(info_, [this] { OnBackClicked(); });
    // The banner goes with the mode screen, so it isn't brought back while a game is up.
    topControls_->TopCoinsCounter->OnMoreCoinsClosed.listen(run(), [this] {
        if (!gamePlay_) gameInfo().ShowAdBanner();
    });
    feedbackDialog_.emplace(feedbackXML_, topControls_->TopCoinsCounter,
                            [this](const DisplayPtr& control) { FeedbackDialogEventHandler(*control); });
    ShowModeScreen();
    gameInfo().ShowInterstitialAd();
}

// The phone may end the app while it is away.
void PenguineJump::Suspend() {
    if (gamePlay_) gamePlay_->StoreProgress();
}

void PenguineJump::Stopped() {
    // The game exits while the controls and sounds it was given are still there; the pointers are
    // dropped afterwards.
    if (gamePlay_) gamePlay_->Exit();
    if (feedbackDialog_) feedbackDialog_->CloseDialog();
    info_.sounds.StopFall();
    gamePlay_ = nullptr;
    selectModeScene_ = nullptr;
    topControls_ = nullptr;
    deadCharacter_ = nullptr;
    feedbackDialog_.reset();
}

// Choosing

void PenguineJump::ShowModeScreen() {
    selectModeScene_ =
        std::make_shared<SelectGameModeScene>(info_, OrGiveUp([this](Mode mode) { OnStartGamePlay(mode); }));
    layer().addChild(selectModeScene_);
    layer().addChild(topControls_);
}

void PenguineJump::OnStartGamePlay(Mode mode) {
    gameInfo().ShowInterstitialAd();
    gameInfo().HideAdBanner();
    // Drawn before the game is made, so that the game finds its theme settled.
    info_.ThemeNum = static_cast<int>(Utils::RandomIndex(JumperGameInfo::THEMES));
    if (mode == Mode::sleepy)
        gamePlay_ = std::make_unique<SleepyGamePlay>(info_, layer(), topControls_->TopCoinsCounter);
    else
        gamePlay_ = std::make_unique<JumpyGamePlay>(info_, layer());
    gamePlay_->StartGame();
    // Has to follow the making of gamePlay_, which the report and the pause listener use.
    Play();
    std::exchange(selectModeScene_, nullptr)->dispose();
    // Added again, so that the controls come after whatever the game has put on the layer.
    layer().addChild(topControls_);
    IgnoreDoubleTap();
}

void PenguineJump::Play() {
    ReportMode("start");
    ReportStartEvent();
    layer().listenTo(GamePlayEvents::GAME_OVER, playing_.anew(), OrGiveUp([this] { OnGameOver(); }));
    juggler().held.listen(playing_,
                          [this](bool isHeld) { isHeld ? void(gamePlay_->Pause()) : gamePlay_->Resume(); });
}

void PenguineJump::ReportMode(const char* moment) const {
    gameInfo().flurry().LogEvent(name() + "_" + gamePlay_->GetMode() + "_" + moment);
}

// Leaving

void PenguineJump::OnBackClicked() {
    // On the mode screen the way out is immediate; during a game the child is asked first.
    if (!gamePlay_) return OnExitClicked();
    ExitDialog::Show(run(), [this] { OnExitClicked(); });
}

/// From a game to the mode screen, and from there to the host.
void PenguineJump::OnExitClicked() {
    gameInfo().ShowInterstitialAd();
    if (!gamePlay_) return onAnimComplete();
    // The pause listener uses gamePlay_, so it has to go before the pointer is cleared below.
    playing_.end();
    RemoveDeadPenguin();
    feedbackDialog_->CloseDialog();
    std::exchange(gamePlay_, nullptr)->Exit();
    ShowModeScreen();
    gameInfo().ShowAdBanner();
}

// Game over

void PenguineJump::OnGameOver() {
    // The listeners go first, so that the end of a pause can't resume a game that is over.
    playing_.end();
    ReportMode("end");
    ReportCompletionEvent();
    info_.sounds.StopJetpackSound();
    const GamePlay::Result result = gamePlay_->TakeResult();
    // Pause also says whether the game earned a dialog. If not, the penguin's rise leads to a new
    // go by itself; if so, the dialog's controls decide.
    const bool deservesDialog = gamePlay_->Pause();
    AnimateDeadPenguin(!deservesDialog);
    if (deservesDialog) ShowFeedbackDialog(result);
    // Equal scores mean that this one sets or ties the best. The fall is stopped so that it
    // doesn't sound over the win.
    if (result.shown == result.top) {
        info_.sounds.StopFall();
        info_.sounds.PlayWinSound();
    }
    const std::string value = std::to_string(result.value);
    gameInfo().flurry().LogEvent(name() + "_" + result.kind, {{"value", value}, {result.kind, value}});
}

/// It floats up over the whole stage, under its balloons.
void PenguineJump::AnimateDeadPenguin(bool renewsAfterwards) {
    const Constants& c = info_.constants;
    deadCharacter_ = info_.MainAtlas.MakeClip("gameover_", CharacterAnimation::FPS);
    deadCharacter_->setScale(c.scale / 3);
    // It starts just below the stage, at y = H, and the tween ends at minus its own height, just
    // above the stage, so it passes fully out of sight.
    deadCharacter_->setPlace((c.W - deadCharacter_->width()) / 2, c.H);
    deadCharacter_->touchable = false;
    layer().addChild(deadCharacter_);
    juggler().add(rising_, *deadCharacter_);
    juggler()
        .tween(rising_, *deadCharacter_, RISE_SECONDS)
        .y(-deadCharacter_->height())
        .then([this, renewsAfterwards] { renewsAfterwards ? RenewGame() : RemoveDeadPenguin(); });
}

void PenguineJump::RemoveDeadPenguin() {
    // This ends the tween together with its last step, so a penguin removed early doesn't set off
    // RenewGame.
    rising_.end();
    if (deadCharacter_) std::exchange(deadCharacter_, nullptr)->dispose();
}

void PenguineJump::ShowFeedbackDialog(const GamePlay::Result& result) {
    feedbackDialog_->updateNumericField("score", result.shown);
    feedbackDialog_->updateNumericField("topscore", result.top);
    feedbackDialog_->updateNumericField("coins", topControls_->GetCoinsCollected());
    feedbackDialog_->SetAtlas(info_.Feedback.atlas());
    if (result.shown < result.top)
        return feedbackDialog_->ShowDialog({.additionalHiddenObjects = {"new_top"}});
    // The dialog's objects are looked up after it has loaded, so the hearts wait for that. If
    // add_life is absent or hidden, there are none.
    feedbackDialog_->ShowDialog({.onLoadComplete = [this] {
        const DisplayPtr addLife = feedbackDialog_->GetPositioner().GetObjectAtPosition("add_life");
        if (addLife && addLife->visible()) info_.particles.AnimateHeartParticles(addLife, HEARTS_SECONDS);
    }});
}

void PenguineJump::FeedbackDialogEventHandler(const DisplayObject& control) {
    if (!gamePlay_ || playing_.busy()) return;  // a reward that came after the child had gone on
    // A control without a name counts as the exit. Of the others, add_life renews the game and the
    // rest merely clear the penguin away.
    if (control.name == "exit" || control.name.empty()) return OnExitClicked();
    control.name == "add_life" ? RenewGame() : RemoveDeadPenguin();
}

void PenguineJump::RenewGame() {
    RemoveDeadPenguin();
    feedbackDialog_->CloseDialog();
    // The listeners are in place before the game goes on, so that even an immediate game over is
    // heard.
    Play();
    gamePlay_->RenewGame();
}

}  // namespace game::jumper
