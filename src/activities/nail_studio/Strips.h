#pragma once

#include <functional>
#include <string>
#include <vector>

#include "activities/common/PagedStrip.h"
#include "framework/stage/needs/Needed.h"

/// The editor's strips of shapes, colours, patterns and stickers.
namespace game::nail_studio {

class Workbench;

inline constexpr double STRIP_HEIGHT = 0.15;  // of the stage's

struct StripMeasures {
    double itemWidth;
    PagedStrip::Layout layout;
};
/// A page shows `perPage` items, and half of the next one. Each item is given by its height over its width.
StripMeasures MeasureStrip(Point stage, const std::vector<double>& slenderness, unsigned perPage);

struct StripItem {
    ImagePtr picture;
    std::string priceName;  // "": never priced
    std::function<void()> onTap;
    // Where a copy can be dragged out of the strip.
    std::function<void(Image& copy, Point start)> place = nullptr;
    std::function<void(const ImagePtr& copy)> onDrop = nullptr;
    ImagePtr dragged = nullptr;  // none: its picture
    bool showsAtOnce = false;
};

/// On the bench's screen, hidden. `tagWidth` is a price tag's share of its item's width; its pictures may be
/// in the items' sheet.
PagedStripPtr AddStrip(Workbench& bench, const std::string& name, const NeededSheet& sheet,
                       const std::vector<StripItem>& items, unsigned perPage, double tagWidth);

/// From the right, in a second.
Tween SlideIn(Clock& clock, Scope& scope, PagedStrip& strip);
void Hide(PagedStrip& strip);

}  // namespace game::nail_studio
