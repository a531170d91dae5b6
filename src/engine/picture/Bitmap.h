#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/data/Geometry.h"
#include "engine/data/Text.h"
#include "engine/life/Scope.h"

namespace engine {

/// A picture: 32 bits a pixel, 0xAARRGGBB, not premultiplied.
class Bitmap {
public:
    Bitmap(int width, int height, std::uint32_t fill = 0);
    static std::shared_ptr<Bitmap> decode(std::span<const std::uint8_t> file);  // none: no picture

    int width() const { return width_; }
    int height() const { return height_; }
    std::uint32_t pixel(int x, int y) const;  // 0 outside
    void setPixel(int x, int y, std::uint32_t colour);
    void copy(const Bitmap& from, const Rect& part, int x, int y);
    std::span<std::uint32_t> pixels();  // to paint on
    std::span<const std::uint32_t> pixels() const;

    /// One from a file keeps only the file once it is on the graphics side: it is decoded anew when its
    /// pixels are asked for.
    void rest() const;
    const Bytes* restingFile() const { return pixels_.empty() ? file_.get() : nullptr; }  // or none
    void stayAwake() { isAwake_ = true; }  // once it was decoded: it is shown again and again

    Bytes png() const;

private:
    void wake() const;

    int width_, height_;
    bool isAwake_ = false;
    mutable std::vector<std::uint32_t> pixels_;  // none while it rests
    std::shared_ptr<const Bytes> file_;          // none once it was painted on
};

using BitmapPtr = std::shared_ptr<Bitmap>;

/// Makes PNG bytes in steps between rounds; tells them when they are ready.
void encodePng(Scope& scope, BitmapPtr picture, std::function<void(Bytes)> ready);

}  // namespace engine
