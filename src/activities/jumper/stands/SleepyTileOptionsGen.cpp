#include "activities/jumper/stands/SleepyTileOptionsGen.h"

#include <algorithm>

#include "framework/base/utils/Random.h"

namespace game::jumper {

namespace {

constexpr double NUM_LEVELS = 200;  // at which a chance without a head start is certain
constexpr int MOVING_HEAD_START = 50, CRACKED_HEAD_START = 10;  // levels
constexpr int TILES_IN_LEVELS = 30, FIRST_LEVEL_NUM_TILES = 7, TUTORIAL_TILES = 2;
constexpr double RISE = 0.8;  // of a jump

}  // namespace

SleepyTileOptionsGen::SleepyTileOptionsGen(const Constants& constants, int storedLevel)
    : jumpHeight_(constants.DEFAULT_JUMP_HEIGHT), level_(std::max(storedLevel, 1)) {}

TileOptions SleepyTileOptionsGen::GetNextTileOptions() {
    if (queue_.empty()) GenerateLevel();
    const TileOptions next = queue_.front();
    queue_.pop_front();
    return next;
}

int SleepyTileOptionsGen::LevelHeight(int level) {
    return level == 1 ? FIRST_LEVEL_NUM_TILES + TUTORIAL_TILES : TILES_IN_LEVELS + 1;
}

void SleepyTileOptionsGen::GenerateLevel() {
    if (!std::exchange(levelTileDone_, true)) queue_.push_back({TileType::SLEEPY_LEVEL, 0, 0, jumpHeight_});
    for (int i = 0; level_ == 1 && i < TUTORIAL_TILES; ++i) Append(TileType::SLEEPY_PART);
    const int road = level_ == 1 ? FIRST_LEVEL_NUM_TILES : TILES_IN_LEVELS;
    for (int i = 0; i < road; ++i) GenerateRoadTile(i > 0);
    Append(TileType::SLEEPY_FULL);
    ++level_;
}

void SleepyTileOptionsGen::GenerateRoadTile(bool mayMove) {
    const bool moving = mayMove && Chance(MOVING_HEAD_START);
    if (Chance(CRACKED_HEAD_START)) return Append(TileType::SLEEPY_CRACKED, moving);
    Append(Utils::RandomRange(1, 2) == 1 ? TileType::COIN : TileType::SLEEPY_PART, moving);
}

bool SleepyTileOptionsGen::Chance(int headStart) const {
    return level_ > 1 && Utils::RandomRange(1, 100) <= (level_ + headStart) / NUM_LEVELS * 100;
}

void SleepyTileOptionsGen::Append(TileType type, bool moving) {
    queue_.push_back({type, 0, RISE * jumpHeight_, jumpHeight_, moving});
}

}  // namespace game::jumper
