/*
 * Gives the stands of the endless mode their effects in two stages: WillCollide() tells a special
 * hit from a plain one, and OnCollision() carries out the effect. Gifts go straight to the
 * JumpyJumper, while pricks go out as an event. A hidden decoration marks a gift as taken. The
 * ball in the air has no landing, so its WillCollide() does both stages.
 */
#include "activities/jumper/stands/JumpyTiles.h"

#include "activities/jumper/Events.h"
#include "activities/jumper/character/JumpyJumper.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"

namespace game::jumper {

namespace {

constexpr double SPRING_FPS = 12;
constexpr double TOLERANCE = 5;  // pixels
constexpr double BALL_SCALE = 1.2;
constexpr double BALL_MARGIN = 40;  // design units at each side that don't prick

// The cast throws for another kind of character, so these effects need the endless mode's own.
JumpyJumper& Jumpy(Jumper& jumper) { return dynamic_cast<JumpyJumper&>(jumper); }
double BottomLine(const Jumper& jumper) { return jumper.y() + jumper.height(); }

}  // namespace

// Spring

SpringTile::SpringTile(JumperGameInfo& info)
    : TileBase(info, TileType::SPRING), spring_(info.MainAtlas.MakeClip("spring_", SPRING_FPS)) {
    spring_->setScale(GameInfo::gloablGameInfo().scaleX(), GameInfo::gloablGameInfo().scaleY());
    spring_->setLoop(false);
    Decorate(spring_);
}

void SpringTile::reset() {
    TileBase::reset();
    spring_->stop();
}

CollisionResult SpringTile::WillCollide(Jumper& jumper) {
    // The spring catches the body before the feet reach the stand. With its top at 250, the stand
    // at 300 and a character 100 high, that is while jumper.y() lies between 200 and 235.
    const bool isOnSpring = jumper.y() + 0.5 * jumper.height() > DecorationArea().y &&
                            jumper.y() + 0.65 * jumper.height() < y() && IsAcrossDecoration(jumper);
    // A plain landing is SPECIAL too, so missing the spring itself does not weaken the throw.
    return isOnSpring || jumper.WillCollide(*this) ? CollisionResult::SPECIAL : CollisionResult::NO_COLLISION;
}

void SpringTile::OnCollision(CollisionResult result, Jumper& jumper) {
    TileBase::OnCollision(result, jumper);
    spring_->stop();
    spring_->play();
    info_.AnimationJuggler.add(life(), *spring_);
    Jumpy(jumper).AnimateSpringJump();
    info_.sounds.PlaySpringSound();
}

// Thorns

SpikeTile::SpikeTile(JumperGameInfo& info) : TileBase(info, TileType::SPIKE) {
    DecorateHalfWide("spike_ground");
}

/// The band that pricks is at least a step deep, so that no fall passes it between two frames.
CollisionResult SpikeTile::WillCollide(Jumper& jumper) {
    // With the stand at 300 and thorns 30 high, the band starts at 285. A fall of 18 a frame may
    // take the feet from 284 to 302, a depth of 17: more than the fixed 10, but within the speed.
    const double depth = BottomLine(jumper) - (y() - decoration_->height() / 3 - TOLERANCE);
    const bool isOnThorns =
        depth > 0 && depth <= std::max(2 * TOLERANCE, jumper.SpeedVertical()) && IsAcrossDecoration(jumper);
    // A character that is not fully opaque is not pricked and gets the plain test instead.
    return isOnThorns && jumper.alpha() == 1 ? CollisionResult::SPECIAL : TileBase::WillCollide(jumper);
}

void SpikeTile::OnCollision(CollisionResult result, Jumper& jumper) {
    TileBase::OnCollision(result, jumper);
    if (result == CollisionResult::SPECIAL) send(GamePlayEvents::CHARACTER_TOUCHED_SPIKE);
}

// Jetpack

RocketTile::RocketTile(JumperGameInfo& info) : TileBase(info, TileType::ROCKET) {
    DecorateHalfWide("jetpack");
}

CollisionResult RocketTile::WillCollide(Jumper& jumper) {
    const double bottom = BottomLine(jumper);
    // The feet have to be more than TOLERANCE below the jetpack's top and still above the stand.
    const bool isAtRocket =
        DecorationArea().y < bottom - TOLERANCE && bottom < y() && IsAcrossDecoration(jumper);
    return isAtRocket || jumper.WillCollide(*this) ? CollisionResult::SPECIAL : CollisionResult::NO_COLLISION;
}

void RocketTile::OnCollision(CollisionResult result, Jumper& jumper) {
    TileBase::OnCollision(result, jumper);
    // WillCollide() does not ask whether the jetpack is there, so later landings are SPECIAL as
    // well and only the gift is left out.
    if (!decoration_->visible()) return;
    decoration_->setVisible(false);
    Jumpy(jumper).AttachRocket();
}

// Shield

ShieldTile::ShieldTile(JumperGameInfo& info) : TileBase(info, TileType::SHIELD) { DecorateHalfWide("armor"); }

CollisionResult ShieldTile::WillCollide(Jumper& jumper) {
    // The armor has no reach of its own: without a landing on the stand nothing is given.
    if (!jumper.WillCollide(*this)) return CollisionResult::NO_COLLISION;
    return decoration_->visible() ? CollisionResult::SPECIAL : CollisionResult::NORMAL;
}

void ShieldTile::OnCollision(CollisionResult result, Jumper& jumper) {
    TileBase::OnCollision(result, jumper);
    if (result != CollisionResult::SPECIAL) return;
    decoration_->setVisible(false);
    Jumpy(jumper).AttachBubbleShield();
    info_.sounds.PlayGotSheild();
}

// Prickly ball

FlyingSpike::FlyingSpike(JumperGameInfo& info) : TileBase(info, TileType::FLYING_SPIKE) {
    // The picture is drawn once, when the ball is made.
    const ImagePtr ball = info.MakeImage("spike_" + std::to_string(4 + Utils::RandomIndex(3)));
    ball->setScale(BALL_SCALE * info.constants.scale);
    Decorate(ball);
}

CollisionResult FlyingSpike::WillCollide(Jumper& jumper) {
    const double margin = BALL_MARGIN * info_.constants.scale;
    const Rect ball = DecorationArea();
    // Only the character's top edge counts for the height. With y() at 300 and a margin of 40, the
    // ball pricks while jumper.y() is from 260 to 280.
    if (!Collided && jumper.y() >= y() - margin && jumper.y() <= y() - margin / 2 &&
        jumper.x() + jumper.width() >= ball.x + margin && jumper.x() <= ball.right() - margin) {
        Collided = true;
        send(GamePlayEvents::CHARACTER_TOUCHED_SPIKE);
    }
    return CollisionResult::NO_COLLISION;
}

}  // namespace game::jumper
