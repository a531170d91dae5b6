#pragma once

namespace game {

/// How an activity is reached. An activity map holds one for each id, as an object:
///     map["frog"].as<SelectedActivityInfo>()
struct SelectedActivityInfo {
    const unsigned sceneId;               // of the scene that plays it
    const bool updateSelectedActivityId;  // false: that scene takes the next of its rotation
};

}  // namespace game
