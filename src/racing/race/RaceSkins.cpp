/*
 * Reads the sheets and roads of the maps once and chooses among them when a race loads. Both
 * handlers given to needs answer from road_ and map_; the first also calls Choose, so the second
 * relies on that having run before.
 */
#include "racing/race/RaceSkins.h"

#include "framework/features/info/GameInfo.h"

namespace game {

RaceSkins::RaceSkins(const Xml& playScene, Needs& needs, const std::function<void()>& pageCompleted) {
    for (const Xml& skin : playScene.children("game_skin")) {
        const std::string area = skin.attribute("area");
        Map& map = maps_[area];
        map.sheet = map.needs.Sheet(skin, "main_spritesheet_path");
        int level = 0;
        for (const Xml& road : skin.children("background"))
            roads_[area + std::to_string(level++)] = std::make_unique<Background>(road, pageCompleted);
    }
    if (roads_.empty()) throw Error("<" + playScene.name() + "> lacks a <game_skin> with a <background>");
    // The first entries stand in until a choice is made, so both pointers are set; std::map does
    // not move its elements.
    road_ = roads_.begin()->second.get();
    map_ = &maps_.begin()->second;
    needs.Chosen([this]() -> Needs& { return Choose(), road_->needs(); });
    needs.Chosen([this]() -> Needs& { return map_->needs; });
}

void RaceSkins::Choose() {
    Dictionary& globals = GameInfo::gloablGameInfo().globals();
    const std::string area = globals["selected_map_index"].toText();
    const std::string level = globals["selected_level_index"].toText();
    const auto road = roads_.find(area + level);
    const auto map = maps_.find(area);
    // An unknown pair is logged, and the former choice stays.
    if (road == roads_.end() || map == maps_.end())
        return FirebaseWrapper::LogError("MissingRoad",
                                         "There is no road for map " + area + ", level " + level);
    road_ = road->second.get();
    map_ = &map->second;
}

}  // namespace game
