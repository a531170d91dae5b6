#include "activities/nail_studio/Patterns.h"

#include "activities/common/SheetsAndSounds.h"
#include "activities/nail_studio/Workbench.h"

namespace game::nail_studio {

namespace {

constexpr unsigned PATTERNS_PER_PAGE = 6;
constexpr double PATTERN_TAG = 1;

void FitTo(Image& pattern, const Rect& nail) {
    const Rect own = pattern.ownBounds();
    pattern.setScale(nail.width > nail.height ? nail.width / own.width : nail.height / own.height);
}

}  // namespace

PagedStripPtr AddPatternsStrip(Workbench& bench) {
    Workbench* const on = &bench;
    const NeededSheet& sheet = bench.kit.patternsStickers;
    const auto place = [on](Image& copy, Point start) {
        FitTo(copy, on->nail());
        copy.setPlace(start.x - copy.width(), start.y - copy.height());
    };

    std::vector<StripItem> items{
        {sheet.MakeImage("remove_pattern_0"), "", [on] { on->layer().SetPattern(nullptr); }}};
    for (const std::string& name : InNaturalOrder(sheet.atlas()->names("pattern_"))) {
        const std::string onNail = "finger_" + name;
        const auto lay = [on, onNail] {
            const ImagePtr pattern = on->kit.patternsStickers.MakeImage(onNail);
            FitTo(*pattern, on->nail());
            on->layer().SetPattern(pattern);
            on->MarkTouched();
        };
        const auto drop = [on, lay](const ImagePtr& copy) {
            if (copy->bounds().overlaps(on->nail())) lay();
            copy->dispose();
        };
        items.push_back({sheet.MakeImage(name), onNail, lay, place, drop, sheet.MakeImage(onNail)});
    }
    return AddStrip(bench, "patterns", sheet, items, PATTERNS_PER_PAGE, PATTERN_TAG);
}

}  // namespace game::nail_studio
