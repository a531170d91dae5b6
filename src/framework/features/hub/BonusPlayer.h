#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "framework/base/utils/Completion.h"
#include "framework/features/activity/AnimationActivities.h"

namespace game {

/// Little games between levels: for each scene a countdown to the next one, and the host that plays it.
/// This app's hub has no `animation_activities`.
class BonusPlayer {
public:
    BonusPlayer(const Xml& animationActivities, GameInfo& gameInfo);  // without the element: no games

    AnimationActivities* activities() const { return activities_.get(); }

    void Arm(const std::string& key, int fewestLevels, int mostLevels);
    bool IsDueNext(const std::string& key) const;  // never for a key that was not armed
    bool CountDown(const std::string& key);        // true: due now, and armed again

    /// In place of the one that runs. "": the next in turn. A game that the app lacks, or that
    /// fails to load, is over at once.
    void Start(Scope& scope, const std::string& id, std::function<void()> onComplete);
    void Stop();  // without the callback

private:
    struct Countdown {
        int fewest, most, left;
    };
    AnimationInterface* Choose(const std::string& id);
    void PutAway();
    void Completed();

    std::unique_ptr<AnimationActivities> activities_;
    std::map<std::string, Countdown> countdowns_;
    AnimationInterface* running_ = nullptr;
    Completion<> completed_;
    Scope playing_{nullptr};
};

}  // namespace game
