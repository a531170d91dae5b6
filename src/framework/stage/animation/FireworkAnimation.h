#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

/// Fireworks over the current screen: three colours burst in turn, with a sound. All users share one;
/// each loads it with its other assets, and stops and unloads it when it leaves.
class FireworkAnimation {
public:
    static constexpr int MAX_LOAD_COUNER = 5;  // that many users at once are an error

    /// From a `firework_animation` element. The newest one is the shared one.
    static std::shared_ptr<FireworkAnimation> Create(const Xml& xmlInfo);
    static std::shared_ptr<FireworkAnimation> Shared();  // in `globals`; none when the app has none

    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);  // perhaps called at once
    void Unload();

    /// The success sound comes with the first burst, `delayInSec` from now.
    void StartFireworks(const ContainerPtr& sprite, unsigned successSoundIndex = NONE, double delayInSec = 0);
    void StopAnimationSoftly();  // quieter, and over after a second
    void StopAnimation();

private:
    explicit FireworkAnimation(const Xml& xmlInfo);

    void Loaded();
    void AddFireworks(const ContainerPtr& sprite, unsigned successSoundIndex, double delay);
    void PlaySound(unsigned index);

    AtlasLoader sheet_;
    unsigned soundSceneId_, sound_;
    std::vector<std::string> prefixes_;  // in the order of the heights; shuffled for each show

    int loadCounter_ = 0;
    bool isLoaded_ = false;
    std::shared_ptr<Notice<>> loaded_;  // of the load under way

    std::vector<ClipPtr> fireworks_;
    std::vector<ChannelPtr> channels_;

    Scope load_{nullptr}, show_{nullptr}, fading_{&show_};
};

}  // namespace game
