#include "activities/jumper/character/SleepyJumper.h"

#include "activities/jumper/stands/InfiniteTiles.h"

namespace game::jumper {

void SleepyJumper::OnCollision(const TilePtr& stand) {
    Jumper::OnCollision(stand);
    if (stand->Type() == TileType::SLEEPY_FULL) setY(stand->y() - FEET * characterHeight_);
}

/// Who has come sideways into a stand lands there without sinking further.
void SleepyJumper::MoveDown() {
    if (!tilesManager_.JumperMovedDown()) Jumper::MoveDown();
}

}  // namespace game::jumper
