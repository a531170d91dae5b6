#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/stage/skeletons/SkeletonFiles.h"
#include "framework/stage/skeletons/SkeletonSprite.h"

namespace game {

/// Loads one animated figure and hands out copies of it. Its element has an `id` and the `path` of its files.
class SkeletonLoader {
public:
    explicit SkeletonLoader(const Xml& xml);

    const std::string& id() const { return id_; }
    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void Require();  // after the load: an error when no figure can be made
    void Unload();
    void SharedAtlas(AtlasPtr atlas) { sharedAtlas_ = std::move(atlas); }  // instead of its own pictures

    /// The last one that was made, if it still has its pictures, or a new one. While the files are not there
    /// it is empty; it fills itself as soon as they are.
    SkeletonSpritePtr Animation(bool createNew = false);

private:
    bool Fill(SkeletonSprite& figure);

    const std::string id_, path_;
    std::shared_ptr<SkeletonFiles> files_;  // those that another loader has are ready at once
    AtlasPtr sharedAtlas_;
    SkeletonSpritePtr last_;
    Scope filling_{nullptr};
};

}  // namespace game
