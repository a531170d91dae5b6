#pragma once

#include "framework/screens/standard/ActivityScene.h"

namespace game::rooms {

/// Plays the room that was tapped. It takes the room's key out of `globals` "SelectedActivityID" and puts
/// back that of the selection, which the host before it reads when the child returns.
class RoomScene : public ActivityScene {
public:
    RoomScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo, std::string selectionKey)
        : ActivityScene(id, xml, game, gameInfo), selectionKey_(std::move(selectionKey)) {}

    void Unload(bool peformSafeUnloadOnly) override {
        ActivityScene::Unload(peformSafeUnloadOnly);
        unloaded.tell();
    }
    Notice<> unloaded;  // after a visit, and when a room fails to load

protected:
    void LoadContent(std::function<void()> onLoadComplete) override {
        Value& selected = gameInfo().Globals()[GlobalVariables::SELECTED_ACTIVITY_ID];
        if (selected.toText() != selectionKey_) room_ = std::exchange(selected, selectionKey_);
        ActivityScene::LoadContent(std::move(onLoadComplete));
    }
    Value SelectedId() const override { return room_; }

private:
    const std::string selectionKey_;
    Value room_;
};

}  // namespace game::rooms
