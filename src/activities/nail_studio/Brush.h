#pragma once

#include <map>
#include <vector>

#include "activities/nail_studio/Strips.h"
#include "activities/nail_studio/Workbench.h"
#include "engine/display/Filter.h"

namespace game::nail_studio {

/// The stamps that join two of a stroke, `size` wide: none when they overlap by half.
std::vector<Point> StampsBetween(Point from, Point to, double size);

/// Paints the bench's nail under every finger that moves near it, in the colour chosen from its strip.
class Brush {
public:
    explicit Brush(Workbench& bench);

    PagedStripPtr AddColoursStrip();     // and chooses the second one
    void Start(DisplayObject& surface);  // whose touches paint; again for each nail
    void Stop();

private:
    ImagePtr MakeStamp(const Colour& colour) const;
    void Choose(const ImagePtr& stamp, const DisplayPtr& bottle);
    void Hear(const Touch& touch);
    bool IsNearNail(Point finger) const;
    void Hold(const Touch& touch);
    void Stroke(const Touch& touch);
    void Swish();

    Workbench& bench_;
    const ImagePtr picture_;
    int heldBy_ = 0;
    const FilterPtr glow_;
    ImagePtr stamp_;
    std::map<int, Point> previous_;  // by finger
    std::size_t nextSound_ = 0;
    bool canPlayToolSound_ = true;
    Scope painting_{nullptr};
};

}  // namespace game::nail_studio
