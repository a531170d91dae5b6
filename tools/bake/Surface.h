#pragma once
#include <cairo.h>

#include <cstdint>
#include <memory>

#include "Color.h"

namespace bake {

/// A picture in memory: premultiplied ARGB, as cairo draws it.
class Surface {
public:
    Surface() = default;
    Surface(int width, int height);

    int width() const { return width_; }
    int height() const { return height_; }
    uint32_t* row(int y) { return pixels_.get() + static_cast<size_t>(y) * static_cast<size_t>(width_); }
    const uint32_t* row(int y) const { return const_cast<Surface*>(this)->row(y); }
    size_t size() const { return static_cast<size_t>(width_) * static_cast<size_t>(height_); }

    /// A pen that draws into this surface, which must stay where it is meanwhile.
    std::shared_ptr<cairo_t> pen();
    void paint(const Surface& other, int x = 0, int y = 0, double alpha = 1);

private:
    int width_ = 0, height_ = 0;
    std::shared_ptr<uint32_t[]> pixels_;
};

struct Box {
    int x = 0, y = 0, width = 0, height = 0;
};

/// The part that is not wholly see-through; at least one pixel.
Box inkBox(const Surface& surface);
Color meanColor(const Surface& surface);
Surface cut(const Surface& surface, const Box& box);

}  // namespace bake
