#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/features/activity/AnimationInterface.h"

namespace game {

/// The activities that an element lists, built once and handed out in turn or by their key:
///
///     <animation_activities randomize_first="true">
///       <animation_activity id="meteors" .../>                      its key is "meteors"
///       <animation_activity id="frog" unique_id="pond" .../>        its key is "pond"
///       <animation_activity id="previous_animation" previous_unique_id="pond"/>   that same frog again
///     </animation_activities>
///
/// An entry that can't be built gives its message and leaves its slot empty; a list without entries is an
/// error. All are there when the first is asked for; whoever builds them before spares the child a wait.
class AnimationActivities {
public:
    AnimationActivities(const Xml& xml, GameInfo& gameInfo, bool randomizeFirst = false);

    bool BuildSome();  // the next few; whether some are left
    void BuildAll() {
        while (BuildSome()) {
        }
    }

    AnimationInterface* SelectActivity();                 // the next in turn; none for an empty slot
    AnimationInterface* Activity(const std::string& id);  // or none
    int ActivitiesCount() const { return static_cast<int>(entries_.size()); }  // empty slots too

    Xml Entry(const AnimationInterface& activity) const;  // that it was built from
    static std::string Key(const Xml& entry);

private:
    static constexpr std::size_t SOME = 8;  // take a slow phone a fifth of a second

    AnimationInterface* Build(const Xml& entry);
    AnimationInterface* Find(const std::string& id) const;

    const std::vector<Xml> entries_;
    const ActivityTypes& types_;
    struct Built {
        std::unique_ptr<AnimationInterface> activity;
        Xml entry;
    };
    std::vector<Built> built_;
    std::vector<AnimationInterface*> activities_;
    std::map<std::string, AnimationInterface*> activitiesMap_;
    std::size_t currentActivity_ = 0;
};

}  // namespace game
