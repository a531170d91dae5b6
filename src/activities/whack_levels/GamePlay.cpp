#include "activities/whack_levels/GamePlay.h"

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/whack_levels/AnimalHunterInfo.h"
#include "activities/whack_levels/LevelGrid.h"
#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::whack_levels {

namespace {

constexpr double WIN_DELAY = 1, TIME_BURST_SECONDS = 0.5;

}  // namespace

GamePlay::GamePlay(const Shell& shell, Container& layer)
    : shell_(shell),
      sounds_(shell.supplies.sounds),
      effects_(shell.supplies, *sprite_, clock_, shell.mainJuggler),
      thorHammer_(shell.supplies, effects_, clock_, shell.coinsCounter, [this] { OnThorHammerClicked(); }),
      endDialogs_(shell.supplies, effects_, shell.coinsCounter,
                  {.exit = shell.onExit,
                   .replay = shell_.orGiveUp([this] { SetLevel(shell_.levels.GetLevel(now_.level.num)); }),
                   .next = shell_.orGiveUp([this] { SetLevel(shell_.levels.GetLevel(now_.level.num + 1)); }),
                   .addLife = [this] { AddLife(); }}),
      instructionsDialog_(Required(shell.supplies.xml, "instruction_pos")) {
    // All on the board lets touches through: a finger may come down on what is gone when it lifts.
    const DisplayPtr garden = shell.supplies.garden.Show(shell.juggler, play_, *sprite_);
    OnFieldTap(play_, *garden, [this](Point tap) { OnTouch(tap); });
    for (const ContainerPtr& part : {boardLayer_, barLayer_}) sprite_->addChild(part);
    layer.addChild(sprite_);
    layer.addChild(effects_.layer());  // beside the play area: a flash doesn't dull the lightning
    shell.juggler.held.listen(play_, [this] { FollowHolds(); });

    instructionsDialog_.SetAtlas(shell.supplies.feedback.atlas());
    instructionsDialog_.Init({}, {}, {}, [this] { instructionsDialog_.CloseDialog(); },
                             {"exit", "instruction_image"});
}

void GamePlay::StartGame() {
    GlobalGameInfo& gameInfo = GameInfo::gloablGameInfo();
    const ImagePtr title = Scaled(shell_.supplies.main.MakeImage("Levels/title_game"));
    title->setPlace((StageWidth() - title->width()) / 2, shell_.coinsCounter->bounds().bottom());
    barLayer_->addChild(title);
    barLayer_->addChild(std::make_shared<LevelGrid>(
        shell_.supplies.main, shell_.levels, title->bounds().bottom(),
        StageHeight() - gameInfo.bannerHeight(), shell_.orGiveUp([this](const Level& level) {
            GameInfo::gloablGameInfo().HideAdBanner();
            IgnoreDoubleTap();
            barLayer_->removeChildren();
            SetLevel(level);
        })));
}

void GamePlay::ExitGame() {
    if (now_.isWon)  // the result may not have come yet
        AnimalHunterInfo::SetBestScore(std::max(score_, AnimalHunterInfo::GetBestScore()));
    instructionsDialog_.CloseDialog();
    endDialogs_.Close();
    play_.end();
    board_.reset();
    effects_.Clear();
    sprite_->dispose();
}

// A level begins

void GamePlay::SetLevel(const Level& level) {
    level_.end();
    board_.reset();
    thorHammer_.HideThorHammer();
    effects_.Clear();
    now_ = {.level = level};
    bar_.emplace(shell_.supplies, now_.level, shell_.coinsCounter->x(), clock_, *barLayer_);
    bar_->OfferTask(clock_, shell_.orGiveUp([this] { OnTaskStarted(); }));
    FollowHolds();
}

void GamePlay::OnTaskStarted() {
    const Board::Shared shared{shell_.supplies,
                               shell_.pool,
                               effects_,
                               timePowerup_,
                               clock_,
                               shell_.mainJuggler,
                               {shell_.coinsCounter->x(), shell_.coinsCounter->y()}};
    const Board::Handlers handlers{
        .struck = [this](const Kind& kind) { UpdateTask(kind); },
        .scored = [this](int score) { score_ += score; },
        .lifeLost = [this] { RemoveLife(); },
        .coinCollected = [this](int value, bool endsToturial) { CollectCoin(value, endsToturial); },
        .clockCollected = [this] { CollectClock(); },
        .starCaught = [this] { return CatchStar(); },
        .starLanded = [this] { bar_->stars->SetNextStar(shell_.mainJuggler); },
    };
    board_.emplace(shared, handlers, *boardLayer_);
    if (!AnimalHunterInfo::IsFirstPlay()) return PlayGame();
    const auto play = shell_.orGiveUp([this] { PlayGame(); });
    instructionsDialog_.ShowDialog({.onClose = [this, play] { clock_.call(level_, 0, play); }});
}

