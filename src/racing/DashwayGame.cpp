#include "racing/DashwayGame.h"

#include "framework/rewards/FireworkAnimation.h"
#include "framework/scenes/StartScene.h"
#include "racing/GameScore.h"
#include "racing/race/PlayScene.h"
#include "racing/selection/ItemSelectionScene.h"
#include "racing/selection/LevelSelectionScene.h"

namespace game {

namespace {

/// All screens share the fireworks: they are there before whatever the base class builds.
const Xml& WithFireworks(const Xml& dataXml, GameInfo& gameInfo) {
    gameInfo.Globals()[GlobalVariables::FIREWORK_ANIMATION] = {};
    if (const Xml fireworks = dataXml.child("firework_animation")) FireworkAnimation::Create(fireworks);
    return dataXml;
}

}  // namespace

DashwayGame::DashwayGame(const Xml& dataXml, GameInfo& gameInfo)
    : GameBase(WithFireworks(dataXml, gameInfo), gameInfo,
               {.size = SceneIndex::NUM_SCENES,
                .start = SceneIndex::START_SCENE_INDEX,
                .home = SceneIndex::START_SCENE_INDEX,
                .gifts = SceneIndex::GIFTS_SCENE_INDEX}) {
    giftsThreshold(5);
}

std::unique_ptr<Scene> DashwayGame::Instantiate_Scene(const Xml& dataXml, unsigned sceneIndex) {
    const Xml scenes = dataXml.child("scenes");
    const auto element = [&scenes](const char* name) {
        const Xml found = scenes.child(name);
        if (!found) throw Error(std::string("data.xml lacks the scene <") + name + ">");
        return found;
    };
    switch (sceneIndex) {
        case SceneIndex::START_SCENE_INDEX:
            return CreateScene<StartScene>(sceneIndex, element("start_scene"), *this, gameInfo());
        case SceneIndex::CAR_SELECTION_SCENE_INDEX:
            return CreateScene<ItemSelectionScene>(sceneIndex, element("car_selection_scene"), *this,
                                                   gameInfo());
        case SceneIndex::CAR_BACKGROUND_SELECTION_SCENE_INDEX:
            return CreateScene<ItemSelectionScene>(sceneIndex, element("car_bg_selection_scene"), *this,
                                                   gameInfo());
        case SceneIndex::LEVEL_SELECTION_SCENE_INDEX:
            return CreateScene<LevelSelectionScene>(sceneIndex, element("level_selection_scene"), *this,
                                                    gameInfo());
        case SceneIndex::PLAY_SCENE_INDEX:
            return CreateScene<PlayScene>(sceneIndex, element("play_scene"), *this, gameInfo());
        default:
            return nullptr;
    }
}

unsigned DashwayGame::NextSceneIndex(unsigned currSceneIndex) {
    Dictionary& globals = gameInfo().Globals();
    const std::string& chosen = gameInfo().challengeId;
    switch (currSceneIndex) {
        case SceneIndex::START_SCENE_INDEX:
            globals["selected_veh_type"] = "car";
            return SceneIndex::CAR_SELECTION_SCENE_INDEX;
        case SceneIndex::CAR_SELECTION_SCENE_INDEX:
            globals["selected_veh_index"] = chosen;
            GameScore::Instance().SetSelectedCar(unsignedFrom(chosen));
            return SceneIndex::CAR_BACKGROUND_SELECTION_SCENE_INDEX;
        case SceneIndex::CAR_BACKGROUND_SELECTION_SCENE_INDEX:
            globals["selected_map_index"] = chosen;
            return SceneIndex::LEVEL_SELECTION_SCENE_INDEX;
        case SceneIndex::LEVEL_SELECTION_SCENE_INDEX:
            globals["selected_level_index"] = chosen;
            return SceneIndex::PLAY_SCENE_INDEX;
        case SceneIndex::GAME_OPTIONS_SCENE_INDEX:
            return SceneIndex::PLAY_SCENE_INDEX;
        default:
            return SceneIndex::START_SCENE_INDEX;
    }
}

}  // namespace game
