/*
 * Keeps a scene's list of files, each a number in the shared registry with the image it had when
 * the last load ended. Load passes the list to a SceneAssetsLoader, and Loaded stores the images;
 * CheckFiles then gathers the failures and sets hasGaps_, which makes the next Load run although
 * isLoaded_ is true. In a change of language, RemoveLanguageSceneObjects must come before
 * AddLanguageSceneObjects, because it records the stage indexes that the other one uses.
 */
#include "framework/stage/pictures/SceneAssets.h"

#include "framework/base/assets/Assets.h"
#include "framework/base/settings/AppSetting.h"
#include "framework/base/utils/DebugLog.h"
#include "framework/base/utils/Random.h"

namespace game {

unsigned SceneAssets::AddAssetInfo(const SceneAssetInfo& asset) {
    entries_.push_back({asset});
    return static_cast<unsigned>(entries_.size() - 1);
}

unsigned SceneAssets::AddAsset(const std::string& file, const AssetDimensions& dim) {
    return AddAssetInfo(SceneAssetInfo(assets_.AddAsset(file), &dim));
}

unsigned SceneAssets::AddOwnFile(const std::string& file, bool withImage) {
    return AddAssetInfo(SceneAssetInfo(assets_.AddAsset(file, false, nullptr, withImage, withImage, owner_)));
}

AssetPtr SceneAssets::Asset(unsigned assetIndex) const {
    return assets_.Asset(entries_.at(assetIndex).info.index);
}

void SceneAssets::ReplaceSceneAsset(unsigned assetIndex, const SceneAssetInfo& asset) {
    // The stored image is not touched: image() gives the old one until the next load or unload.
    entries_.at(assetIndex).info = asset;
    isLoaded_ = false;
}

void SceneAssets::Flush() {
    loading_.end();
    loaded_.Drop();
    entries_.clear();
    isLoaded_ = false;
}

void SceneAssets::Load(Scope& scope, std::function<void()> onLoadComplete) {
    std::vector<SceneAssetInfo> files;
    for (const Entry& entry : entries_) {
        files.push_back(entry.info);
        // Of a load that was given up, and so not checked: the picture would count as loaded.
        if (!assets_.Asset(entry.info.index)->TakeFailure().empty()) hasGaps_ = true;
    }
    if (isLoaded_ && !hasGaps_) {
        if (onLoadComplete) onLoadComplete();
        return;
    }
    loaded_.Keep(scope, std::move(onLoadComplete));
    SceneAssetsLoader(loading_.anew(), files, assets_, setting_.language().path, [this] { Loaded(); });
}

void SceneAssets::Loaded() {
    for (Entry& entry : entries_) entry.image = assets_.Asset(entry.info.index)->image();
    // Both flags are settled before the callback runs: it may call CheckFiles, and clearing
    // hasGaps_ afterwards would lose what that found.
    isLoaded_ = true;
    hasGaps_ = false;
    loaded_.Tell();
}

void SceneAssets::CheckFiles() {
    std::vector<AssetPtr> essential, others;
    for (const Entry& entry : entries_)
        (entry.info.isEssential ? essential : others).push_back(assets_.Asset(entry.info.index));
    const std::string fatal = TakeFailures(essential), lacking = TakeFailures(others);
    if (!fatal.empty() || !lacking.empty()) hasGaps_ = true;
    // Logged before the error is thrown, or a missing essential file would hide the others.
    if (!lacking.empty()) DebugLog(lacking);
    if (!fatal.empty()) throw Error(fatal);
}

void SceneAssets::Unload(bool peformSafeUnloadOnly) {
    // Read before the scope ends, because afterwards it could no longer tell that a load was
    // running.
    const bool wasLoading = loading_.busy();
    loading_.end();
    loaded_.Drop();
    for (Entry& entry : entries_) {
        const AssetPtr asset = assets_.Asset(entry.info.index);
        const bool hasImage =
            asset->image() || (wasLoading && asset->isLoadingInProgress());  // or may get one
        // A safe unload passes over a sheet's .xml, which has no image, and over a picture that
        // has copies in use.
        if (peformSafeUnloadOnly && (!hasImage || asset->AreMultipleCopiesCreated())) continue;
        if (entry.info.isBitmapPersistent) {
            asset->UnloadImage();
        } else {
            asset->Unload();
        }
        entry.image = nullptr;
        // Cleared only when an entry was really unloaded. If a safe unload passes over all of
        // them, the next Load can still end at once.
        isLoaded_ = false;
    }
}

std::vector<ImagePtr> SceneAssets::images() const {
    std::vector<ImagePtr> images;
    for (const Entry& entry : entries_) images.push_back(entry.image);
    return images;
}

bool SceneAssets::HasSpecificLanguageAsset() const {
    return std::any_of(entries_.begin(), entries_.end(), [this](const Entry& entry) {
        return assets_.Asset(entry.info.index)->isLanguageSpecific();
    });
}

std::vector<AssetPtr> SceneAssets::RandomAsset(unsigned numAssets) const {
    std::vector<AssetPtr> chosen;
    for (const Entry& entry : entries_) chosen.push_back(assets_.Asset(entry.info.index));
    // Shuffles only the front. With 5 files and numAssets 2, place 0 is swapped with one of 0 to 4
    // and place 1 with one of 1 to 4; the other three follow in whatever order results.
    for (std::size_t i = 0; i < std::min<std::size_t>(numAssets, chosen.size()); ++i) {
        std::swap(chosen[i], chosen[i + Utils::RandomIndex(chosen.size() - i)]);
    }
    return chosen;
}

void SceneAssets::RemoveLanguageSceneObjects(Stage& stage) {
    for (Entry& entry : entries_) {
        const AssetPtr asset = assets_.Asset(entry.info.index);
        const ImagePtr image = asset->isLanguageSpecific() ? asset->image() : nullptr;
        if (!image || image->parent() != &stage) continue;
        // Neighbours at 3 and 4 both record 3, as the second moves down when the first leaves. Put
        // back in reverse, the second goes in at 3, and the first, also at 3, pushes it up to 4.
        entry.removedFrom = stage.indexOf(*image);
        stage.removeChild(image);
    }
}

void SceneAssets::AddLanguageSceneObjects(Stage& stage) {
    // Backwards: each index was read when the images before it had gone already.
    for (auto entry = entries_.rbegin(); entry != entries_.rend(); ++entry) {
        // Reset before the checks below, so that an index serves one change of language only, even
        // when there is no new image.
        const int index = std::exchange(entry->removedFrom, -1);
        const AssetPtr asset = assets_.Asset(entry->info.index);
        const ImagePtr image = asset->image();
        if (index < 0 || !image) continue;
        if (entry->info.dimensions) asset->Dimensions(&*entry->info.dimensions);
        stage.addChildAt(image, index);
    }
}

}  // namespace game
