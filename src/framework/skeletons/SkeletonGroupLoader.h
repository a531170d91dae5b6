#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/skeletons/SkeletonLoader.h"
#include "framework/utils/Completion.h"

namespace game {

/// The animated figures that the children of an element describe.
class SkeletonGroupLoader {
public:
    explicit SkeletonGroupLoader(const Xml& xml);

    void Load(Scope& scope, std::function<void()> onLoadComplete = nullptr);
    void IterativeLoad(Scope& scope, unsigned count, std::function<void()> onLoadComplete);  // that many at once
    void Unload();

    SkeletonSpritePtr GetAnimation(const std::string& id, bool createNew = false);  // an unknown id is an error
    SkeletonLoader* Loader(const std::string& id) const;                            // or none

private:
    void LoadFrom(std::size_t first, std::size_t count);

    std::vector<std::unique_ptr<SkeletonLoader>> loaders_;
    Completion<> loaded_;
    Scope loading_{nullptr};
};

}  // namespace game
