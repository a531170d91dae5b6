#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "framework/stage/animation/ImagesAnimation.h"

namespace game {

/// The films of an element's `images_animation` children, handed out in turn, and their place on the stage.
class ImagesAnimationGroup {
public:
    ImagesAnimationGroup(const Xml& xml, GlobalGameInfo& gameInfo, double scale);

    ImagesAnimation* SelectAnimation();  // the second one first; none when it has no film
    bool empty() const { return films_.empty(); }
    const std::optional<AssetDimensions>& dim() const { return dim_; }  // none without an `x`

private:
    std::vector<std::unique_ptr<ImagesAnimation>> films_;
    std::size_t last_ = 0;
    std::optional<AssetDimensions> dim_;
};

}  // namespace game
