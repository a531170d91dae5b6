#pragma once

#include "framework/screens/scenes/GameBase.h"

namespace game {

/// The places of the app's screens in the scene table.
struct SceneIndex {
    enum : unsigned {
        START_SCENE_INDEX,
        GAME_OPTIONS_SCENE_INDEX,
        PLAY_SCENE_INDEX,
        GIFTS_SCENE_INDEX,
        CAR_SELECTION_SCENE_INDEX,
        CAR_BACKGROUND_SELECTION_SCENE_INDEX,
        LEVEL_SELECTION_SCENE_INDEX,
        ACTIVITY_SELECTION_SCENE_ID,
        ACTIVITITIES_SCENE_1_INDEX,
        ACTIVITITIES_SCENE_2_INDEX,
        NUM_SCENES
    };
};

/// The road race's screens and their order: start, vehicle, map, level, race. Beside them, the mini-games.
class DashwayGame : public GameBase {
public:
    DashwayGame(const Xml& dataXml, GameInfo& gameInfo);

protected:
    std::unique_ptr<Scene> Instantiate_Scene(const Xml& dataXml, unsigned sceneIndex) override;
    unsigned NextSceneIndex(unsigned currSceneIndex) override;
    unsigned PlaySceneIndex() override { return SceneIndex::START_SCENE_INDEX; }

private:
    // None without their element.
    std::unique_ptr<Scene> MakeGamesScreen(const Xml& scenes);
    std::unique_ptr<Scene> MakeHost(unsigned sceneIndex, const Xml& element);
};

}  // namespace game
