#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/base/utils/Completion.h"
#include "framework/stage/skeletons/SkeletonLoader.h"

namespace game {

/// The animated figures that the children of an element describe.
class SkeletonGroupLoader {
public:
    explicit SkeletonGroupLoader(const Xml& xml);

    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    /// So many at once.
    void IterativeLoad(Scope& scope, unsigned count, std::function<void()> onLoadComplete);
    void Unload();

    /// The last one made of that id, or a new one. An unknown id is an error.
    SkeletonSpritePtr GetAnimation(const std::string& id, bool createNew = false);
    SkeletonLoader* Loader(const std::string& id) const;  // or none

private:
    void LoadFrom(std::size_t first, std::size_t count);

    std::vector<std::unique_ptr<SkeletonLoader>> loaders_;
    Completion<> loaded_;
    Scope loading_{nullptr};
};

}  // namespace game
