#pragma once

#include "racing/race/DashwayPlayScene.h"

namespace tools {

class Player;

/// Plays the race to its end as a small child does: looks at the road only about every `look` seconds, fears
/// what is near in its own lane, and changes lanes when nothing stands beside it. So who draws a road or a
/// car sees how hard it is; `Driver` reaches nearly every finish.
void DriveAsChild(Player& player, const game::DashwayPlayScene& race, double look);

}  // namespace tools
