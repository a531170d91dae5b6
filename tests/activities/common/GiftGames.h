#pragma once

#include "framework/game/GameBase.h"
#include "framework/state/GameInfo.h"

/// For games that count their hints and end with a gift.
namespace support {

inline std::int64_t StoredCount(std::string_view key) {
    const engine::Store& store = game::GameInfo::Instance().setting().appSettingObject();
    return store.has(key) ? store.get(key).toWhole() : -1;
}

inline bool IsAtGifts() {
    const game::GameBase& app = game::GameBase::CurrentGame();
    return !app.IsMovePending() && app.CurrentScene() == app.Scenes().at(app.giftsSceneId()).get();
}

/// The bounds on the stage of all that can be seen under that name, the lowest first.
inline std::vector<engine::Rect> AllShown(std::string_view name,
                                          const engine::Container& root = engine::Loop::current().stage()) {
    std::vector<engine::Rect> found;
    for (const engine::DisplayPtr& child : root.children()) {
        if (!child->visible()) continue;
        if (child->name == name) found.push_back(child->boundsIn(*child->stage()));
        if (const auto* inner = dynamic_cast<const engine::Container*>(child.get()))
            for (const engine::Rect& rect : AllShown(name, *inner)) found.push_back(rect);
    }
    return found;
}

}  // namespace support
