#include "activities/jumper/stands/SleepyTiles.h"

#include "framework/base/utils/Random.h"

namespace game::jumper {

SleepyPartTile::SleepyPartTile(JumperGameInfo& info)
    : TileBase(info, TileType::SLEEPY_PART,
               info.GetThemeTilePrefix() + std::to_string(2 + Utils::RandomIndex(3))) {}

void SleepyPartTile::SetLongTexture() {
    tileImage_->setTexture(info_.MainAtlas.texture(info_.GetThemeTilePrefix() + "2"));
    tileImage_->readjustSize();
    tileImage_->setWidth(info_.constants.W / 2);
}

SleepyFullTile::SleepyFullTile(JumperGameInfo& info, TileType type, const std::string& picture)
    : TileBase(info, type, picture) {
    tileImage_->setWidth(info.constants.W);
}

}  // namespace game::jumper
