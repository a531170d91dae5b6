/*
 * Shares the files of one skeleton among all who ask for the same path, and unloads them when the
 * last holder lets go. Load fetches what is not loaded yet; data() and pictures() then build their
 * objects on first use and keep them.
 */
#include "framework/stage/skeletons/SkeletonFiles.h"

#include <map>

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/DebugLog.h"

namespace game {

namespace {

// Weak, so that the map keeps nothing alive. An entry whose files are gone stays, gives null in
// Present, and is overwritten by the next Of.
std::map<std::string, std::weak_ptr<SkeletonFiles>> held;

AssetPtr Register(const std::string& file) {
    constexpr auto owner = "skeletons";
    Assets& assets = GlobalGameInfo::Instance().assets();
    // A path that comes back after its files were let go finds its number again and is not added
    // twice.
    const unsigned known = assets.FindAssetIndex(file, owner);
    return assets.Asset(known != NONE ? known : assets.AddAsset(file, false, nullptr, true, false, owner));
}

}  // namespace

std::shared_ptr<SkeletonFiles> SkeletonFiles::Of(const std::string& path) {
    std::shared_ptr<SkeletonFiles> files = Present(path);
    if (!files) held[path] = files = std::make_shared<SkeletonFiles>(path);
    return files;
}

std::shared_ptr<SkeletonFiles> SkeletonFiles::Present(const std::string& path) {
    const auto found = held.find(path);
    return found == held.end() ? nullptr : found->second.lock();
}

SkeletonFiles::SkeletonFiles(const std::string& path) : path_(path), bones_(Register(path + "_ske.json")) {
    // A skeleton without this list has no pictures of its own: list_ and picture_ stay null, which
    // the loops over the files allow for.
    if (!GlobalGameInfo::Instance().assets().IsAssetAvailable(path + "_tex.json")) return;
    list_ = Register(path + "_tex.json");
    picture_ = Register(path + "_tex.png");
}

SkeletonFiles::~SkeletonFiles() {
    for (const AssetPtr& file : {bones_, list_, picture_})
        if (file) file->Unload();
}

void SkeletonFiles::Load(Scope& scope, std::function<void()> onLoadComplete) {
    std::vector<AssetLoadInfo> missing;
    for (const AssetPtr& file : {bones_, list_, picture_})
        if (file && !file->isLoaded()) missing.push_back({file, GlobalGameInfo::Instance().FolderOf(*file)});
    // Captures copies and not `this`, so the callback still works when the object is gone by then.
    AssetsLoader(scope, missing, [path = path_, bones = bones_, done = std::move(onLoadComplete)] {
        if (!bones->isLoaded()) DebugLog(path + "_ske.json can't be read: its figure is missing");
        if (done) done();
    });
}

SkeletonDataPtr SkeletonFiles::data() {
    // Null before the bones are loaded, and also after a failed parse, which the next call tries
    // again.
    if (data_ || !bones_->isLoaded()) return data_;
    try {
        data_ = std::make_shared<SkeletonData>(bones_->json());
    } catch (const std::exception& problem) {
        DebugLog(path_ + ": " + problem.what());
    }
    return data_;
}

AtlasPtr SkeletonFiles::pictures() {
    // Testing picture_ covers list_ as well, since the constructor sets both or neither.
    if (!pictures_ && picture_ && picture_->texture())
        pictures_ = std::make_shared<Atlas>(picture_->texture(), list_->json());
    return pictures_;
}

}  // namespace game
