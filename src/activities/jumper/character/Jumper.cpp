/*
 * Moves the character one step a frame: Step() runs Rise() or Fall(), while a standing or handed
 * over character waits for a call from elsewhere. JumpUp() begins a rise, which either turns into
 * a fall through Start() or goes to the stands with the height still left. Each falling step
 * reports to the stands, and OnCollision() records a landing and stops the motion. isMovingUp_
 * outlasts the rise, so JumpUp() is refused until the fall has made its first step.
 */
#include "activities/jumper/character/Jumper.h"

#include <numbers>

#include "activities/jumper/Events.h"
#include "activities/jumper/stands/InfiniteTiles.h"

namespace game::jumper {

namespace {

constexpr double SPEED_VERTICAL_ADDITION = 0.5, SPEED_HORIZONTAL_ADDITION = 0.2, MAX_SPEED_HORIZONTAL = 12;
constexpr double SPIN_SECONDS = 0.5;

}  // namespace

Jumper::Jumper(JumperGameInfo& info, InfiniteTiles& tilesManager, Landing landing)
    : info_(info),
      tilesManager_(tilesManager),
      character_(std::make_shared<CharacterAnimation>(info)),
      characterWidth_(character_->width()),
      characterHeight_(character_->height()),
      landing_(landing),
      speedHorizontal_(info.constants.HORIZONTAL_SPEED) {
    name = "penguin";
    character_->setPivot(characterWidth_ / 2, characterHeight_ / 2);
    character_->setPlace(characterWidth_ / 4, characterHeight_ / 4);
    addChild(character_);
    frame.listen(life(), [this] { Step(); });
    Loop::current().stage().listenTo(JumperEvents::START, life(), [this] {
        if (motion_ != Motion::rising) Start(0);
    });
}

void Jumper::Start(double delay) {
    if (delay > 0)
        info_.AnimationJuggler.call(life(), delay, [this] { Start(0); });
    else
        motion_ = Motion::falling;
}

void Jumper::Step() {
    if (isPaused_) return;
    if (motion_ == Motion::rising)
        Rise();
    else if (motion_ == Motion::falling)
        Fall();
}

// Up

void Jumper::JumpUp(double jumpHeight, bool rotate, Side rotationDir) {
    if (isMovingUp_ || isPaused_) return;
    if (const TilePtr stand = CurrentTile()) stand->RemoveCollidedJumper();
    send(JumperEvents::JUMP);
    if (GetPosName() != Pose::jetpack) ChangeAnimation(Pose::jump);
    isMovingUp_ = true;
    const Constants& c = info_.constants;
    // A higher jump also starts faster: one of DEFAULT_JUMP_HEIGHT begins at 1.5 times
    // INITIAL_UP_SPEED, one of twice that height at 2 times.
    jump_ = {jumpHeight, c.INITIAL_UP_SPEED * (1 + jumpHeight / (2 * c.DEFAULT_JUMP_HEIGHT))};
    if (rotate) Spin(rotationDir);
    motion_ = Motion::rising;
}

void Jumper::Spin(Side side) {
    character_->setRotation(0);
    info_.AnimationJuggler.tween(spinning_.anew(), *character_, SPIN_SECONDS)
        .rotation((side == Side::left ? -2 : 2) * std::numbers::pi);
    info_.particles.AnimateJumpParticles(character_, SPIN_SECONDS);
}

void Jumper::Rise() {
    const Constants& c = info_.constants;
    // The speed changes linearly with the height gained, not with time: halfway up it is the mean
    // of startSpeed and INITIAL_DOWN_SPEED.
    speedVertical_ =
        jump_.startSpeed - jump_.risen / jump_.height * (jump_.startSpeed - c.INITIAL_DOWN_SPEED);
    jump_.risen += speedVertical_;
    setY(y() - speedVertical_);
    const double heightLeft = jump_.height - jump_.risen;
    if (heightLeft <= 0) return Start(0);

    const bool isFlying = GetPosName() == Pose::jetpack;
    if (isFlying) setY(y() + characterHeight_ / 2);
    // A remainder of at most MAX_DOWN_SPEED is not handed over; the character rises through it
    // itself.
    if ((isFlying || y() < c.H / 2) && heightLeft > c.MAX_DOWN_SPEED) {
        motion_ = Motion::handedOver;
        tilesManager_.JumperAboveMiddle(heightLeft);
    }
}

// Down

void Jumper::Fall() {
    const Constants& c = info_.constants;
    // The speed is reset just for the first step after a jump; a fall from standing goes on from
    // the last speedVertical_.
    if (std::exchange(isMovingUp_, false)) {
        FallBegins();
        speedVertical_ = c.INITIAL_DOWN_SPEED;
        ChangeAnimation(Pose::fall);
    } else {
        speedVertical_ = std::min<double>(speedVertical_ + SPEED_VERTICAL_ADDITION, c.MAX_DOWN_SPEED);
    }
    MoveDown();
}

void Jumper::MoveDown() {
    setY(y() + speedVertical_);
    tilesManager_.JumperMovedDown();
    // The stands may have ended the fall during the call above, and a character that has landed is
    // not tested for a game over.
    if (motion_ == Motion::falling) CheckBottom();
}

void Jumper::CheckBottom() {
    // The sound comes before the end: at a height of 170 it is due once the place is less than 100
    // above the stage's bottom, the game over at less than 85.
    if (y() + height() / 1.7 > info_.constants.H) info_.sounds.PlayFall();
    if (y() + height() / 2 <= info_.constants.H) return;
    setAlpha(0);
    send(GamePlayEvents::GAME_OVER);
}

bool Jumper::WillCollide(const TileBase& stand) const {
    // A step can carry the feet past the stand's top, so a band is tested instead of equality:
    // with one step and a speed of 10 it reaches from 0 to 10.5 below the top.
    const double depth = y() + landing_.feet * characterHeight_ - stand.y();
    return GetPosName() != Pose::jump && depth >= 0 && depth <= landing_.steps * speedVertical_ + 0.5 &&
           x() >= stand.x() - characterWidth_ / 2 && x() <= stand.x() + 0.9 * stand.width();
}

void Jumper::OnCollision(const TilePtr& stand) {
    currentTile_ = stand;
    currentTileUse_ = stand->use();
    motion_ = Motion::standing;
}

TilePtr Jumper::CurrentTile() const {
    const TilePtr stand = currentTile_.lock();
    return stand && stand->use() == currentTileUse_ ? stand : nullptr;
}

void Jumper::CentreOver(const TileBase& stand, double heightsAbove) {
    if (const TilePtr before = CurrentTile()) before->RemoveCollidedJumper();
    CentreAt(stand.x() + stand.width() / 2, stand.y() - heightsAbove * characterHeight_);
}

// The picture's middle lies character_->x() to the right of the place: for a width of 80 that is
// 20, so a middle of 100 needs an x of 80.
void Jumper::CentreAt(double middle, double y) { setPlace(middle - character_->x(), y); }

// Sideways, and not at all

void Jumper::Slide(Side side) {
    setX(x() + (side == Side::left ? -speedHorizontal_ : speedHorizontal_));
    const double faster = speedHorizontal_ + SPEED_HORIZONTAL_ADDITION;
    if (faster < MAX_SPEED_HORIZONTAL) speedHorizontal_ = faster;
}

void Jumper::Pause() {
    isPaused_ = true;
    setAlpha(0);
}

void Jumper::Resume() {
    if (!std::exchange(isPaused_, false)) return;
    // One that has not left its stand yet would fall through it.
    if (motion_ == Motion::rising && GetPosName() == Pose::jump && jump_.risen > 0) Start(0);
    Reappear();
}

void Jumper::Reappear() {
    if (!isPaused_) setAlpha(Opacity());
}

Rect Jumper::boundsBy(const Matrix& matrix) const {
    Rect all;
    for (const DisplayPtr& child : children())
        if (child->className() != "Particles") all = all.united(child->boundsBy(matrix * child->matrix()));
    return all;
}

}  // namespace game::jumper
