#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/Common.h"

namespace game {

class AtlasInfo;
class ItemsCostManager;

/// The guide: a figure with a speech bubble that slides in from the right edge. Without its element it
/// does nothing.
class Character : public Container {
public:
    static Character& instance();  // made at first use

    // Set up once, by the hub.
    void Init(const Xml& /*xml*/, std::shared_ptr<AtlasInfo> /*sceneAtlasInfo*/ = nullptr) {}
    bool Initialized() const { return false; }
    void SetAtlasLoader(std::shared_ptr<AtlasInfo> /*sceneAtlasInfo*/) {}
    void Load(Scope& /*scope*/, std::function<void()> onComplete = nullptr) {
        if (onComplete) onComplete();
    }

    // Lines: sounds of the hub, by their names.
    void SetY(double /*value*/) {}
    bool PlaySound(const std::string& /*name*/) { return false; }
    bool PlaySound(Scope& scope, const std::string& line, std::function<void()> onComplete = nullptr) {
        return PlaySoundSequence(scope, {line}, {0, 0}, std::move(onComplete));
    }
    bool PlaySoundSequence(Scope& /*scope*/, std::vector<std::string> /*names*/,
                           std::vector<double> /*delays*/, std::function<void()> onComplete = nullptr) {
        if (onComplete) onComplete();
        return false;
    }
    void PlayRandomSound(Scope& scope, const std::vector<std::string>& names,
                         std::function<void()> onComplete = nullptr) {
        PlaySoundSequence(scope, names, {}, std::move(onComplete));
    }
    void PlayAnimation(const std::string& /*name*/) {}
    void Hide() {}

    // Tasks, praise and rewards.
    void SetViewMode(bool /*fsmEnable*/, bool /*bubbleVisible*/) {}
    void AddEventsListners() {}
    void RemoveEventsListners() {}
    void SetCostManager(ItemsCostManager* /*costManager*/) {}
    void InitiateNewTask() {}
    void TaskDone(const std::string& /*taskId*/) {}

    // The app leaves the front, and returns.
    void Suspend() {}
    void Resume() {}
};

}  // namespace game
