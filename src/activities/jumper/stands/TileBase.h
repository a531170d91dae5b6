#pragma once

#include "activities/jumper/character/Jumper.h"
#include "activities/jumper/stands/TileOptions.h"

namespace game::jumper {

enum class CollisionResult { NO_COLLISION = 1, NORMAL, SPECIAL };  // special: it sets off the stand's effect

/// A stand. Its place is the top left corner of its picture; a decoration stands on the middle of that.
/// It may slide from side to side, with whoever stands on it.
class TileBase : public Container {
public:
    /// Without a picture's name, the theme's plain stand.
    TileBase(JumperGameInfo& info, TileType type, const std::string& picture = "");

    TileType Type() const { return type_; }
    virtual void reset();                  // for another use, as new
    unsigned use() const { return use_; }  // counts them

    virtual CollisionResult WillCollide(Jumper& jumper);
    virtual void OnCollision(CollisionResult result, Jumper& jumper);
    virtual void RemoveCollidedJumper() { collidedJumper_.reset(); }  // it has jumped off
    double GetJumpHeight(CollisionResult result) const;
    bool IsFlying() const { return type_ == TileType::COIN_ONLY || type_ == TileType::FLYING_SPIKE; }
    bool IsCracked() const { return type_ == TileType::CRACKED || type_ == TileType::SLEEPY_CRACKED; }
    bool IsFullWidth() const { return type_ == TileType::SLEEPY_FULL || type_ == TileType::SLEEPY_LEVEL; }
    bool IsSafe() const;  // the character can be put there to go on

    void MoveHorizontally();
    void StopMoveHorizontally() { sliding_.end(); }

    bool Collided = false;  // has been landed on
    double JumpHeight;      // of a spring or a rocket

protected:
    void Decorate(const ImagePtr& decoration, double gap = 0);
    void DecorateHalfWide(const std::string& picture);
    Rect DecorationArea() const;  // on the stage
    bool IsAcrossDecoration(const Jumper& jumper) const;
    void SendAboutItself(const char* event);

    JumperGameInfo& info_;
    const ImagePtr tileImage_;
    ImagePtr decoration_;
    std::weak_ptr<DisplayObject> collidedJumper_;

private:
    void Slide();

    const TileType type_;
    unsigned use_ = 0;
    Side movingDir_ = Side::right;
    Scope sliding_{&life()};
};

}  // namespace game::jumper
