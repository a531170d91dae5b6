#pragma once

#include "framework/screens/scenes/AdScene.h"
#include "racing/race/DashwayPlayScene.h"

namespace game {

/// The screen of the race. It goes back to the levels when the race is over.
class PlayScene : public AdScene {
public:
    PlayScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes = 0);

    DashwayPlayScene& race() { return race_; }

    void AddSceneObjects() override;
    void AddLanguageSceneObjects() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;
    void Suspend() override;
    void Resume() override;

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;

private:
    void StartRace();

    DashwayPlayScene race_;
};

}  // namespace game
