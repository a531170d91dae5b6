#include "activities/nail_studio/Shapes.h"

#include "activities/common/Placing.h"
#include "activities/nail_studio/Workbench.h"

namespace game::nail_studio {

namespace {

constexpr unsigned SHAPES_PER_PAGE = 6;
constexpr double SHAPE_TAG = 1;
constexpr double HELD_AT = 0.8;  // of a dragged shape's height

}  // namespace

PagedStripPtr AddShapesStrip(Workbench& bench) {
    Workbench* const on = &bench;
    const auto place = [on](Image& copy, Point start) {
        Resize(copy, on->nail().width, on->nail().height);
        copy.setPlace(start.x - copy.width() / 2, start.y - HELD_AT * copy.height());
    };
    std::vector<StripItem> items;
    for (const std::string& name : bench.kit.assets.atlas()->names(sharpNailPrefix)) {
        const auto choose = [on, shape = unsignedFrom(numberFrom(name.substr(name.rfind('_') + 1)))] {
            if (on->finger().IsSharp()) on->Reshape(shape);  // another finger may have tapped Next meanwhile
        };
        const auto drop = [on, choose](const ImagePtr& copy) {
            if (copy->bounds().overlaps(on->nail())) choose();
            copy->dispose();
        };
        items.push_back({bench.kit.assets.MakeImage(name), name, choose, place, drop});
    }
    return AddStrip(bench, "shapes", bench.kit.assets, items, SHAPES_PER_PAGE, SHAPE_TAG);
}

}  // namespace game::nail_studio
