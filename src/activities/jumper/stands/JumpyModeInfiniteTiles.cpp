#include "activities/jumper/stands/JumpyModeInfiniteTiles.h"

namespace game::jumper {

namespace {

constexpr double BOTTOM_MARGIN = 1.0 / 11;  // of the stage, under the first stand
constexpr double JETPACK_OFF_JUMPS = 3;     // before the end of its flight

}  // namespace

JumpyModeInfiniteTiles::JumpyModeInfiniteTiles(JumperGameInfo& info)
    : InfiniteTiles(info), jumper(std::make_shared<JumpyJumper>(info, *this)), generator_(info.constants) {}

void JumpyModeInfiniteTiles::AddTile() {
    const TileOptions options = generator_.GetNextTileOptions();
    Place(pool_.GetTile(options.Type), options.X, info_.constants.H * (1 - BOTTOM_MARGIN), options);
}

bool JumpyModeInfiniteTiles::JumperMovedDown() {
    const auto landing = FindLanding(*jumper);
    if (!landing) return false;
    const auto& [index, stand, result] = *landing;
    if (!stand->Collided) SendNewTileReached(stand);
    jumper->OnCollision(stand);
    stand->OnCollision(result, *jumper);
    if (jumper->IsPaused()) return true;  // that was its last life
    jumper->JumpUp(stand->GetJumpHeight(result), stand->Type() == TileType::SPRING);
    info_.sounds.PlayNormalJumpSound();
    if (stand->IsCracked()) AddTile();
    return true;
}

/// What hangs in the air acts only as it comes down past the character.
void JumpyModeInfiniteTiles::Scrolled(double) {
    for (const TilePtr& tile : tiles_)
        if (tile->IsFlying()) tile->WillCollide(*jumper);
    if (jumper->GetPosName() == Pose::jetpack &&
        heightLeft_ < JETPACK_OFF_JUMPS * info_.constants.DEFAULT_JUMP_HEIGHT)
        jumper->StartTurningJetpackOff();
}

}  // namespace game::jumper
