/*
 * Lends out the items of one vector that is sized once, so the pointers in the free list stay
 * valid; an empty list ends in an error.
 */
#include "racing/road/ObstacleInfoPool.h"

namespace game {

ObstacleInfoPool::ObstacleInfoPool(unsigned len) : items_(len) {
    for (ObstacleInfo& item : items_) free_.push_back(&item);
}

ObstacleInfo& ObstacleInfoPool::GetObstacleInfo() {
    if (free_.empty()) throw Error("You exhausted the pool!");
    ObstacleInfo& item = *free_.back();
    free_.pop_back();
    return item;
}

void ObstacleInfoPool::ReturnObstacleInfo(ObstacleInfo& obs) { free_.push_back(&obs); }

}  // namespace game
