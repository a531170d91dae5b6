#include "activities/jumper/stands/SleepyModeInfiniteTiles.h"

#include "activities/jumper/Events.h"
#include "activities/jumper/JumperStorage.h"
#include "activities/jumper/stands/BrokenTile.h"
#include "activities/jumper/stands/SleepyTiles.h"
#include "framework/base/utils/Random.h"

namespace game::jumper {

namespace {

constexpr double CHAIN_JUMP = 1.9;  // ordinary jumps

}  // namespace

SleepyModeInfiniteTiles::SleepyModeInfiniteTiles(JumperGameInfo& info)
    : InfiniteTiles(info),
      jumper(std::make_shared<SleepyJumper>(info, *this)),
      generator_(info.constants, JumperStorage::GetLevel()) {
    jumper->listenTo(JumperEvents::JUMP, listening_, [this] { isCarrying_ = false; });
}

// Placing

void SleepyModeInfiniteTiles::AddTile() {
    const TileOptions options = generator_.GetNextTileOptions();
    const TilePtr tile = pool_.GetTile(options.Type);
    const double x = tile->IsFullWidth() ? 0 : TutorialX(*tile).value_or(NextX(*tile));
    Place(tile, x, info_.constants.H - tile->height(), options);
    sprite_->send(TilesEvents::TILE_ADDED);
}

/// Beside the last stand, towards the farther wall; above it where there is no room.
double SleepyModeInfiniteTiles::NextX(const TileBase& tile) const {
    const Constants& c = info_.constants;
    const TileBase& last = *tiles_.back();
    const double gap = Utils::RandomRange(1, 5) / 5 * last.width();
    double x =
        last.x() + last.width() / 2 < c.W / 2 ? last.x() + last.width() + gap : last.x() - tile.width() - gap;
    if (x > c.W - 0.8 * tile.width() - c.INITIAL_X) x = last.x() - Utils::RandomRange(10, 20);
    return std::max(x, c.INITIAL_X);
}

/// The first game begins with two long stands that can't be missed: one right, one left.
std::optional<double> SleepyModeInfiniteTiles::TutorialX(TileBase& tile) {
    const bool isFirst = tiles_.back()->Type() == TileType::SLEEPY_LEVEL;
    if (!JumperStorage::IsFirstPlaySleepyMode() || !(isFirst || nextIsFullLeft_)) return std::nullopt;
    nextIsFullLeft_ = isFirst;
    if (auto* part = dynamic_cast<SleepyPartTile*>(&tile)) part->SetLongTexture();
    return isFirst ? info_.constants.W / 2 : info_.constants.INITIAL_X;
}

// Landing

bool SleepyModeInfiniteTiles::JumperMovedDown() {
    const auto landing = FindLanding(*jumper);
    if (!landing) return false;
    const auto& [index, stand, result] = *landing;
    const TilePtr before = jumper->CurrentTile();
    if (!stand->Collided && index > 0) SendNewTileReached(stand, tiles_[index - 1]);
    jumper->OnCollision(stand);
    stand->OnCollision(result, *jumper);

    const Value data = Value::map();
    data.set("shouldBeDizzy", before && stand->y() - before->y() > info_.constants.DEFAULT_JUMP_HEIGHT);
    sprite_->send(TilesEvents::TILES_JUMPER_COLLISION, data);
    if (jumper->GetPosName() != Pose::dizzy) jumper->ChangeAnimation(Pose::idle);
    if (jumper->JumpOnCollision && stand->Type() != TileType::SLEEPY_FULL) ChainJump(stand);
    if (stand->IsCracked()) AddTile();
    if (stand->IsFullWidth()) MendPlanksAbove(index);
    return true;
}

/// Nobody can fall off a full-width stand, and a gap in the road is too high for an ordinary jump.
void SleepyModeInfiniteTiles::MendPlanksAbove(std::size_t stand) {
    for (std::size_t i = stand + 1; i < tiles_.size(); ++i) {
        const auto plank = std::dynamic_pointer_cast<BrokenTile>(tiles_[i]);
        if (!plank) continue;
        plank->Mend();
        sprite_->addChild(plank);
    }
}

void SleepyModeInfiniteTiles::ChainJump(const TilePtr& from) {
    const double jumps = GetNextTile(from)->Type() == TileType::SLEEPY_FULL ? 1 : CHAIN_JUMP;
    jumper->JumpUp(jumps * info_.constants.DEFAULT_JUMP_HEIGHT, true, *jumper->JumpOnCollision);
    jumper->JumpOnCollision.reset();
    Utils::RandomRange(1, 3) > 1 ? info_.sounds.PlayNormalJumpSound() : info_.sounds.PlayRotationJumpSound();
}

// Carrying

void SleepyModeInfiniteTiles::Advance(double height) {
    isCarrying_ = true;
    Run(height, info_.constants.MAX_DOWN_SPEED / 2.0);
}

void SleepyModeInfiniteTiles::AdvanceToBottom(const TileBase& checkpoint) {
    Advance(info_.constants.H - checkpoint.y() - 2 * checkpoint.height());
}

void SleepyModeInfiniteTiles::Scrolled(double way) {
    if (isCarrying_ && jumper->GetPosName() != Pose::fall) jumper->setY(jumper->y() + way);
}

}  // namespace game::jumper
