#pragma once

#include "framework/screens/scenes/AdScene.h"
#include "framework/screens/scenes/icons/PlayControl.h"

namespace game {

class DailyBonusDialog;

/// The first screen, with its play button and the daily bonus. On later starts of the app it listens only
/// when the promotion of our other apps is loaded, once a run.
class StartScene : public AdScene {
public:
    StartScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, unsigned attributes = 0);
    ~StartScene() override;

    void AddSceneObjects() override;
    void RemoveSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void AddIconControls() override;
    void RemoveIconControls() override;

protected:
    void Init() override;
    void LoadContent(std::function<void()> onLoadComplete) override;

private:
    void ShowMoreApps();
    void OnDailyHandleComplete();

    std::unique_ptr<PlayControl> playControl_;
    std::unique_ptr<DailyBonusDialog> dailyBonusDialog_;
    bool isMoreAppsShowEnabled_;  // wait for the promotion
    bool areEventsListnersEnabled_ = false;
    bool areEventsListnersAdded_ = false;
};

}  // namespace game
