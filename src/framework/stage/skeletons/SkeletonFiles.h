#pragma once

#include <memory>
#include <string>

#include "engine/effects/SkeletonData.h"
#include "framework/base/assets/AssetsLoader.h"

namespace game {

/// The files of a figure: path + "_ske.json", and its pictures: "_tex.json" and "_tex.png", unless it
/// takes those from a sheet. They are shared, and unloaded when the last who holds them lets go.
class SkeletonFiles {
public:
    static std::shared_ptr<SkeletonFiles> Of(const std::string& path);
    static std::shared_ptr<SkeletonFiles> Present(const std::string& path);  // none when nobody holds them
    explicit SkeletonFiles(const std::string& path);
    ~SkeletonFiles();

    void Load(Scope& scope, std::function<void()> onLoadComplete);
    std::vector<AssetPtr> files() const { return {bones_, list_, picture_}; }

    // None while it is not loaded.
    SkeletonDataPtr data();
    AtlasPtr pictures();

private:
    const std::string path_;
    AssetPtr bones_, list_, picture_;
    SkeletonDataPtr data_;
    AtlasPtr pictures_;
};

}  // namespace game
