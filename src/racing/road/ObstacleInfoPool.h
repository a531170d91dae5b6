#pragma once

#include <vector>

#include "racing/road/ObstacleInfo.h"

namespace game {

/// A fixed number of items, lent and taken back.
class ObstacleInfoPool {
public:
    explicit ObstacleInfoPool(unsigned len);

    ObstacleInfo& GetObstacleInfo();  // an error when none is free
    void ReturnObstacleInfo(ObstacleInfo& obs);

private:
    std::vector<ObstacleInfo> items_;
    std::vector<ObstacleInfo*> free_;  // the one that came back last goes first
};

}  // namespace game
