#include "activities/laundry/Rules.h"

#include "activities/common/Placing.h"

namespace game::laundry {

namespace {

constexpr double HOOK_SHARE = 0.1;

}  // namespace

bool IsCovered(const engine::Rect& thing, const engine::Rect& other, double share) {
    return SharedArea(thing, other) > share * Area(thing);
}

std::optional<std::size_t> Hooks::Take(const engine::Rect& garment) {
    for (std::size_t hook = 0; hook < free_.size(); ++hook) {
        if (!free_[hook] || !IsCovered(*free_[hook], garment, HOOK_SHARE)) continue;
        free_[hook].reset();
        return hook;
    }
    return std::nullopt;
}

Wrinkles::Stroke Wrinkles::Move(bool isOnGarment) {
    if (++ironedCount_ % MOVES_A_CHECK != 0 || !isOnGarment || areGone()) return Stroke::idle;
    --checksLeft_;
    return ironedCount_ % MOVES_A_PUFF == 0 ? Stroke::steams : Stroke::smooths;
}

}  // namespace game::laundry
