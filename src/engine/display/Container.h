#pragma once

#include <vector>

#include "engine/display/DisplayObject.h"

namespace engine {

/// Holds children, drawn in order, the last on top.
class Container : public DisplayObject {
public:
    void addChild(const DisplayPtr& child);               // on top; one from elsewhere moves here
    void addChildAt(const DisplayPtr& child, int index);  // beyond the end is the end
    void removeChild(const DisplayPtr& child);            // removing never disposes
    void removeChildAt(int index);
    void removeChildren();

    const std::vector<DisplayPtr>& children() const { return children_; }
    int childCount() const { return static_cast<int>(children_.size()); }
    DisplayPtr childAt(int index) const;  // none beyond the end
    DisplayPtr childNamed(std::string_view name) const;
    int indexOf(const DisplayObject& child) const;  // -1: not here

    Rect ownBounds() const override;  // of all children, hidden ones too
    std::string_view className() const override { return "Container"; }
    void dispose() override;
    DisplayObject* hit(Point own) override;
    void draw(Painter& painter) override;

private:
    friend class DisplayObject;
    std::vector<DisplayPtr> children_;
};

using ContainerPtr = std::shared_ptr<Container>;

}  // namespace engine
