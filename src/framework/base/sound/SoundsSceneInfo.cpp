#include "framework/base/sound/SoundsSceneInfo.h"

#include "framework/base/assets/Assets.h"

namespace game {

void SoundsSceneInfo::AddSound(unsigned assetIndex) {
    sounds_.push_back({assets_.Asset(assetIndex), assets_.globalAssetsPath()});
}

void SoundsSceneInfo::LoadSounds(Scope& scope, std::function<void()> onLoadComplete) {
    loaded_.Keep(scope, std::move(onLoadComplete));
    if (state_ == State::ready) return loaded_.Tell();
    if (state_ == State::loading) throw Error("Expecetd first to reset any load sound indication");

    for (AssetLoadInfo& sound : sounds_) {
        if (sound.asset->isLanguageSpecific()) sound.basePath = setting_.language().path;
    }
    state_ = State::loading;
    loader_ = AssetsLoader(loads_, sounds_, [this] {
        state_ = State::ready;
        loaded_.Tell();
    });
}

void SoundsSceneInfo::UnloadSounds() {
    loaded_.Drop();
    ResetLoadIndication();
    for (const AssetLoadInfo& sound : sounds_) {
        if (!sound.asset->AreMultipleCopiesCreated()) sound.asset->Unload();
    }
}

void SoundsSceneInfo::ResetLoadIndication() {
    state_ = State::notLoaded;
    loader_.Close();
    loaded_.TellLater();  // a dialog that waits comes all the same
}

}  // namespace game
