#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::whack_levels {

/// Three slots in a row, filled one by one with the stars that the child catches in a level.
class StarsInfo : public Container {
public:
    explicit StarsInfo(const NeededSheet& sheet);

    Point GetNextStarPos() const;  // its middle on the stage, while one is empty
    void SetNextStar(Clock& clock);
    int StarsCollectedNum() const { return collected_; }

private:
    const TexturePtr full_;
    std::vector<ImagePtr> slots_;
    int collected_ = 0;
};

}  // namespace game::whack_levels
