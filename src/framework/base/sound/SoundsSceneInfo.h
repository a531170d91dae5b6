#pragma once

#include <vector>

#include "framework/base/assets/AssetsLoader.h"
#include "framework/base/settings/AppSetting.h"
#include "framework/base/utils/Completion.h"

namespace game {

/// The sounds of one sound scene, loaded and unloaded together.
class SoundsSceneInfo {
public:
    SoundsSceneInfo(const AppSetting& setting, const Assets& assets) : setting_(setting), assets_(assets) {}

    void AddSound(unsigned assetIndex);
    void LoadSounds(Scope& scope, std::function<void()> onLoadComplete);
    void UnloadSounds();
    void ResetLoadIndication();

private:
    enum class State { notLoaded, loading, ready };

    const AppSetting& setting_;
    const Assets& assets_;
    State state_ = State::notLoaded;
    std::vector<AssetLoadInfo> sounds_;
    AssetsLoader loader_;
    Completion<> loaded_;
    Scope loads_{nullptr};
};

}  // namespace game
