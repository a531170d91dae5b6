#include "framework/features/guide/TaskMessage.h"

#include "framework/features/activity/SelectedActivityInfo.h"
#include "framework/features/info/GameInfo.h"
#include "framework/features/info/Screens.h"

namespace game {

namespace {

/// Tasks that begin with a choice, and the `globals` value that holds the scene of that choice.
constexpr std::pair<std::string_view, const char*> CHOICES[] = {
    {"room_activity", GlobalVariables::ROOMS_SELECTION_SCENE_ID},
    {"new_cake", GlobalVariables::CAKES_SELECTION_SCENE_ID},
};

Value Find(const Dictionary& dictionary, std::string_view key) {
    const auto found = dictionary.find(key);
    return found == dictionary.end() ? Value() : found->second;
}

std::shared_ptr<SelectedActivityInfo> EntryOf(const std::string& id) {
    return Find(Screens::Current().ActivitiesDictionary(), id).as<SelectedActivityInfo>();
}

unsigned SceneOf(const std::string& id) {
    if (const auto entry = EntryOf(id)) return entry->sceneId;
    for (const auto& [task, key] : CHOICES) {
        const Value scene = Find(GameInfo::Instance().Globals(), key);
        if (id == task && !scene.missing()) return static_cast<unsigned>(scene.toWhole());
    }
    return NONE;
}

}  // namespace

unsigned TaskMessage::SceneToOpen() const {
    const unsigned scene = SceneOf(Id());
    const Screens& screens = Screens::Current();
    // The dictionary also names games that their host lacks.
    const bool canOpen = EntryOf(Id()) ? screens.Hosts(scene, Id()) : screens.IsSceneAvailable(scene);
    return canOpen ? scene : NONE;
}

bool TaskMessage::MessageClicked() {
    const unsigned scene = SceneToOpen();
    if (scene == NONE) return true;
    GameInfo& info = GameInfo::Instance();
    if (EntryOf(Id())) info.Globals()[GlobalVariables::SELECTED_ACTIVITY_ID] = Id();
    Screens::Current().LoadScene(scene, true);
    info.ShowInterstitialAd();
    return true;
}

}  // namespace game
