/*
 * Leads a visit through its levels: Build makes a level, a win pays coins and brings the next one,
 * and poison costs a life. What moves in play hangs on playClock_, which runs only while playing_
 * keeps it on the juggler; freezeScreen takes it off, and a finished countdown puts it back.
 * Losing the last life leads to a dialog that either buys a way back through the countdown or ends
 * the visit. The state of the visit lives in now_ and the optionals, which Run fills and Stopped
 * empties.
 */
#include "activities/honey_levels/NewNahol.h"

#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/corners/TopBar.h"
#include "activities/honey_levels/Levels.h"
#include "engine/display/Filter.h"
#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/features/hub/ExitDialog.h"
#include "framework/screens/scenes/GameBase.h"

namespace game::honey_levels {

namespace {

constexpr double MUSIC_VOLUME = 0.1;
constexpr int FEWEST_COINS = 3, MOST_COINS = 6;  // for a level
constexpr unsigned FLASH_COLOUR = 0xcc0000;
constexpr double FLASH_STRENGTH = 0.5, FLASH_SECONDS = 0.05;
constexpr double GAME_OVER_SECONDS = 1;
constexpr Point COUNTDOWN_SIZE{280, 280};  // design units
// At this rate each picture of the countdown stands for two thirds of a second.
constexpr double COUNTDOWN_FPS = 1.5;

}  // namespace

NewNahol::NewNahol(const Xml& xml)
    : AnimationInterface(xml.attribute("id"),
                         ANIMATION_HAS_OWN_BACKGROUND | ANIMATION_LOWER_BACKGROUND_MUSIC),
      supplies_(needs(), xml.attribute("folder"), playClock_, mainJuggler()),
      scenery_(needs(), xml.child("scenery")),
      dialogSheet_(needs().Sheet(xml.attribute("folder") + "/feedback_dialog/feedback_dialog")),
      failSounds_(needs().SharedSounds(xml.attribute("fail_sounds_group_id"))),
      failed_(Required(xml, "failed")),
      success_(Required(xml, "success")) {
    newBackgroundVolume = MUSIC_VOLUME;
    EnableLoadingPage = true;
}

void NewNahol::Run() {
    ReportStartEvent();
    supplies_.sheet.Require(
        {"drop_honey", "drop_poison", "fdbk_", "exp_", "smasher_tool", "poison_", "dfly_", "dead_fly"});
    layer().addChild(OverStage(supplies_.sheet.MakeImage("bg2")));
    scenery_.Show(mainJuggler(), run(), layer());
    // Later children are drawn above earlier ones, so the order of these calls decides what covers
    // what: panel is added before the catcher is made, air after the top bar.
    const ContainerPtr ground = AddPlane(), hearts = AddPlane();
    hearts->touchable = false;
    now_.panel = AddPlane();
    catcher_.emplace(supplies_, *ground, layer());
    now_.counter =
        TopBar::Show(run(), layer(), supplies_.sheet.texture("back"), [this] { BackClick(); }).counter;
    // When the game is already frozen, closing the coins dialog must not start a countdown, since
    // that would set a lost game going again.
    now_.counter->OnMoreCoinsClosed.listen(run(), [this] {
        if (playing_.busy()) CountDown();
    });
    juggler().held.listen(run(), [this](bool isHeld) { FollowHold(isHeld); });
    now_.air = AddPlane();

    lives_.emplace(gameInfo(), now_.counter->y() + now_.counter->height());
    lives_->AddLifes(*hearts, supplies_.sheet.atlas());
    // The tutorial keeps a reference to the catcher, so the catcher has to exist first.
    if (!Tutorial::StartedPlay()) tutorial_.emplace(supplies_, *ground, *catcher_);
    juggler().add(playing_, playClock_);
    Build();
}

// Level and tutorial refer to the catcher and so go before it. now_ comes last, because the level
// also refers to its planes and its counter; emptying it sets the visit back to level 1.
void NewNahol::Stopped() {
    dialog_.reset();
    level_.reset();
    tutorial_.reset();
    catcher_.reset();
    lives_.reset();
    now_ = {};
}

ContainerPtr NewNahol::AddPlane() {
    const auto plane = std::make_shared<Container>();
    layer().addChild(plane);
    return plane;
}

// From level to level

void NewNahol::Build() {
    // The first hint asks for the right side, so the catcher starts from the left.
    if (tutorial_) catcher_->GoToLeftEdge();
    if (tutorial_ && now_.level == 2) tutorial_->LevelWon();
    now_.panel->removeChildren();
    now_.air->removeChildren();
    const Level::Setting setting{*now_.panel, *now_.air, *catcher_, *now_.counter,
                                 lives_->getDistantFromLifeHeight()};
    // The old level is destroyed before the new one is made, so references to its parts do not
    // outlive this line.
    level_.emplace(supplies_, setting, now_.level);
    level_->honeyCaught.listen(run(), [this] { ++now_.totalCollectedDrops; });
    level_->poisonHit.listen(run(), [this] { LoseLife(); });
    level_->won.listen(run(), [this](Point from) { PayLevel(from); });
    supplies_.buzz.PlayLoop(buzzing_.anew());  // also behind dialogs
}

// The coins are added to the visit's total at once, before they have landed, and the next level
// waits until they have.
void NewNahol::PayLevel(Point from) {
    now_.successSound = gameInfo().soundMngr().PlayFeedbackSound();
    const auto coins = static_cast<unsigned>(Utils::RandomRange(FEWEST_COINS, MOST_COINS));
    now_.totalCoinsCounter += coins;
    // Coins land behind a dialog too; what follows them waits for the game's own clock.
    now_.counter->flyCoins(run(), coins, from,
                           [this] { juggler().call(run(), 0, OrGiveUp([this] { NextLevel(); })); });
}

void NewNahol::NextLevel() {
    // The number is not raised after the last level, so the victory dialog shows 10.
    if (now_.level == MAX_LEVEL) return showVictoryDialog();
    // Reports the finished level and only then counts up: after level 4 the event carries 4 and
    // Build makes level 5.
    gameInfo().ReportEventWithParam("nahool_finish_level", std::to_string(now_.level++));
    Build();
}

// Losing and winning

void NewNahol::LoseLife() {
    layer().setFilter(Filter::tint(FLASH_COLOUR, FLASH_STRENGTH));
    // Runs on the main juggler, as the tint has to go even when this hit stops the play clock.
    mainJuggler().call(flashing_.anew(), FLASH_SECONDS, [this] { layer().setFilter(nullptr); });
    if (!lives_->RemoveLife()) GameOver();
    supplies_.bong.Play();
}

void NewNahol::GameOver() {
    now_.failSound = failSounds_.PlayRandomSound();
    freezeScreen();
    level_->RemoveDropsFromScreen();
    // Timed by juggler() and not by playClock_, which freezeScreen has just stopped: there the
    // dialog would never come.
    juggler().call(run(), GAME_OVER_SECONDS, OrGiveUp([this] { BuildGameOverDialog(); }));
}

void NewNahol::BuildGameOverDialog() {
    now_.failSound = {};
    buzzing_.end();
    showFeedbackDialog(failed_, [this](const DisplayPtr& pressed) { failedDialogEventHandler(pressed); });
}

void NewNahol::failedDialogEventHandler(const DisplayPtr& pressed) {
    // Closing the dialog without a button gives null, which is tested before the name is read and
    // counts as leaving.
    if (!pressed || pressed->name != "add_life") return Leave(true);
    lives_->AddLife();
    supplies_.buzz.PlayLoop(buzzing_.anew());
    CountDown();
}

void NewNahol::showVictoryDialog() {
    showFeedbackDialog(success_, [this] {
        ReportCompletionEvent();
        GameBase::CurrentGame().LoadPreviousScene();
    });
}

void NewNahol::showFeedbackDialog(const Xml& layout, FeedbackDialog::Handler handler) {
    if (tutorial_) tutorial_->Stop();
    dialog_.emplace(layout, now_.counter, std::move(handler));
    dialog_->updateNumericField("drop_count", now_.totalCollectedDrops);
    dialog_->updateNumericField("coins_count", now_.totalCoinsCounter);
    dialog_->updateNumericField("level", now_.level);
    dialog_->SetAtlas(dialogSheet_.atlas());
    dialog_->ShowDialog();
}

// The top bar

void NewNahol::BackClick() {
    if (tutorial_) tutorial_->Stop();
    ExitDialog::Show(run(), [this] { Leave(false); });
}

// Giving up after the last life counts as completing the activity; leaving through the back button
// does not.
void NewNahol::Leave(bool isCompleted) {
    gameInfo().ReportEventWithParam("nahool_exit_level", std::to_string(now_.level));
    if (isCompleted) ReportCompletionEvent();
    GameBase::CurrentGame().LoadPreviousScene();
    gameInfo().ShowInterstitialAd();
}

// Standing still

void NewNahol::freezeScreen() {
    playing_.end();
    level_->AllowTools(false);
    catcher_->AllowDrag(false);
}

// Expects playing_ to have ended, or the clock would be added a second time; CountDown sees to
// that by freezing first.
void NewNahol::resumeScreen() {
    juggler().add(playing_, playClock_);
    level_->AllowTools(true);
    catcher_->AllowDrag(true);
}

/// Behind a question. A countdown that it interrupts begins anew.
void NewNahol::FollowHold(bool isHeld) {
    // During a countdown playing_ is idle, so letting go of the hold leaves dragging off until
    // resumeScreen.
    catcher_->AllowDrag(!isHeld && playing_.busy());
    if (isHeld) now_.countdownSound = {};
    if (!isHeld && counting_.busy()) CountDown();
}

void NewNahol::CountDown() {
    freezeScreen();
    // May be called while a countdown runs: the old one is cancelled and its clip removed, so only
    // the newest resumes the game.
    counting_.end();
    if (now_.countdown) now_.countdown->dispose();
    catcher_->isSteerable = false;
    now_.countdown = supplies_.MakeClip("count_", COUNTDOWN_SIZE);
    now_.countdown->setFramesPerSecond(COUNTDOWN_FPS);
    CentreOn(*now_.countdown, {StageWidth() / 2, StageHeight() / 2});
    layer().addChild(now_.countdown);
    juggler().call(counting_, 0, [this] { now_.countdownSound = supplies_.countdown.Play(); });
    PlayOnce(juggler(), counting_, *now_.countdown, [this] {
        catcher_->isSteerable = true;
        resumeScreen();
    });
}

}  // namespace game::honey_levels
