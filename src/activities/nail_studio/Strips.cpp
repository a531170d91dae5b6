#include "activities/nail_studio/Strips.h"

#include <algorithm>
#include <cmath>

#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/nail_studio/Workbench.h"

namespace game::nail_studio {

namespace {

constexpr double INSET = 0.05;     // of the stage's width
constexpr double TALL_ITEM = 0.9;  // of the strip's height, for one that would burst it
constexpr double DRAG_OUT = 75;    // design units up or down
constexpr double SLIDE_SECONDS = 1;

bool IsOut(const Image&, Point start, Point finger) {
    return std::abs(finger.y - start.y) > DRAG_OUT * DesignScale();
}

}  // namespace

StripMeasures MeasureStrip(Point stage, const std::vector<double>& slenderness, unsigned perPage) {
    const double height = STRIP_HEIGHT * stage.y, inset = INSET * stage.x;
    const bool hasPages = slenderness.size() > perPage;
    const double shown = hasPages ? perPage + 0.5 : perPage, gaps = hasPages ? perPage : perPage - 1;
    const double room = stage.x - (hasPages ? 1 : 2) * inset;

    double width = (room - gaps * inset) / shown;
    const double pageWidth = hasPages ? room - width / 2 : room;
    for (const double ratio : slenderness)
        if (width * ratio > height) width = TALL_ITEM * height / ratio;
    return {width, {height, (room - shown * width) / gaps, inset, pageWidth}};
}

PagedStripPtr AddStrip(Workbench& bench, const std::string& name, const NeededSheet& sheet,
                       const std::vector<StripItem>& items, unsigned perPage, double tagWidth) {
    std::vector<double> slenderness;
    for (const StripItem& item : items) slenderness.push_back(item.picture->height() / item.picture->width());
    const auto [itemWidth, layout] = MeasureStrip({StageWidth(), StageHeight()}, slenderness, perPage);

    const auto strip = std::make_shared<PagedStrip>(layout);
    strip->name = name;
    strip->setY(bench.bandTop());
    strip->setVisible(false);
    bench.screen->addChild(strip);
    for (const StripItem& item : items) {
        const auto cell = std::make_shared<Container>();
        cell->addChild(item.picture);
        cell->setScale(itemWidth / cell->width());
        const auto tapped = [onTap = item.onTap] {
            Click();
            onTap();
        };
        const PagedStrip::Drag drag{.picture = item.dragged ? item.dragged : item.picture,
                                    .parent = bench.screen,
                                    .place = item.place,
                                    .isOut = IsOut,
                                    .onDrop = item.onDrop,
                                    .showsAtOnce = item.showsAtOnce};
        const auto trackers = item.onDrop ? strip->Add(cell, tapped, drag) : strip->Add(cell, tapped);
        if (!item.priceName.empty())
            bench.kit.costs.AddCost(item.priceName, cell, trackers, sheet.atlas(), {.widthScale = tagWidth});
    }
    return strip;
}

Tween SlideIn(Clock& clock, Scope& scope, PagedStrip& strip) {
    clock.removeTweens(strip);
    strip.setVisible(true);
    strip.setX(StageWidth());
    return clock.tween(scope, strip, SLIDE_SECONDS).x(0);
}

void Hide(PagedStrip& strip) {
    strip.DropCopies();
    strip.setVisible(false);
}

}  // namespace game::nail_studio
