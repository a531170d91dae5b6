#pragma once

#include "activities/jumper/character/SleepyJumper.h"
#include "activities/jumper/stands/InfiniteTiles.h"
#include "activities/jumper/stands/SleepyTileOptionsGen.h"

namespace game::jumper {

/// The stands of the level mode, left and right in turn, and the character that climbs them.
class SleepyModeInfiniteTiles : public InfiniteTiles {
public:
    explicit SleepyModeInfiniteTiles(JumperGameInfo& info);

    bool JumperMovedDown() override;

    // Slow scrolls that carry the standing character.
    void Advance(double height);
    void AdvanceToBottom(const TileBase& checkpoint);

    const std::shared_ptr<SleepyJumper> jumper;

protected:
    void AddTile() override;
    void Scrolled(double way) override;
    bool EndCarrying() override { return std::exchange(isCarrying_, false); }

private:
    double NextX(const TileBase& tile) const;
    std::optional<double> TutorialX(TileBase& tile);
    void ChainJump(const TilePtr& from);
    void MendPlanksAbove(std::size_t stand);

    SleepyTileOptionsGen generator_;
    bool isCarrying_ = false;
    bool nextIsFullLeft_ = false;  // the tutorial's second long stand is due
    Scope listening_{nullptr};
};

}  // namespace game::jumper
