#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/data/Xml.h"

namespace game {

class AnimationInterface;

/// Builds an activity from its entry in data.xml. All else that it needs is in the shared state.
using ActivityFactory = std::function<std::unique_ptr<AnimationInterface>(const engine::Xml& entry)>;

/// The activities that an app can build, by the id of their entries. It hands them over in its `AppInput`.
using ActivityTypes = std::map<std::string, ActivityFactory, std::less<>>;

/// The usual factory: `{"meteors", MakeActivity<meteors::MeteorsAnimation>}`.
template <class Activity>
std::unique_ptr<AnimationInterface> MakeActivity(const engine::Xml& entry) {
    return std::make_unique<Activity>(entry);
}

}  // namespace game
