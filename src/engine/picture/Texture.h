#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data/Geometry.h"
#include "engine/life/Callback.h"
#include "engine/picture/Bitmap.h"

namespace engine {

class Texture;
using TexturePtr = std::shared_ptr<Texture>;

enum class Smoothing { plain, trilinear };  // trilinear: for what is shown much smaller

/// Pixels on the graphics side, or a rectangle of a sheet's. After its release it draws nothing.
/// When the graphics context is lost, it comes back by itself.
class Texture {
public:
    static TexturePtr from(BitmapPtr picture);  // at once
    /// Uploads between rounds; tells the texture, or none and an error.
    static void load(Scope& scope, BitmapPtr picture, Callback<TexturePtr, std::string> ready);

    /// A part of a sheet. The frame is the untrimmed picture as seen from the part's corner.
    static TexturePtr part(TexturePtr sheet, Rect region, Rect frame);

    ~Texture();

    double width() const { return frame_.width; }  // untrimmed
    double height() const { return frame_.height; }
    const Rect& region() const { return region_; }  // in the sheet's pixels
    const Rect& frame() const { return frame_; }    // as an atlas gives it: x and y are 0 or negative
    /// Where its pixels lie when the untrimmed picture fills the place.
    Rect partOf(const Rect& place) const {
        const double across = place.width / frame_.width, down = place.height / frame_.height;
        return {place.x - frame_.x * across, place.y - frame_.y * down, region_.width * across,
                region_.height * down};
    }
    const Rect& within() const { return within_; }      // the region as a part of the whole sheet, 0 to 1
    const TexturePtr& sheet() const { return sheet_; }  // none: it stands for itself
    bool released() const;
    void release();  // does nothing to a sheet's part, which goes with the sheet

    const BitmapPtr& bitmap() const;  // the decoded picture, of a sheet's part the whole sheet's; or none

    static long count();  // with pixels
    static double bytes();

    struct Pixels;  // the painter's side
    Pixels* pixels() const { return pixels_.get(); }

private:
    friend class RenderTexture;
    Texture(std::shared_ptr<Pixels> pixels, Rect region, Rect frame);
    std::shared_ptr<Pixels> pixels_;  // none after the release
    TexturePtr sheet_;
    Rect region_, frame_, within_;
};

}  // namespace engine
