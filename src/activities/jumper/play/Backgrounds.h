#pragma once

#include "activities/common/Halves.h"
#include "activities/jumper/JumperGameInfo.h"
#include "activities/jumper/screens/InfiniteBackground.h"

namespace game::jumper {

/// The sky behind a game. It hears when the stands scroll, but not of pauses.
class ParallelBgBase : public Container {
protected:
    explicit ParallelBgBase(const NeededPicture& sky);

    virtual void TilesStartedMoving() = 0;
    virtual void TilesStoppedMoving() = 0;
};

/// The level mode's: the theme's ground, and two walls that stand before the game. They move with a scroll.
class SleepyParallelBG : public ParallelBgBase {
public:
    explicit SleepyParallelBG(const JumperGameInfo& info);

    const ContainerPtr& GetFrontsprite() const { return frontSprite_; }
    double GetLeftSideWidth() const { return leftSide_->width(); }
    double GetRightSideWidth() const { return rightSide_->width(); }

private:
    void TilesStartedMoving() override;
    void TilesStoppedMoving() override;
    std::shared_ptr<InfiniteBackground> AddWall(const NeededPicture& picture, Side side);

    const Constants& constants_;
    const ContainerPtr frontSprite_ = std::make_shared<Container>();
    ImagePtr groundImage_;
    std::shared_ptr<InfiniteBackground> leftSide_, rightSide_;
    Scope sinking_{&life()};
};

/// The endless mode's: snow that drifts down, and faster with a scroll.
class JumpyParallelBg : public ParallelBgBase {
public:
    explicit JumpyParallelBg(const JumperGameInfo& info);

private:
    void TilesStartedMoving() override { snow_->SpeedUp(); }
    void TilesStoppedMoving() override { snow_->NormalSpeed(); }

    const std::shared_ptr<InfiniteBackground> snow_;
};

}  // namespace game::jumper