void GamePlay::PlayGame() {
    now_.isPlayed = true;
    thorHammer_.AddThorHammer(*barLayer_);
    AddObjectToHole();
}

void GamePlay::AddObjectToHole() {
    const std::optional<int> hole = board_->GetFreeHole();
    const double timeLeft = bar_->timeLeft();
    if (hole && AnimalHunterInfo::IsFirstPlay()) {
        thorHammer_.Allow(false);
        return board_->AddToturialAnimal(*hole);
    }
    if (hole && timeLeft < 0.5 && timePowerup_.IsUsable()) {
        board_->AddClock(*hole);
        return AddObjectToHole();
    }
    if (hole && !board_->HasStar() &&
        IsStarTime(timeLeft, now_.starsAppeared, bar_->task->FinishedPercentage())) {
        ++now_.starsAppeared;
        board_->AddStar(*hole);
        return AddObjectToHole();
    }
    if (hole) {
        board_->AddAnimal(*hole, DrawKind(bar_->task->left(), timeLeft));
        StartCountdown();
    }
    clock_.call(spawning_.anew(), GetNextObjectDelay(timeLeft),
                shell_.orGiveUp([this] { AddObjectToHole(); }));
}

void GamePlay::StartCountdown() {
    bar_->StartCountdown([this] { board_->LandBlows(), Fail(false); });
}

// Holds

/// Board, countdown and hand stand and go on together.
void GamePlay::FollowHolds() {
    if (IsHeld()) {
        moving_.end();
        effects_.HideHammer();
    } else {
        shell_.juggler.add(moving_, clock_);
    }
    if (board_) board_->ShowHand(!IsHeld());
}

// What the child does

void GamePlay::OnTouch(Point tap) {
    if (now_.isPlayed && !IsHeld() && !thorHammer_.IsThundering()) board_->OnTouch(tap);
}

void GamePlay::OnThorHammerClicked() {
    if (IsHeld() || now_.isWon || !thorHammer_.Strike()) return;
    spawning_.end();
    board_->KillAllAnimals(thorHammer_.thunderSeconds(), [this] { AddObjectToHole(); });
}

void GamePlay::UpdateTask(const Kind& kind) {
    if (!bar_->task->AnimalClicked(kind)) return;
    sounds_.success.Play();
    if (!bar_->task->Completed()) return;
    now_.isWon = true;
    KeepLevel();
    clock_.call(level_, WIN_DELAY, [this] { Win(); });
}

void GamePlay::RemoveLife() {
    sounds_.lostHeart.Play();
    if (bar_->lifes.RemoveLife()) return;
    board_->DefuseBombs();
    Fail(true);
}

void GamePlay::CollectCoin(int value, bool endsToturial) {
    shell_.coinsCounter->Increase(value);
    coinsCollected_ += value;
    if (!endsToturial) return;
    thorHammer_.Allow(true);
    AnimalHunterInfo::SetIsFirstPlay();
    sounds_.toturialSuccess.Play();
    StartCountdown();
    AddObjectToHole();
}

void GamePlay::CollectClock() {
    now_.showsExtraTime = true;
    FollowHolds();
    bar_->time->AddTime(TimePowerup::TIME_TO_ADD);
    effects_.AnimateSuccess(bar_->time, TIME_BURST_SECONDS);
    effects_.ShowExtraTime(level_, [this] {
        now_.showsExtraTime = false;
        FollowHolds();
    });
}

Point GamePlay::CatchStar() {
    now_.starsCaught = bar_->stars->StarsCollectedNum() + 1;  // another tap only begins its flight anew
    if (now_.isWon) KeepLevel();
    return bar_->stars->GetNextStarPos();
}

// A level ends

/// With the last mole already: the child may leave before the dialog comes.
void GamePlay::KeepLevel() const { shell_.levels.Won(now_.level.num, now_.starsCaught); }

void GamePlay::Win() {
    board_->LandStar();
    effects_.Clear();
    endDialogs_.ShowSuccess(EndGame(), now_.starsCaught, now_.level.num + 1 < shell_.levels.GetNumLevels());
}

void GamePlay::Fail(bool noLives) {
    if (!now_.isWon && !now_.isOver) endDialogs_.ShowFailure(EndGame(), noLives);
}

EndDialogs::Result GamePlay::EndGame() {
    now_.isOver = true;
    FollowHolds();
    if (score_ > AnimalHunterInfo::GetBestScore()) {
        applause_ = sounds_.applause.Play();
        AnimalHunterInfo::SetBestScore(score_);
    }
    shell_.reportCompletionEvent();
    return {score_, Total(now_.level.moles), coinsCollected_};
}

void GamePlay::AddLife() {
    if (bar_->lifes.currLifesNum_ > 0) return;  // a reward that is told late
    bar_->lifes.AddLife();
    now_.isOver = false;
    FollowHolds();
}

}  // namespace game::whack_levels
