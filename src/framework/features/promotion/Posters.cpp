/*
 * Registers the poster of an app if its file is present, and keeps at most one of them loaded.
 * Draw replaces the current one by a weighted draw; Read and MakeImage then load it in two steps,
 * both under loading_. They look it up with at(), so isDrawn() must hold first.
 */
#include "framework/features/promotion/Posters.h"

#include "framework/base/state/GlobalGameInfo.h"

namespace game {

Posters::Posters(const VelnorApps& apps, unsigned gameId, const std::vector<unsigned>& appsWeights)
    : randomizer_(apps, gameId, "LargePopupRandomizer", appsWeights) {
    Assets& assets = GlobalGameInfo::Instance().assets();
    for (unsigned id = 0; id < VelnorApps::NUM_APPS; ++id) {
        const std::string file = apps.App(id).largePopUpPath();
        if (file.empty() || !assets.IsAssetAvailable(file)) continue;
        pictures_[id] =
            std::make_shared<BitmapImageAsset>(file, false, false, false, false);  // no texture yet
        assets.AddAssetObject(pictures_[id]);
    }
    // Follows the loop because it asks pictures_: an app left with weight but without a picture
    // could be drawn and make at() throw.
    randomizer_.DisableApps([this](unsigned id) { return !pictures_.contains(id); });
}

void Posters::Draw() {
    Drop();
    app_ = randomizer_.RandomApp();
}

void Posters::Read(std::function<void()> onRead) {
    // A file that is already read calls back at once, before Read returns.
    if (drawn().isLoaded()) return onRead();
    drawn().Load(loading_, GlobalGameInfo::Instance().assets().globalAssetsPath(), std::move(onRead));
}

void Posters::MakeImage(std::function<void()> onMade) {
    Read([this, onMade] { drawn().LoadImage(loading_, onMade); });
}

void Posters::Drop() {
    // Ended first, so that no load is still running on the picture that is unloaded next.
    loading_.end();
    if (isDrawn()) drawn().Unload();
    app_ = NONE;
}

}  // namespace game
