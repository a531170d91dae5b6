#pragma once

#include <map>
#include <memory>
#include <string>

#include "racing/road/Background.h"

namespace game {

/// The looks of the maps: a sheet for each, and a road for each of its levels.
class RaceSkins {
public:
    /// Reads the `game_skin` children; the race needs the map and the level that are chosen when it loads.
    /// The handler hears of each page that has been driven.
    RaceSkins(const Xml& playScene, Needs& needs, const std::function<void()>& pageCompleted);

    Background& road() const { return *road_; }
    const NeededSheet& sheet() const { return map_->sheet; }

private:
    struct Map {
        Needs needs;
        NeededSheet sheet;
    };
    void Choose();

    std::map<std::string, std::unique_ptr<Background>> roads_;  // by area and level: "13"
    std::map<std::string, Map> maps_;
    Background* road_;
    Map* map_;
};

}  // namespace game
