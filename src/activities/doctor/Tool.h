#pragma once

#include <optional>

#include "framework/stage/needs/Needed.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::doctor {

/// How a tool is held and where it works, in parts of its picture's width and height.
struct Handling {
    Point grip;  // comes under the finger
    Rect workingEnd;
};

/// Whether a tool's working end is on an item: they share more than half of either.
bool IsHit(const Rect& workingEnd, const Rect& item);

/// One of the four in the box: bright while it is its turn, and else pale.
class Tool {
public:
    /// Takes the working end on the screen, and whether the finger has let go.
    using Worker = std::function<void(const Rect& workingEnd, bool isReleased)>;

    Tool(const NeededSheet& sheet, Container& layer, const std::string& name, const Rect& slot);

    void SetActive(bool isActive) const;
    const ImagePtr& picture() const { return on_; }
    Point PointAt(Point parts) const;  // on the screen

    void StartTracking(const Handling& handling, Worker work);  // after each move and the release
    Tween Return(Clock& clock, Scope& scope, double seconds);   // out of the finger, to its place

private:
    const ImagePtr on_, off_;
    std::optional<DragDropTracker> drag_;
};

}  // namespace game::doctor
