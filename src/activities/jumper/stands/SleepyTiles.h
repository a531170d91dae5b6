#pragma once

#include "activities/jumper/stands/TileBase.h"

namespace game::jumper {

/// A plain stand of the level mode, in one of three lengths.
class SleepyPartTile : public TileBase {
public:
    explicit SleepyPartTile(JumperGameInfo& info);

    void SetLongTexture();  // half the stage wide, for good
};

/// A checkpoint, as wide as the stage.
class SleepyFullTile : public TileBase {
public:
    explicit SleepyFullTile(JumperGameInfo& info)
        : SleepyFullTile(info, TileType::SLEEPY_FULL, info.GetThemeTilePrefix() + "1") {}

protected:
    SleepyFullTile(JumperGameInfo& info, TileType type, const std::string& picture);
};

/// The unseen stand in the ground, on which a game begins.
class SleepyLevelTile : public SleepyFullTile {
public:
    explicit SleepyLevelTile(JumperGameInfo& info)
        : SleepyFullTile(info, TileType::SLEEPY_LEVEL, "sleepy_level_stand") {}
};

}  // namespace game::jumper
