#include "activities/frog/GamePlay.h"

#include "activities/common/Chance.h"
#include "activities/common/Movements.h"
#include "activities/common/Placing.h"
#include "activities/common/SheetsAndSounds.h"
#include "activities/common/Taps.h"
#include "activities/common/endings/FulfilTask.h"
#include "engine/display/Touches.h"
#include "framework/base/sound/SoundMngr.h"
#include "framework/base/sound/SoundsGroup.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::frog {

namespace {

constexpr double IDLE_SPEED = 0.25;
constexpr double CHEER_SECONDS = 1, CHANGE_SECONDS = 0.5, RECOVER_SECONDS = 1, PUFF_SECONDS = 0.4;
constexpr int FIRST_LEVEL_WITH_HELP = 3, LEVEL_BLINKS = 4;
constexpr int LEAST_COINS = 3, MOST_COINS = 5;
constexpr double HEARTS_Y = 30, HEART_SIZE = 40;
constexpr double TAP_AREA_TOP = 0.2;                // of the stage's height
constexpr double MOUTH_DOWN = 0.6;                  // of the frog's height
constexpr double MOUTH_SHIFT = 5, WHEEL_DROP = 10;  // design units

Point Mouth(const Rect& frog) {
    return {frog.centre().x + MOUTH_SHIFT * DesignScale(), frog.y + MOUTH_DOWN * frog.height};
}

Point WheelCentre(const Rect& frog, const NeededSheet& sheet) {
    const double gap = sheet.texture("ton_1")->width() / 3.0 - WHEEL_DROP;
    return {StageWidth() / 2, frog.y - (WHEEL_SIZE / 2 + gap) * DesignScale()};
}

}  // namespace

void PlayIdle(SkeletonSprite& frog) { frog.PlayAnimation("idle_time", -1, IDLE_SPEED); }

GamePlay::GamePlay(const Shell& shell, Container& layer, int backgroundIndex)
    : shell_(shell),
      layer_(layer),
      tongueClickArea_(std::make_shared<Quad>(StageWidth(), (1 - TAP_AREA_TOP) * StageHeight())),
      wheel_(shell.supplies.sheet, shell.play, layer, WheelCentre(shell.frogAtRest, shell.supplies.sheet),
             backgroundIndex),
      tongue_(shell.supplies.sheet, shell.play, layer, Mouth(shell.frogAtRest)),
      helps_(shell.supplies, shell.play, shell.show, layer, wheel_, shell.coinsCounter, shell.frogAtRest.y),
      lifesInfo_(GameInfo::gloablGameInfo(), HEARTS_Y, HEART_SIZE) {
    shell.supplies.sheet.Require({"rev_ton_"});
    tongueClickArea_->name = "tongue_area";
    tongueClickArea_->setY(TAP_AREA_TOP * StageHeight());
    tongueClickArea_->setAlpha(0);
    layer.addChild(tongueClickArea_);
    lifesInfo_.AddLifes(layer, shell.supplies.sheet.atlas());
    tongue_.reached.listen(life_,
                           [this](Tongue::Shot& shot, const Rect& area) { GetIntersectInRange(shot, area); });
    tongue_.returned.listen(life_, [this](const Tongue::Shot& shot) { EndShot(shot); });
}

// Levels

void GamePlay::StartRoletaLevel() {
    helps_.RemoveHands();
    wheel_.Stop();
    shell_.show.call(life_, CHANGE_SECONDS, shell_.orGiveUp([this] { GoToLevel(); }));
}

void GamePlay::Continue() {
    lifesInfo_.AddLife();
    helps_.RefreshHelpButton();
    Recover();
}

void GamePlay::GoToLevel() {
    tongue_.Clear();
    if (level_ == MAX_LEVEL) {
        wheel_.ClearSpinner();
        return won.tell();
    }
    wheel_.MakeNewRoleta(++level_);
    ShowLevelNumber();
    OnFieldTap(shooting_.anew(), *tongueClickArea_, [this] { StartTongue(); });
    if (level_ >= FIRST_LEVEL_WITH_HELP) helps_.AddHelpButtons();
    levelShown.tell();
}

