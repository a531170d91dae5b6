#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/picture/Texture.h"

namespace engine {

/// Shows a texture at its size. Another texture keeps the present size; a released one draws nothing.
class Image : public DisplayObject {
public:
    explicit Image(TexturePtr texture);

    const TexturePtr& texture() const { return texture_; }
    void setTexture(TexturePtr texture);
    void readjustSize();  // takes the present texture's own size

    unsigned tint() const { return tint_; }
    void setTint(unsigned colour);  // multiplied; white is none

    Smoothing smoothing() const { return smoothing_; }
    void setSmoothing(Smoothing smoothing);

    /// As a mask: cuts by its alpha, at or above the threshold, instead of by its rectangle.
    double maskThreshold() const { return maskThreshold_; }
    void setMaskThreshold(double threshold);  // below 0: a plain mask

    Rect ownBounds() const override { return {0, 0, width_, height_}; }
    std::string_view className() const override { return "Image"; }
    void draw(Painter& painter) override;

private:
    TexturePtr texture_;
    double width_, height_;
    unsigned tint_ = 0xffffff;
    Smoothing smoothing_ = Smoothing::plain;
    double maskThreshold_ = -1;
};

using ImagePtr = std::shared_ptr<Image>;

}  // namespace engine
