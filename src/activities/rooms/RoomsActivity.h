#pragma once

#include "activities/rooms/RoomScene.h"
#include "framework/screens/selection/ActivitySelectionScene.h"

namespace game::rooms {

/// A selection screen of rooms, shown as an activity. A room plays in a scene of its own, which the game is
/// given, and its end leads back here.
class RoomsActivity : public AnimationInterface {
public:
    explicit RoomsActivity(const Xml& xml);

protected:
    void LoadContent(std::function<void()> onLoadComplete) override;
    void Run() override;
    void HWBackHandler() override { onAnimComplete(); }
    void Stopped() override;
    void UnloadContent() override;

private:
    std::unique_ptr<ActivitySelectionScene> activitySelectionScene_;
    RoomScene* activityScene_ = nullptr;  // the game's
};

}  // namespace game::rooms
