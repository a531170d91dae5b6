#pragma once

#include <vector>

#include "engine/display/DisplayObject.h"

namespace engine {

/// Holds children, drawn in order, the last on top. It may be filled in its constructor.
class Container : public DisplayObject {
public:
    Container() = default;
    ~Container() override;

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

    /// Of all children, hidden ones too. A class with bounds of its own answers this function instead:
    ///     Rect boundsBy(const Matrix& matrix) const override { return matrix.bounds({0, 0, 100, 50}); }
    Rect boundsBy(const Matrix& matrix) const override;
    Rect ownBounds() const final { return boundsBy({}); }
    std::string_view className() const override { return "Container"; }
    void dispose() override;
    void draw(Painter& painter) override;

protected:
    DisplayObject* hitInside(Point own) override;  // only its children can be hit

private:
    friend class DisplayObject;
    friend class Stage;
    void reach(Stage* stage, std::vector<DisplayPtr>* concerned) override;
    std::vector<DisplayPtr> takeChildren();

    std::vector<DisplayPtr> children_;
};

using ContainerPtr = std::shared_ptr<Container>;

}  // namespace engine
