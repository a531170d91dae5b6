#pragma once

#include <map>
#include <memory>
#include <string>

#include "racing/road/Background.h"

namespace game {

/// The looks of the maps: a sheet for each, and a road for each of its levels.
class RaceSkins {
public:
    /// Reads the `game_skin` children. The handler hears of each page that has been driven.
    RaceSkins(const Xml& playScene, const std::function<void()>& pageCompleted);

    void Choose(const std::string& area, const std::string& level);
    void Load(Scope& scope, std::function<void()> onLoadComplete);  // what is chosen
    void Unload();

    Background& road() const { return *road_; }
    AtlasPtr Atlas() const { return sheet_->Atlas(); }  // of the map

private:
    std::map<std::string, std::unique_ptr<Background>> roads_;  // by area and level: "13"
    std::map<std::string, std::unique_ptr<AtlasLoader>> sheets_;
    Background* road_;
    AtlasLoader* sheet_;
};

}  // namespace game
