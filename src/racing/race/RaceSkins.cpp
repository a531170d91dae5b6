#include "racing/race/RaceSkins.h"

#include "framework/services/FirebaseWrapper.h"

namespace game {

RaceSkins::RaceSkins(const Xml& playScene, const std::function<void()>& pageCompleted) {
    for (const Xml& skin : playScene.children("game_skin")) {
        const std::string area = skin.attribute("area");
        sheets_[area] =
            std::make_unique<AtlasLoader>(skin.attribute("main_spritesheet_path"), false, true, area);
        int level = 0;
        for (const Xml& road : skin.children("background"))
            roads_[area + std::to_string(level++)] = std::make_unique<Background>(road, pageCompleted);
    }
    if (roads_.empty()) throw Error("<" + playScene.name() + "> lacks a <game_skin> with a <background>");
    road_ = roads_.begin()->second.get();
    sheet_ = sheets_.begin()->second.get();
}

void RaceSkins::Choose(const std::string& area, const std::string& level) {
    const auto road = roads_.find(area + level);
    const auto sheet = sheets_.find(area);
    if (road == roads_.end() || sheet == sheets_.end())
        return FirebaseWrapper::LogError("MissingRoad",
                                         "There is no road for map " + area + ", level " + level);
    road_ = road->second.get();
    sheet_ = sheet->second.get();
}

void RaceSkins::Load(Scope& scope, std::function<void()> onLoadComplete) {
    road_->LoadAssets(scope, [this, &scope, onLoadComplete] {
        sheet_->Load(scope, [onLoadComplete] { onLoadComplete(); });
    });
}

void RaceSkins::Unload() {
    road_->StopMoving();
    road_->RemovePagesObjects();
    sheet_->Unload();
}

}  // namespace game
