#pragma once

#include "framework/base/assets/AssetDimensions.h"

namespace game {

/// The guide's speech bubble: it pops in and out around its pivot, and bobs while it shows.
/// Its rectangle is in design units: the guide scales it along with itself.
class Bubble : public Container {
public:
    explicit Bubble(const Xml& xml);

    void SetAtlas(AtlasPtr atlas) { atlas_ = std::move(atlas); }
    void Init();

    void SetContent(const DisplayPtr& content);  // instead of the last one, fitted into the middle
    void RemoveContent();

    void Show(bool animate = true);
    void Hide(bool animate = true);

    std::string_view className() const override { return "Bubble"; }

private:
    const std::string textureName_;
    AssetDimensions dim_;
    AtlasPtr atlas_;
    ImagePtr background_;
    Point fullScale_{1, 1};
    Scope popping_{&life()}, bobbing_{&life()};
};

}  // namespace game
