/*
 * Plays the endless mode, from the first layout to the last lost heart. StartGame lays out
 * background, hearts and score and sets the jumper going; after that, held arrows steer it, new
 * stands add points, and a spike takes a heart. With hearts left the jumper plays on, with none
 * GAME_OVER is sent, and RenewGame can then carry the same score further. The best score is the
 * larger of the stored one and this game's.
 */
#include "activities/jumper/play/JumpyGamePlay.h"

#include "activities/jumper/Events.h"
#include "activities/jumper/JumperStorage.h"
#include "activities/jumper/play/Backgrounds.h"
#include "engine/display/Filter.h"
#include "framework/features/info/GameInfo.h"

namespace game::jumper {

namespace {

constexpr double HEARTS_TOP = 25, HEART_SIZE = 50, BAND_GAP = 10;  // design units
constexpr double RETURN_MARGIN = 20;  // pixels from the side at which it comes back

}  // namespace

JumpyGamePlay::JumpyGamePlay(JumperGameInfo& info, Container& parent)
    : GamePlay(info, parent),
      tiles_(info),
      score_(std::make_shared<JumpyScore>(info)),
      lifesInfo_(GameInfo::gloablGameInfo(), HEARTS_TOP * info.constants.scale, HEART_SIZE) {}

void JumpyGamePlay::StartGame() {
    LayoutMain(std::make_shared<JumpyParallelBg>(info_));
    LayoutBand();
    if (JumperStorage::IsFirstPlayJumpyMode()) PlayToturial();
    sprite_->listenTo(GamePlayEvents::CHARACTER_TOUCHED_SPIKE, game_, [this] { OnSpikeTouched(); });
    jumper().CentreAt(info_.constants.W / 2, info_.constants.H / 1.5);
    jumper().Start();
}

/// Hearts and score, on frosted glass.
void JumpyGamePlay::LayoutBand() {
    const Constants& c = info_.constants;
    score_->setPlace((c.W - score_->width()) / 2, lifesInfo_.getDistantFromLifeHeight() + BAND_GAP * c.scale);
    // The score must have its place by now, as the glass ends one gap below it. The glass is added
    // first, so that hearts and score are drawn over it.
    const auto glass = std::make_shared<Quad>(c.W, score_->bounds().bottom() + BAND_GAP * c.scale);
    glass->setAlpha(0.5);
    glass->setFilter(Filter::blur(10, 10, 3));
    sprite_->addChild(glass);
    lifesInfo_.AddLifes(*sprite_, info_.MainAtlas.atlas());
    sprite_->addChild(score_);
}

int JumpyGamePlay::BestScore() const { return std::max(GetCurrentScore(), JumperStorage::GetBestScore()); }

GamePlay::Result JumpyGamePlay::TakeResult() {
    StoreProgress();
    return {GetCurrentScore(), BestScore(), "score", GetCurrentScore()};
}

void JumpyGamePlay::StoreProgress() const { JumperStorage::SetBestScore(BestScore()); }

void JumpyGamePlay::RenewGame() {
    if (lives() <= 0) lifesInfo_.AddLife();
    // A flight goes on from where it was: there may be no stand for a long way, and none would hold still.
    if (jumper().motion() != Jumper::Motion::handedOver) {
        jumper().CentreOver(*tiles_.GetNextUnreachedTile(jumper().CurrentTile()), 1);
        // The stand may lie above the stage, so the jumper is brought down to the upper edge at
        // least.
        jumper().setY(std::max(jumper().y(), 0.0));
        jumper().Start(0);
    }
    Resume();
    jumper().SpikeTouched();
}

// Steering

void JumpyGamePlay::OnArrowPressed(Side side) {
    const Pose pose = jumper().GetPosName();
    if (pose == Pose::jump || pose == Pose::idle) jumper().ChangeAnimation(PoseOf(side));
}

void JumpyGamePlay::OnArrowLifted() {
    if (EndToturialStep()) JumperStorage::SetIsFirstPlayJumpyMode();
}

void JumpyGamePlay::ArrowListener(Side side) {
    const double stage = info_.constants.W, width = jumper().width();
    jumper().Slide(side);
    // It leaves once more than half of it is out, and comes back short of the opposite limit, so
    // it doesn't flip to and fro. On a stage of 640 with a width of 80, it goes out left below -40
    // and reappears at 540, not past the 600 that would send it back.
    if (side == Side::left && jumper().x() < -width / 2) jumper().setX(stage - width - RETURN_MARGIN);
    if (side == Side::right && jumper().x() > stage - width / 2) jumper().setX(RETURN_MARGIN);
}

/// The game over pauses the character, and so protects it: it is told once.
void JumpyGamePlay::OnSpikeTouched() {
    if (jumper().IsProtected()) return;
    lifesInfo_.RemoveLife(false);
    info_.sounds.PlaySpikeTouched();
    lives() > 0 ? jumper().SpikeTouched() : sprite_->send(GamePlayEvents::GAME_OVER);
}

}  // namespace game::jumper
