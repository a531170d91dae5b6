/*
 * Plays the level mode as a round of jump, landing and scrolling. A press makes a standing jumper
 * jump and a held side moves it through the air; OnNewTileReached then counts the stand, and
 * OnTileJumperCollision decides between a chain jump, a dizzy spell and rest. A checkpoint ends
 * the level: the arrows go off, the bar empties, the level rises, and the tiles scroll until
 * TILES_STOPPED_MOVING gives the arrows back. A magic jump skips the flight by putting the jumper
 * straight on the next unreached stand, and does its own counting and scrolling.
 */
#include "activities/jumper/play/SleepyGamePlay.h"

#include "activities/common/Taps.h"
#include "activities/jumper/Events.h"
#include "activities/jumper/JumperStorage.h"
#include "engine/display/Filter.h"
#include "framework/base/utils/Random.h"
#include "framework/stage/touch/DoubleTap.h"

namespace game::jumper {

namespace {

constexpr unsigned GREY = 0x7f7e7e;
constexpr double GREY_STRENGTH = 0.7;
constexpr double CHEER_DELAY = 0.1, FIREWORK_SECONDS = 0.7, SECOND_FIREWORK_DELAY = 0.5,
                 FIREWORKS_SECONDS = 2;
constexpr double MAGIC_SECONDS = 0.2, MAGIC_SPARKS_SECONDS = 0.1;

}  // namespace

// A stored level of 0 shows as 1, so the first result at level 1 reports one level gained.
SleepyGamePlay::SleepyGamePlay(JumperGameInfo& info, Container& parent, CoinsCounterPtr coinsCounter)
    : GamePlay(info, parent),
      coinsCounter_(std::move(coinsCounter)),
      levelBefore_(JumperStorage::GetLevel()),
      tiles_(info),
      background_(std::make_shared<SleepyParallelBG>(info)),
      progress_(std::make_shared<ProgressBar>(info)),
      level_(std::make_shared<LevelView>(info, std::max(levelBefore_, 1))),
      magicButton_(info.MakeImage("magic")) {}

void SleepyGamePlay::StartGame() {
    LayoutMain(background_, background_->GetFrontsprite());
    LayoutControls();
    PutOn(tiles_.tiles().front(), 0.5);
    if (JumperStorage::IsFirstPlaySleepyMode()) PlayToturial();

    const auto canBuy = [this] {
        return coinsCounter_->Value() >= MAGIC_BUTTON_PRICE && !IsToturialPlaying();
    };
    OnTap(game_, magicButton_, [this] { OnMagicButtonTouched(); });
    EnableMagicButton(canBuy());
    // Coins come from stands, videos and the shop, and some of them land late.
    sprite_->frame.listen(game_, [this, canBuy] {
        if (canBuy()) EnableMagicButton(true);
    });
    sprite_->listenTo(TilesEvents::TILES_STOPPED_MOVING, game_, [this] { EnableListeners(); });
    sprite_->listenTo(TilesEvents::TILES_JUMPER_COLLISION, game_,
                      [this](Event& event) { OnTileJumperCollision(event.data["shouldBeDizzy"].toBool()); });
}

void SleepyGamePlay::LayoutControls() {
    const double wall = info_.constants.W - background_->GetRightSideWidth() / 2;
    progress_->setPlace(wall - progress_->GetProgressWidth() / 2, info_.constants.H / 10);
    magicButton_->setPlace(wall - magicButton_->width() / 2, progress_->bounds().bottom() + 5);
    sprite_->addChild(progress_);
    sprite_->addChild(level_);
    sprite_->addChild(magicButton_);
}

void SleepyGamePlay::PutOn(const TilePtr& stand, double heightsAbove) {
    jumper().CentreOver(*stand, heightsAbove);
    stand->OnCollision(CollisionResult::NORMAL, jumper());
    jumper().OnCollision(stand);
}

bool SleepyGamePlay::IsStanding() const {
    return jumper().GetPosName() == Pose::idle && !jumper().IsPaused();
}

GamePlay::Result SleepyGamePlay::TakeResult() {
    const int level = GetCurrentLevel();
    StoreProgress();
    // The exchange makes the current level the base of the next result: from 3 to 5 reports 2, and
    // a second call at 5 reports 0.
    return {level - std::exchange(levelBefore_, level), level, "level", level};
}

void SleepyGamePlay::RenewGame() {
    jumper().ChangeAnimation(Pose::idle);
    Resume();
    PerformMagicJump();
}

void SleepyGamePlay::StoreProgress() const { JumperStorage::Setlevel(GetCurrentLevel()); }

// Steering

void SleepyGamePlay::OnArrowPressed(Side side) {
    if (jumper().IsPaused()) return StopSliding();
    // During a fall the press is a request for a chain jump; OnTileJumperCollision grants it if
    // the finger is still down.
    if (jumper().GetPosName() == Pose::fall) jumpOnCollision_ = true;
    if (!IsStanding()) return jumper().ChangeAnimation(PoseOf(side));
    if (Utils::RandomRange(1, 4) == 1) info_.sounds.PlayPositiveFeedback();
    jumper().JumpUp(info_.constants.DEFAULT_JUMP_HEIGHT);
}

void SleepyGamePlay::ArrowListener(Side side) {
    if (jumper().motion() == Jumper::Motion::standing) return;  // a dizzy one would walk off into the air
    const double x = jumper().x(), width = jumper().width(), step = jumper().SpeedHorizintal();
    // One step is kept in reserve on both sides, as the slide comes after the test. With a stage
    // of 640, sides of 60, a step of 8 and a width of 90, it may go left while x is above 86 and
    // right while x is below 512.
    const bool hasRoom = side == Side::left
                             ? x > background_->GetLeftSideWidth() + step + width / 5
                             : x < info_.constants.W - background_->GetRightSideWidth() - step - width / 1.5;
    if (hasRoom) jumper().Slide(side);
}

void SleepyGamePlay::DisableArrows() {
    SwitchArrows(false);
    jumpOnCollision_ = false;
}

void SleepyGamePlay::EnableListeners() {
    SwitchArrows(true);
    isMagicUnderWay_ = false;
}

// Landing

void SleepyGamePlay::OnNewTileReached(const Value& data) {
    if (EndToturialStep()) {
        EnableMagicButton(true);
        JumperStorage::SetIsFirstPlaySleepyMode();
    } else if (IsToturialPlaying()) {
        jumpOnCollision_ = false;  // its half won't hear the finger go
    }
    const TilePtr tile = data["tile"].as<TileBase>(), passed = data["prevTile"].as<TileBase>();
    // A checkpoint leaves before the bar is touched, because OnLevelFinished empties it.
    if (tile->Type() == TileType::SLEEPY_FULL) return OnLevelFinished(*tile);
    progress_->Progress(GetCurrentLevel());
    // A stand jumped past counts as well, but just once: marked as collided, it adds nothing if it
    // is passed again.
    if (passed && !std::exchange(passed->Collided, true)) progress_->Progress(GetCurrentLevel());
}

void SleepyGamePlay::OnTileJumperCollision(bool shouldBeDizzy) {
    if (IsTeaching(Side::left) && jumper().CurrentTile()->Type() == TileType::SLEEPY_LEVEL) RestartToturial();
    jumper().JumpOnCollision.reset();
    // With both sides held the left wins, being tried last.
    for (const Side side : {Side::right, Side::left})
        if (jumpOnCollision_ && IsHeld(side)) jumper().JumpOnCollision = side;
    // A chain jump keeps its slide and isn't held up by a dizzy spell.
    if (jumper().JumpOnCollision) return;
    StopSliding();
    if (!shouldBeDizzy) return;
    jumper().ChangeAnimation(Pose::dizzy);
    info_.AnimationJuggler.call(dizzy_.anew(), jumper().GetDizzyAnimationDelay(),
                                [this] { jumper().ChangeAnimation(Pose::idle); });
}

/// Back on the ground, the only way up is to the right.
void SleepyGamePlay::RestartToturial() {
    tiles_.GetNextTile(jumper().CurrentTile())->Collided = false;
    progress_->Reset();
    jumpOnCollision_ = false;
    PlayToturial();
}

void SleepyGamePlay::OnLevelFinished(const TileBase& checkpoint) {
    DisableArrows();
    info_.sounds.PlayLevelFinishedSound();
    info_.AnimationJuggler.call(game_, CHEER_DELAY, [this] { cheer_ = info_.sounds.PlayYeahCrowdSound(); });
    PlayFireworks();
    progress_->Reset();
    // The level must rise before StoreProgress, which writes the number held by the plate.
    level_->Advance();
    StoreProgress();
    tiles_.AdvanceToBottom(checkpoint);
}

void SleepyGamePlay::PlayFireworks() {
    // The particles need something to start from: an unseen square of 2 by 2, centred on the
    // point. It lasts 2 seconds, longer than the second firework, which begins at 0.5 and runs for
    // 0.7.
    const auto anchorAt = [this](double shareOfHeight) {
        const auto anchor = std::make_shared<Quad>(2, 2);
        anchor->setPlace(info_.constants.W / 2 - 1, info_.constants.H * shareOfHeight - 1);
        anchor->setVisible(false);
        sprite_->addChild(anchor);
        info_.AnimationJuggler.call(game_, FIREWORKS_SECONDS, [anchor] { anchor->dispose(); });
        return anchor;
    };
    info_.sounds.PlayFireworksSound();
    info_.particles.AnimateFireworks1Particles(anchorAt(1.0 / 8), FIREWORK_SECONDS);
    info_.AnimationJuggler.call(game_, SECOND_FIREWORK_DELAY, [this, anchor = anchorAt(3.0 / 8)] {
        info_.particles.AnimateFireworks2Particles(anchor, FIREWORK_SECONDS);
    });
}

// Magic

void SleepyGamePlay::EnableMagicButton(bool enable) {
    if (magicButton_->touchable == enable) return;
    magicButton_->touchable = enable;
    magicButton_->setFilter(enable ? nullptr : Filter::tint(GREY, GREY_STRENGTH));
}

void SleepyGamePlay::OnMagicButtonTouched() {
    // The flag can fall at once when nothing has to scroll, while the fade still runs; an alpha
    // below 1 tells of that.
    const bool isArriving = isMagicUnderWay_ || jumper().alpha() < 1;  // by the magic already paid
    if (isArriving || !IsStanding() || coinsCounter_->Value() < MAGIC_BUTTON_PRICE) return;
    coinsCounter_->Spend(MAGIC_BUTTON_PRICE);
    IgnoreSecondHalf();  // it would cost another jump
    EnableMagicButton(coinsCounter_->Value() >= MAGIC_BUTTON_PRICE);
    PerformMagicJump();
}

void SleepyGamePlay::PerformMagicJump() {
    const TilePtr target = tiles_.GetNextUnreachedTile(jumper().CurrentTile());
    // Asked before PutOn, which reports a landing to the stand.
    const bool isNew = !target->Collided;
    info_.sounds.PlayMagicButton();
    DisableArrows();
    isMagicUnderWay_ = true;
    PutOn(target, SleepyJumper::FEET);
    info_.AnimationJuggler.tween(game_, jumper(), MAGIC_SECONDS).alpha(0).then([this] {
        jumper().Reappear();
        info_.particles.AnimateJumpParticles(tiles_.jumper, MAGIC_SPARKS_SECONDS);
    });

    if (isNew && target->Type() == TileType::SLEEPY_FULL) return OnLevelFinished(*target);
    if (isNew) progress_->Progress(GetCurrentLevel());
    const double aboveMiddle = info_.constants.H / 2 - jumper().y();
    // Scrolling brings the jumper down to the middle: at y 200 on a height of 960 that is 280.
    // From the middle or below nothing scrolls and so no stop would be told, and the arrows must
    // come back here.
    aboveMiddle > 0 ? tiles_.Advance(aboveMiddle) : EnableListeners();
}

}  // namespace game::jumper
