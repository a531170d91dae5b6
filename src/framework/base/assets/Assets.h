#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "framework/base/assets/IAsset.h"

namespace game {

struct SkeletonAsset {
    unsigned skeletonJson, textureJson, texturePng;
};

/// Every file that the app uses, each with a number that stays valid for the whole run.
class Assets {
public:
    Assets(std::string languagePath, std::string globalPath);

    /// The same file under the same asset id shares what is loaded: a picture or sound gets a number and an
    /// image of its own, any other kind the same number. An `external` picture lies in the storage folder.
    /// With the folder of a single language, a file that lies only there counts, too.
    unsigned AddAsset(const std::string& fileName, bool external = false,
                      const std::string* languageFolder = nullptr, bool loadTexture = true,
                      bool loadImage = true, const std::string& assetId = "global");
    unsigned AddAssetObject(AssetPtr asset);
    SkeletonAsset AddSkeletonAsset(const std::string& basePath);

    AssetPtr Asset(unsigned assetIndex) const;  // an unknown index is an error
    unsigned FindAssetIndex(const std::string& fileName, const std::string& assetId = "global") const;
    bool IsAssetAvailable(const std::string& fileName, bool external = false) const;
    static bool FileExists(Folder baseDir, const std::string& fileName);

    void LanguageChanged();  // unloads what is specific to a language

    const std::string& globalAssetsPath() const { return globalPath_; }
    unsigned numAssets() const { return static_cast<unsigned>(assets_.size()); }

private:
    bool IsLanguageSpecific(const std::string& fileName, Folder baseDir,
                            const std::string* languageFolder) const;

    std::string languagePath_, globalPath_;
    std::vector<AssetPtr> assets_;
    std::vector<AssetPtr> langAssets_;
    std::unordered_map<std::string, unsigned> dictionaryAsset2Index_;
};

}  // namespace game
