#include "activities/fruit/Cut.h"

#include <algorithm>
#include <cmath>

namespace game::fruit {

namespace {

constexpr double THROUGH = 0.7;  // of the fruit's width

}  // namespace

// A step counts where it ends. Only the last one also counts for a fruit that it leaves or jumps over.
bool Cut::Step(const Touch& touch, const Rect& fruit) {
    const Point from = touch.previous, to = touch.global;
    const auto known = std::ranges::find(strokes_, touch.id, &Stroke::touchId);
    const bool isKnown = known != strokes_.end();
    const bool isFlick = touch.phase == Touch::ended &&
                         (isKnown || fruit.contains({(from.x + to.x) / 2, (from.y + to.y) / 2}));
    if (!fruit.contains(to) && !isFlick) return false;

    Stroke& own = isKnown ? *known : strokes_.emplace_back(Stroke{touch.id, 0});
    own.length += std::hypot(to.x - from.x, to.y - from.y);

    double sum = 0;
    for (const Stroke& stroke : strokes_) sum += stroke.length;
    return sum > THROUGH * fruit.width;
}

void Cut::Forget(int touchId) {
    std::erase_if(strokes_, [touchId](const Stroke& stroke) { return stroke.touchId == touchId; });
}

}  // namespace game::fruit
