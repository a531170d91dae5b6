#pragma once

#include "activities/common/Halves.h"
#include "activities/jumper/character/CharacterAnimation.h"

namespace game::jumper {

class InfiniteTiles;
class TileBase;
using TilePtr = std::shared_ptr<TileBase>;

/// The character: it stands, rises and falls by steps of a frame. What a jump would carry it above the middle
/// of the stage it hands over to the stands, which come down instead. Sideways it is moved by others.
/// Its picture begins a quarter of its size left of its place and above it.
class Jumper : public Container {
public:
    enum class Motion { standing, rising, handedOver, falling };

    Motion motion() const { return motion_; }
    double SpeedVertical() const { return speedVertical_; }  // its last step, up or down
    void Start(double delay = 0.02);                         // to fall
    void JumpUp(double jumpHeight, bool rotate = false, Side rotationDir = Side::left);  // not while it rises

    bool WillCollide(const TileBase& stand) const;  // its feet have just come to the stand's top
    virtual void OnCollision(const TilePtr& stand);
    TilePtr CurrentTile() const;  // last landed on; none once that has gone, or serves as another stand
    void CentreOver(const TileBase& stand, double heightsAbove);  // and off the one it stood on
    void CentreAt(double middle, double y);                       // only across

    double SpeedHorizintal() const { return speedHorizontal_; }
    void Slide(Side side);  // one frame's way; the next is longer, up to a limit
    void ResetSpeedHorizintal() { speedHorizontal_ = info_.constants.HORIZONTAL_SPEED; }

    void ChangeAnimation(Pose pose) { character_->Show(pose); }
    Pose GetPosName() const { return character_->GetPosName(); }
    double GetDizzyAnimationDelay() const { return character_->GetDizzyAnimationDelay(); }

    // Paused, it is unseen and starts nothing. It goes on as it was, but for a plain rise, which becomes a
    // fall.
    void Pause();
    void Resume();
    bool IsPaused() const { return isPaused_; }
    void Reappear();  // unless it is paused

    Rect boundsBy(const Matrix& matrix) const override;  // without its sparks

protected:
    struct Landing {
        double feet;   // below its place, in its heights
        double steps;  // of the fall, that the feet may be below a stand's top
    };
    Jumper(JumperGameInfo& info, InfiniteTiles& tilesManager, Landing landing);

    virtual void FallBegins() {}
    virtual double Opacity() const { return 1; }  // while it is seen
    virtual void MoveDown();                      // by the speed of this frame

    JumperGameInfo& info_;
    InfiniteTiles& tilesManager_;
    const std::shared_ptr<CharacterAnimation> character_;
    const double characterWidth_, characterHeight_;

private:
    struct Jump {
        double height = 0, startSpeed = 0, risen = 0;
    };

    void Step();
    void Rise();
    void Fall();
    void CheckBottom();
    void Spin(Side side);

    const Landing landing_;
    Motion motion_ = Motion::standing;
    bool isMovingUp_ = false;  // from a jump to the first step of its fall
    bool isPaused_ = false;
    Jump jump_;
    double speedVertical_ = 5, speedHorizontal_;
    std::weak_ptr<TileBase> currentTile_;
    unsigned currentTileUse_ = 0;
    Scope spinning_{&life()};
};

}  // namespace game::jumper
