/*
 * Builds the app's screens from data.xml and decides which one follows which. The constructor
 * gives the base class the size of the scene table and its fixed places; Instantiate_Scene makes
 * the scene for one index, and NextSceneIndex names the successor of a scene. That last method
 * also records what was chosen: it copies the challenge id into globals such as
 * selected_map_index, which is how a selection travels on to later screens.
 */
#include "racing/DashwayGame.h"

#include "framework/features/activity/SelectedActivityInfo.h"
#include "framework/screens/selection/ActivitySelectionScene.h"
#include "framework/screens/standard/ActivityScene.h"
#include "framework/screens/standard/GiftsScene.h"
#include "framework/screens/standard/StartScene.h"
#include "framework/stage/animation/FireworkAnimation.h"
#include "racing/GameScore.h"
#include "racing/race/PlayScene.h"
#include "racing/selection/GameOptionsScene.h"
#include "racing/selection/ItemSelectionScene.h"
#include "racing/selection/LevelSelectionScene.h"

namespace game {

namespace {

/// All screens share the fireworks: they are there before whatever the base class builds.
const Xml& WithFireworks(const Xml& dataXml, GameInfo& gameInfo) {
    // An empty entry goes in first, so the key is there, without fireworks, when the element is
    // missing.
    gameInfo.Globals()[GlobalVariables::FIREWORK_ANIMATION] = {};
    if (const Xml fireworks = dataXml.child("firework_animation"))
        runGuarded([&] { FireworkAnimation::Create(fireworks); });
    // Returned unchanged, so that the call can stand inside the argument list of the base
    // constructor.
    return dataXml;
}

/// Every game of the first host is opened by its key; the second one plays its puzzles in turn.
Dictionary ActivitiesMap(const Xml& firstHost) {
    const Value byKey = std::make_shared<SelectedActivityInfo>(
        SelectedActivityInfo{SceneIndex::ACTIVITITIES_SCENE_1_INDEX, true});
    Dictionary map;
    for (const Xml& entry : firstHost.child("animation_activities").children("animation_activity"))
        map[AnimationActivities::Key(entry)] = byKey;
    // Set after the loop, so this entry wins if the first host lists a game under the same key.
    map["objects_puzzles"] = std::make_shared<SelectedActivityInfo>(
        SelectedActivityInfo{SceneIndex::ACTIVITITIES_SCENE_2_INDEX, false});
    return map;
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
    // Scenes fetched through this helper are required: a missing one ends in an Error with its
    // name. The other cases return null when their element is absent.
    const auto element = [&scenes](const char* name) {
        const Xml found = scenes.child(name);
        if (!found) throw Error(std::string("data.xml lacks the scene <") + name + ">");
        return found;
    };
    switch (sceneIndex) {
        case SceneIndex::START_SCENE_INDEX:
            return CreateScene<StartScene>(sceneIndex, element("start_scene"), *this, gameInfo());
        case SceneIndex::GAME_OPTIONS_SCENE_INDEX:
            if (const Xml options = scenes.child("game_selection_scene"))
                return CreateScene<GameOptionsScene>(sceneIndex, options, *this, gameInfo());
            return nullptr;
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
        case SceneIndex::GIFTS_SCENE_INDEX:
            // Asked beforehand, because element() would throw, while a missing gifts screen is to
            // give null.
            if (!scenes.child("gifts_scene")) return nullptr;
            return CreateScene<GiftsScene>(sceneIndex, element("gifts_scene"), *this, gameInfo());
        case SceneIndex::ACTIVITY_SELECTION_SCENE_ID:
            return MakeGamesScreen(scenes);
        case SceneIndex::ACTIVITITIES_SCENE_1_INDEX:
            return MakeHost(sceneIndex, scenes.child("animation_activities_scene_1"));
        case SceneIndex::ACTIVITITIES_SCENE_2_INDEX:
            return MakeHost(sceneIndex, scenes.child("animation_activities_scene_2"));
        default:
            return nullptr;
    }
}

std::unique_ptr<Scene> DashwayGame::MakeGamesScreen(const Xml& scenes) {
    const Xml element = scenes.child("activity_selection_scene");
    if (!element) return nullptr;
    // Filled before the scene is made, because the scene gets the dictionary as an argument.
    ActivitiesDictionary() = ActivitiesMap(scenes.child("animation_activities_scene_1"));
    auto scene = CreateScene<ActivitySelectionScene>(SceneIndex::ACTIVITY_SELECTION_SCENE_ID, element, *this,
                                                     gameInfo(), ActivitiesDictionary());
    // Written after the scene is built, so without the element, or if building throws, both
    // globals stay as they were.
    gameInfo().Globals()[GlobalVariables::ACTIVITY_SELECTION_SCENE_AVAILABLE] = true;
    gameInfo().Globals()[GlobalVariables::ACTIVITY_SELECTION_SCENE_ID] = scene->sceneId();
    return scene;
}

// An absent child comes in as an empty Xml, which counts as false and gives null.
std::unique_ptr<Scene> DashwayGame::MakeHost(unsigned sceneIndex, const Xml& element) {
    return element ? CreateScene<ActivityScene>(sceneIndex, element, *this, gameInfo()) : nullptr;
}

unsigned DashwayGame::NextSceneIndex(unsigned currSceneIndex) {
    Dictionary& globals = gameInfo().Globals();
    const std::string& chosen = gameInfo().challengeId;
    switch (currSceneIndex) {
        case SceneIndex::START_SCENE_INDEX:
            globals["selected_veh_type"] = "car";
            return SceneIndex::CAR_SELECTION_SCENE_INDEX;
        case SceneIndex::CAR_SELECTION_SCENE_INDEX:
            // Choosing "2" here, for example, sets selected_veh_index to "2", saves car 2 and
            // leads to index 5, the map screen. Of the choices in this method, only the car goes
            // into GameScore as well.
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
            // The race follows directly, and the selection globals keep what they held.
            return SceneIndex::PLAY_SCENE_INDEX;
        default:
            // The end of a race, too, leads here and so back to the start.
            return SceneIndex::START_SCENE_INDEX;
    }
}

}  // namespace game
