#pragma once

#include <functional>
#include <string>

#include "framework/base/assets/AssetDimensions.h"
#include "framework/stage/skeletons/SkeletonLoader.h"

namespace game {

/// The guide's body, from its `animation` element. It rests or talks; a gesture comes between, once and
/// whole. Until it is built it does nothing.
class GuideFigure {
public:
    explicit GuideFigure(const Xml& xml);

    void Load(Scope& scope, std::function<void()> onComplete) { loader_.Load(scope, std::move(onComplete)); }
    DisplayPtr Build(const AtlasPtr& pictures);  // a new one at rest, in its rectangle of design units
    bool isBuilt() const { return sprite_ != nullptr; }

    void Gesture(const std::string& animation);
    void Talk(bool talking);
    void Rest();  // at once, whatever it does

private:
    void Settle();

    SkeletonLoader loader_;
    AssetDimensions dim_;
    SkeletonSpritePtr sprite_;
    bool isTalking_ = false;
    bool isGapTold_ = false;
    Scope gesture_{nullptr};
};

}  // namespace game
