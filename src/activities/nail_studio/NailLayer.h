#pragma once

#include <memory>
#include <vector>

#include "engine/display/Pile.h"
#include "engine/display/RenderTexture.h"
#include "framework/Common.h"

namespace game::nail_studio {

/// All that is put on one nail, cut to its shape. From the bottom: the paint, a pattern, the shine, stickers.
/// It lies where the nail's picture does, and its units are stage pixels.
class NailLayer : public Container {
public:
    NailLayer(const Image& nailPicture, const TexturePtr& shine);  // none: a dull nail

    void Paint(Image& stamp, Point corner);      // a place beside the layer, in its parent
    void SetPattern(const ImagePtr& pattern);    // none takes it off
    void AddSticker(const DisplayPtr& sticker);  // from the layer's parent, where it lies
    std::vector<DisplayPtr> stickers() const { return stickers_->children(); }

    bool isDecorated = false;  // for good, once anything was done to it

    Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds({0, 0, size_.x, size_.y}); }
    std::string_view className() const override { return "NailLayer"; }

private:
    void RestorePaint();

    const Point size_;
    RenderTexture paint_;
    BitmapPtr keptPaint_;  // from when the app left the front
    ImagePtr pattern_;
    const ContainerPtr stickers_ = std::make_shared<Pile>();
};

}  // namespace game::nail_studio
