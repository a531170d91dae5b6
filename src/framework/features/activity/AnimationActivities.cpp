/*
 * Builds the activities of an XML list in order and hands them out by turn or by key. activities_
 * has one slot for each entry handled so far, so its size is also the index of the next entry.
 * built_ owns the objects; slots and map hold plain pointers, and several may share one object.
 */
#include "framework/features/activity/AnimationActivities.h"

#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"

namespace game {

AnimationActivities::AnimationActivities(const Xml& xml, GameInfo& gameInfo, bool randomizeFirst)
    : entries_(xml.children("animation_activity")), types_(gameInfo.activityTypes()) {
    if (entries_.empty()) throw Error("Unexpected flow!!!! " + Named(xml) + " has no <animation_activity>");
    if (randomizeFirst || xml.isTrue("randomize_first"))
        currentActivity_ = Utils::RandomIndex(entries_.size());
}

bool AnimationActivities::BuildSome() {
    const std::size_t end = std::min(entries_.size(), activities_.size() + SOME);
    while (activities_.size() < end) {
        const Xml& entry = entries_[activities_.size()];
        AnimationInterface* activity = nullptr;
        runGuarded([&] { activity = Build(entry); });
        // A failed build is pushed as null, too: the slots must stay in step with entries_.
        activities_.push_back(activity);
        activitiesMap_[Key(entry)] = activity;
    }
    // Of 20 entries, three calls handle 8, 8 and 4, and answer true, true, false.
    return end < entries_.size();
}

AnimationInterface* AnimationActivities::Build(const Xml& entry) {
    const std::string id = entry.attribute("id");
    // Finds only what stands earlier in the list, as later entries aren't in the map yet.
    if (id == "previous_animation") return Find(entry.attribute("previous_unique_id"));
    if (id == "feeding") return nullptr;  // only keeps its place in the rotation
    const auto type = types_.find(id);
    if (type == types_.end()) throw Error("Unexpected animation type \"" + id + "\"");
    built_.push_back({type->second(entry), entry});
    return built_.back().activity.get();
}

AnimationInterface* AnimationActivities::SelectActivity() {
    BuildAll();
    // Three entries come as 0, 1, 2, 0. The constructor refuses an empty list, so the modulo has
    // no zero to divide by.
    return activities_[std::exchange(currentActivity_, (currentActivity_ + 1) % activities_.size())];
}

AnimationInterface* AnimationActivities::Activity(const std::string& id) {
    BuildAll();
    return Find(id);
}

AnimationInterface* AnimationActivities::Find(const std::string& id) const {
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
