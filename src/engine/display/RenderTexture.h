#pragma once

#include "engine/display/DisplayObject.h"
#include "engine/picture/Texture.h"

namespace engine {

/// A texture to draw into: transparent at first, keeps what is drawn.
class RenderTexture {
public:
    RenderTexture(int width, int height);

    const TexturePtr& texture() const { return texture_; }
    void draw(DisplayObject& object);                        // as it stands in its parent
    void draw(DisplayObject& object, const Matrix& matrix);  // its own space to the texture's
    void clear(std::uint32_t colour = 0);                    // 0xAARRGGBB
    BitmapPtr picture() const;                               // its pixels now

    Notice<> lost;  // the graphics context came back without its pixels: draw again

private:
    TexturePtr texture_;
    Scope life_{nullptr};
};

/// The stage or any one object as a picture, at its size on the screen, masks and filters included.
BitmapPtr pictureOf(DisplayObject& object);

}  // namespace engine
