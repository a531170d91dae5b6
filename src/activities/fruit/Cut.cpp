#include "activities/fruit/Cut.h"

#include <algorithm>
#include <cmath>

namespace game::fruit {

namespace {

constexpr double THROUGH = 0.7;  // of the fruit's width

/// A quick finger's step may begin and end beside it.
bool LeadsOver(const Rect& fruit, Point from, Point to) {
    double enters = 0, leaves = 1;  // shares of the step
    const auto isBetween = [&enters, &leaves](double start, double way, double first, double last) {
        if (way == 0) return start >= first && start < last;
        enters = std::max(enters, ((way > 0 ? first : last) - start) / way);
        leaves = std::min(leaves, ((way > 0 ? last : first) - start) / way);
        return enters < leaves;
    };
    return isBetween(from.x, to.x - from.x, fruit.x, fruit.right()) &&
           isBetween(from.y, to.y - from.y, fruit.y, fruit.bottom());
}

}  // namespace

bool Cut::Step(const Touch& touch, const Rect& fruit) {
    const Point from = touch.previous, to = touch.global;
    if (!LeadsOver(fruit, from, to)) return false;
    const auto known = std::ranges::find(strokes_, touch.id, &Stroke::touchId);
    Stroke& own = known != strokes_.end() ? *known : strokes_.emplace_back(Stroke{touch.id, 0});
    own.length += std::hypot(to.x - from.x, to.y - from.y);

    double sum = 0;
    for (const Stroke& stroke : strokes_) sum += stroke.length;
    return sum > THROUGH * fruit.width;
}

void Cut::Forget(int touchId) {
    std::erase_if(strokes_, [touchId](const Stroke& stroke) { return stroke.touchId == touchId; });
}

}  // namespace game::fruit
