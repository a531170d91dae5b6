#include "framework/features/activity/AnimationActivities.h"

#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game {

AnimationActivities::AnimationActivities(const Xml& xml, GameInfo& gameInfo, bool randomizeFirst) {
    const std::vector<Xml> entries = xml.children("animation_activity");
    if (entries.empty()) throw Error("Unexpected flow!!!! " + Named(xml) + " has no <animation_activity>");
    for (const Xml& entry : entries) {
        AnimationInterface* activity = nullptr;
        runGuarded([&] { activity = Build(entry, gameInfo.activityTypes()); });
        activities_.push_back(activity);
        activitiesMap_[Key(entry)] = activity;
    }
    if (randomizeFirst || xml.isTrue("randomize_first"))
        currentActivity_ = Utils::RandomIndex(entries.size());
}

AnimationInterface* AnimationActivities::Build(const Xml& entry, const ActivityTypes& types) {
    const std::string id = entry.attribute("id");
    if (id == "previous_animation") return Activity(entry.attribute("previous_unique_id"));
    if (id == "feeding") return nullptr;  // only keeps its place in the rotation
    const auto type = types.find(id);
    if (type == types.end()) throw Error("Unexpected animation type \"" + id + "\"");
    built_.push_back({type->second(entry), entry});
    return built_.back().activity.get();
}

AnimationInterface* AnimationActivities::SelectActivity() {
    return activities_[std::exchange(currentActivity_, (currentActivity_ + 1) % activities_.size())];
}

AnimationInterface* AnimationActivities::Activity(const std::string& id) const {
    const auto found = activitiesMap_.find(id);
    return found == activitiesMap_.end() ? nullptr : found->second;
}

Xml AnimationActivities::Entry(const AnimationInterface& activity) const {
    for (const Built& built : built_) {
        if (built.activity.get() == &activity) return built.entry;
    }
    return {};
}

std::string AnimationActivities::Key(const Xml& entry) {
    return entry.attribute(entry.has("unique_id") ? "unique_id" : "id");
}

}  // namespace game
