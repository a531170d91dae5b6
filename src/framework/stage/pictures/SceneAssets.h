#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/base/utils/Completion.h"
#include "framework/stage/pictures/SceneAssetsLoader.h"

namespace game {

class AppSetting;

/// The files of a scene. They are only ever added or replaced: a place in the list stays valid.
class SceneAssets {
public:
    /// The owner is the scene's name in the registry of all files.
    SceneAssets(Assets& assets, const AppSetting& setting, std::string owner)
        : assets_(assets), setting_(setting), owner_(std::move(owner)) {}

    unsigned AddAssetInfo(const SceneAssetInfo& asset);  // gives its place
    unsigned AddAsset(const std::string& file, const AssetDimensions& dim);
    unsigned AddOwnFile(const std::string& file, bool withImage = true);  // shared with no other scene
    SceneAssetInfo& AssetInfo(unsigned assetIndex) { return entries_.at(assetIndex).info; }
    AssetPtr Asset(unsigned assetIndex) const;
    void ReplaceSceneAsset(unsigned assetIndex, const SceneAssetInfo& asset);
    void Flush();  // empties the list

    /// Files that fail count as loaded. The callback may come before this returns; a later call takes
    /// the place of an earlier one.
    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void CheckFiles();  // tells of those that failed, the essential ones by an error; they load anew
    /// Safely: shared pictures stay, and everything that has no image of its own. A load that runs ends
    /// without its callback.
    void Unload(bool peformSafeUnloadOnly);
    bool isLoaded() const { return isLoaded_; }
    void ResetLoadingIndication() { isLoaded_ = false; }

    ImagePtr image(unsigned assetIndex) const { return entries_.at(assetIndex).image; }
    std::vector<ImagePtr> images() const;  // as they were when the last load ended
    bool HasSpecificLanguageAsset() const;
    std::vector<AssetPtr> RandomAsset(unsigned numAssets) const;  // all; the first ones are chosen by chance

    // A change of language: its images leave the stage, and the new ones take their places.
    void RemoveLanguageSceneObjects(Stage& stage);
    void AddLanguageSceneObjects(Stage& stage);

private:
    struct Entry {
        SceneAssetInfo info;
        ImagePtr image = nullptr;
        int removedFrom = -1;  // its index on the stage
    };
    void Loaded();

    Assets& assets_;
    const AppSetting& setting_;
    const std::string owner_;
    std::vector<Entry> entries_;
    bool isLoaded_ = false;
    bool hasGaps_ = false;  // files that failed are to be tried again
    Completion<> loaded_;
    Scope loading_{nullptr};
};

}  // namespace game
