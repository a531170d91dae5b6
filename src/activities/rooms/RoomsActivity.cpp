#include "activities/rooms/RoomsActivity.h"

#include "framework/base/utils/Required.h"
#include "framework/features/activity/SelectedActivityInfo.h"
#include "framework/screens/scenes/GameBase.h"

namespace game::rooms {

RoomsActivity::RoomsActivity(const Xml& xml)
    : AnimationInterface(xml.attribute("id"), ANIMATION_LEAVES_ADS_TO_HOST) {
    const Xml selection = Required(xml, "room_selection"), definition = Required(xml, "room_definition");
    GameBase& game = GameBase::CurrentGame();
    GameInfo& info = GameInfo::Instance();
    const unsigned sceneId = info.soundMngr().NewVirtalSceneId();
    const unsigned activitySceneId = info.soundMngr().NewVirtalSceneId();
    auto activityScene =
        CreateScene<RoomScene>(activitySceneId, definition, game, info, AnimationActivities::Key(xml));

    const Value byKey = std::make_shared<SelectedActivityInfo>(SelectedActivityInfo{activitySceneId, true});
    Dictionary rooms;
    for (const Xml& section : Required(selection, "app_sections").children("section")) {
        rooms[section.attribute("id")] = byKey;
    }
    info.Globals()[GlobalVariables::ACTIVITY_SELECTION_SCENE_AVAILABLE] = "true";
    activitySelectionScene_ = CreateScene<ActivitySelectionScene>(sceneId, selection, game, info, rooms);

    while (activityScene->BuildSome()) {  // all its rooms
    }
    activityScene_ = activityScene.get();
    game.AddScene(std::move(activityScene));
}

void RoomsActivity::LoadContent(std::function<void()> onLoadComplete) {
    activitySelectionScene_->Load(visit(), [this, onLoadComplete] {
        activitySelectionScene_->LoadAtlasesAsync(visit(), [this, onLoadComplete] {
            activitySelectionScene_->CheckFiles();
            onLoadComplete();
        });
    });
}

void RoomsActivity::Run() {
    activitySelectionScene_->AddSceneObjects();
    activitySelectionScene_->AddEventsListners();
    // The tapped room has failed to load: the child may pick another.
    activityScene_->unloaded.listen(run(), [this] { activitySelectionScene_->AddEventsListners(); });
}

void RoomsActivity::Stopped() {
    activitySelectionScene_->RemoveEventsListners();
    activitySelectionScene_->RemoveSceneObjects();
}

void RoomsActivity::UnloadContent() { activitySelectionScene_->Unload(true); }

}  // namespace game::rooms
