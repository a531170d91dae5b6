#pragma once

#include "framework/Common.h"

namespace game::rooms {

/// A thing of a room. A thin one would be hard to catch in the ribbon, so it takes touches in at least a
/// slot's size around its middle.
class ItemImage : public Image {
public:
    ItemImage(TexturePtr texture, const Rect& slot) : Image(std::move(texture)), slot_(slot) {}

protected:
    DisplayObject* hitInside(Point own) override {
        const Point middle = ownBounds().centre();
        const double width = slot_.width / scale(), height = slot_.height / scale();
        const Rect reach{middle.x - width / 2, middle.y - height / 2, width, height};
        return reach.contains(own) ? this : Image::hitInside(own);
    }

private:
    const Rect slot_;
};

}  // namespace game::rooms
