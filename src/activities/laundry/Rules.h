#pragma once

#include <optional>
#include <vector>

#include "engine/data/Geometry.h"

/// When a drop counts, and when a garment is smooth.
namespace game::laundry {

/// Whether `other` lies over more than that share of `thing`.
bool IsCovered(const engine::Rect& thing, const engine::Rect& other, double share);

/// Pegs or hangers: each holds one garment, for good.
class Hooks {
public:
    void Add(const engine::Rect& place) { free_.emplace_back(place); }
    /// The first free one of which the garment covers more than a tenth, counted from 0.
    std::optional<std::size_t> Take(const engine::Rect& garment);

private:
    std::vector<std::optional<engine::Rect>> free_;
};

/// They go by the moves of the iron, not by time: every fifth is checked.
class Wrinkles {
public:
    enum class Stroke { idle, smooths, steams };  // what steams smooths too

    Stroke Move(bool isOnGarment);
    double left() const { return static_cast<double>(checksLeft_) / CHECKS; }  // from 1 to 0
    bool areGone() const { return checksLeft_ == 0; }

private:
    static constexpr int CHECKS = 40, MOVES_A_CHECK = 5, MOVES_A_PUFF = 20;

    int ironedCount_ = 0;
    int checksLeft_ = CHECKS;
};

}  // namespace game::laundry
