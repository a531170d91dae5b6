/*
 * Keeps the register of asset files: adding a file picks the asset kind by its ending, stores the
 * object and hands back its position as its number. Nothing is loaded at that point. A dictionary
 * from file name plus asset id to number finds files added before, so that a picture or sound gets
 * a clone on the first object and other kinds get their old number. Objects of a language also
 * stand in a second list, which a language change goes through to unload them.
 */
#include "framework/base/assets/Assets.h"

#include "framework/base/assets/BitmapImageAsset.h"
#include "framework/base/assets/ImageCloneAsset.h"
#include "framework/base/assets/ParsedAsset.h"
#include "framework/base/assets/SoundAsset.h"
#include "framework/base/utils/DebugLog.h"

namespace game {

Assets::Assets(std::string languagePath, std::string globalPath)
    : languagePath_(std::move(languagePath)), globalPath_(std::move(globalPath)) {}

unsigned Assets::AddAsset(const std::string& fileName, bool external, const std::string* languageFolder,
                          bool loadTexture, bool loadImage, const std::string& assetId) {
    // The last four characters, or the whole of a shorter name: ".json" is compared as "json" and
    // ".bbin" as "bbin". Case matters, so "a.PNG" ends in the error below.
    const std::string ending = fileName.substr(fileName.size() - std::min<std::size_t>(fileName.size(), 4));
    const bool isPicture = ending == ".png" || ending == ".jpg";
    const bool isSound = ending == ".mp3";

    const unsigned known = FindAssetIndex(fileName, assetId);
    if (known != NONE) {
        const AssetPtr source = assets_[known];
        source->MarkMultipleCopiesCreated();
        // The clone isn't entered in the dictionary, so a third use is again a clone of the first
        // object, not of a clone. The load options of this call have no effect on a known file.
        return isPicture || isSound ? AddAssetObject(std::make_shared<ImageCloneAsset>(source)) : known;
    }

    const bool ofLanguage =
        IsLanguageSpecific(fileName, external ? Folder::storage : Folder::application, languageFolder);
    AssetPtr asset;
    if (isPicture) {
        asset = std::make_shared<BitmapImageAsset>(fileName, ofLanguage, external, loadTexture, loadImage);
    } else if (isSound) {
        asset = std::make_shared<SoundAsset>(fileName, ofLanguage);
    } else if (ending == ".xml" || ending == ".pex") {
        asset = std::make_shared<XmlFileAsset>(fileName, ofLanguage);
    } else if (ending == "json") {
        asset = std::make_shared<TextFileAsset>(fileName, ofLanguage);
    } else if (ending == "bbin") {
        asset = std::make_shared<ByteArrayAsset>(fileName, ofLanguage);
    } else {
        throw Error("Unknown Asset Type: " + fileName);
    }
    const unsigned index = AddAssetObject(std::move(asset));
    dictionaryAsset2Index_[fileName + assetId] = index;
    return index;
}

bool Assets::IsLanguageSpecific(const std::string& fileName, Folder baseDir,
                                const std::string* languageFolder) const {
    const bool ofLanguage = FileExists(baseDir, languagePath_ + "/" + fileName) ||
                            (languageFolder && FileExists(baseDir, *languageFolder + "/" + fileName));
    // Duplicates and missing files are looked for only with a debugger; without one, a file found
    // nowhere counts as global.
    if (Loop::current().device().debugger) {
        const bool isGlobal = FileExists(baseDir, globalPath_ + "/" + fileName);
        if (ofLanguage && isGlobal) {
            throw Error("The asset: " + fileName + "lock_break exists in " + languagePath_ + " and " +
                        globalPath_);
        }
        if (!ofLanguage && !isGlobal) DebugLog("Can't find the asset: " + fileName);
    }
    return ofLanguage;
}

unsigned Assets::AddAssetObject(AssetPtr asset) {
    // Clones come through here too and answer as their source does, so a language change also
    // drops their images.
    if (asset->isLanguageSpecific()) langAssets_.push_back(asset);
    assets_.push_back(std::move(asset));
    // Positions serve as numbers, so nothing may be removed from assets_ or reordered.
    return numAssets() - 1;
}

SkeletonAsset Assets::AddSkeletonAsset(const std::string& basePath) {
    const unsigned skeleton = AddAsset(basePath + "_ske.json");
    const unsigned layout = AddAsset(basePath + "_tex.json");
    return {skeleton, layout, AddAsset(basePath + "_tex.png")};
}

AssetPtr Assets::Asset(unsigned assetIndex) const {
    if (assetIndex >= assets_.size()) throw Error("There is no asset " + std::to_string(assetIndex));
    return assets_[assetIndex];
}

unsigned Assets::FindAssetIndex(const std::string& fileName, const std::string& assetId) const {
    // The same key as in AddAsset, joined without a separator: "a.png" is looked up as
    // "a.pngglobal".
    const auto found = dictionaryAsset2Index_.find(fileName + assetId);
    return found == dictionaryAsset2Index_.end() ? NONE : found->second;
}

bool Assets::IsAssetAvailable(const std::string& fileName, bool external) const {
    const Folder baseDir = external ? Folder::storage : Folder::application;
    return FileExists(baseDir, languagePath_ + "/" + fileName) ||
           FileExists(baseDir, globalPath_ + "/" + fileName);
}

bool Assets::FileExists(Folder baseDir, const std::string& fileName) {
    return Loop::current().files().exists(baseDir, fileName);
}

void Assets::LanguageChanged() {
    const std::vector<AssetPtr> present = langAssets_;  // whoever loses an image may register another
    for (const AssetPtr& asset : present) asset->Unload();
}

}  // namespace game