void GamePlay::ShowLevelNumber() {
    Utils::Destroy(levelImage_);
    levelImage_ = Scaled(shell_.supplies.sheet.MakeImage("level_" + std::to_string(level_)));
    levelImage_->setPlace((StageWidth() - levelImage_->width()) / 2, lifesInfo_.getDistantFromLifeHeight());
    layer_.addChild(levelImage_);
    Blink(shell_.show, life_, *levelImage_, LEVEL_BLINKS);
}

// Shots

void GamePlay::StartTongue() {
    if (tongue_.isGoingOut()) return;
    IgnoreSecondHalf();  // where an insect was, the next tongue may find a bomb
    Loop::current().stage().touches().letGoOf(*tongueClickArea_);  // the heel of the hand
    recovering_.end();
    shell_.frog.PlayAnimation("tongue", 1);
    tongue_.StartTongue();
}

void GamePlay::GetIntersectInRange(Tongue::Shot& shot, const Rect& tongue) {
    const Wheel::Catch caught = wheel_.TakeFirstIn(tongue);
    const bool isHazard = caught.item && IsHazard(*caught.item);
    shot.touchedSomething |= caught.touched;
    if (caught.item) isHazard ? TouchHazard(shot, caught) : EatInsect(caught);
    helps_.FollowWheel();
    shot.isPreviousHazard = isHazard;
}

void GamePlay::EatInsect(const Wheel::Catch& insect) {
    ++shell_.totals.insects;
    tongue_.Swallow(insect.item, insect.place);
    OneOf(shell_.supplies.licks).Play();
    if (wheel_.insectsLeft() > 0) {
        if (!helps_.timerMode()) wheel_.PlayRoleta();
        return;
    }
    shooting_.end();
    FulfilTask();
    const int coins = static_cast<int>(Utils::RandomRange(LEAST_COINS, MOST_COINS));
    shell_.totals.coins += coins;
    shell_.coinsCounter.flyCoins(coins, wheel_.centre());
    shell_.supplies.longSounds.success = GameInfo::gloablGameInfo().soundMngr().PlayFeedbackSound();
    shell_.play.call(life_, CHEER_SECONDS, [this] { StartRoletaLevel(); });
}

void GamePlay::TouchHazard(Tongue::Shot& shot, const Wheel::Catch& hazard) {
    const bool isBomb = hazard.item->name == "hazard_1";
    (isBomb ? shell_.supplies.explosion : OneOf(shell_.supplies.pains)).Play();
    shell_.frog.PlayAnimation(isBomb ? "Exploded" : "stars", 1);
    ShowPuff(hazard.place);

    shot.touchedHazard = true;
    if (shot.tookLastLife) return;  // one round may bring two of its frames
    if (!shot.isPreviousHazard) lifesInfo_.RemoveLife();
    const bool isGameWon = level_ == MAX_LEVEL && wheel_.insectsLeft() == 0;
    if (isGameWon && !std::exchange(shot.wasForgiven, true)) return;
    if (lives() > 0) return;
    shot.tookLastLife = true;
    shell_.supplies.longSounds.gameOver = shell_.supplies.failSounds.PlayRandomSound();
    lastLifeLost.tell();
}

/// Another app's sheet has none.
void GamePlay::ShowPuff(Point place) {
    if (shell_.supplies.sheet.atlas()->textures("puff_").empty()) return;
    const ClipPtr puff = Scaled(TimedClip(shell_.supplies.sheet, "puff_", PUFF_SECONDS));
    CentreOn(*puff, place);
    layer_.addChild(puff);
    PlayOnce(shell_.show, life_, *puff);
}

void GamePlay::EndShot(const Tongue::Shot& shot) {
    if (!shot.touchedSomething) shell_.supplies.miss.Play();
    if (tongue_.isGoingOut()) return;  // the next shot has the frog now
    shot.touchedHazard ? Recover() : PlayIdle(shell_.frog);
}

void GamePlay::Recover() {
    shell_.play.call(recovering_.anew(), RECOVER_SECONDS, [this] { PlayIdle(shell_.frog); });
}

}  // namespace game::frog
