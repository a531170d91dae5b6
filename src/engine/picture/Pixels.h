#pragma once

#include <optional>

#include "engine/picture/Silhouette.h"
#include "engine/picture/Texture.h"

namespace engine {

/// What a texture and all parts of its sheet share: the source of the pixels, and what the painter made of
/// it.
struct Texture::Pixels {
    Pixels(int width, int height, BitmapPtr source);
    ~Pixels();
    Pixels(const Pixels&) = delete;
    Pixels& operator=(const Pixels&) = delete;

    void free();  // draws nothing from now on
    void rest();  // all are on the graphics side: of the source only its silhouette stays at hand
    const Silhouette& silhouette();

    int width, height;
    BitmapPtr source;  // none: drawn into
    bool freed = false;
    std::optional<Silhouette> outline;  // once it was looked at

    // The painter's own.
    unsigned name = 0;                       // in the graphics context
    long context = 0;                        // which one that was
    bool mipmaps = false;                    // made when a smaller showing first asks for them
    unsigned frame = 0;                      // to draw into it
    unsigned depths = 0;                     // and its stencil
    Smoothing smoothing = Smoothing::plain;  // as set in the graphics context
    int rows = 0;                            // of the source that are there
};

}  // namespace engine
