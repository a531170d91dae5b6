#include "activities/doctor/Seam.h"

#include <algorithm>

#include "activities/doctor/Tool.h"

namespace game::doctor {

namespace {

constexpr double SQUARE_SIDE = 5.0 / 14;  // of a stitch's width

}  // namespace

Seam::Seam(const std::vector<Rect>& stitches) : sewn_(stitches.size()) {
    for (const Rect& box : stitches) {
        const double side = SQUARE_SIDE * box.width;
        for (const double way : {0.0, 0.5, 1.0})
            squares_.push_back(
                {box.x + way * (box.width - side), box.y + way * (box.height - side), side, side});
    }
}

void Seam::Touch(const Rect& needle) {
    for (std::size_t i = 0; i < squares_.size(); ++i)
        if (IsHit(needle, squares_[i])) return Reach(i);
}

void Seam::Lift() {
    lastTouchedCircleIndex_.reset();
    half_.reset();
}

bool Seam::isClosed() const { return std::find(sewn_.begin(), sewn_.end(), false) == sewn_.end(); }

void Seam::Reach(std::size_t square) {
    if (square == lastTouchedCircleIndex_) return;
    const std::size_t stitch = square / ROLES;
    const auto role = static_cast<Role>(square % ROLES);
    if (lastTouchedCircleIndex_ && *lastTouchedCircleIndex_ / ROLES == stitch && !sewn_[stitch]) {
        const auto lastRole = static_cast<Role>(*lastTouchedCircleIndex_ % ROLES);
        if (!half_ && role == middle)
            half_ = HalfStitch{stitch, lastRole};
        else if (half_ && lastRole == middle && role != half_->from)
            sewn_[stitch] = true;
    }
    if (role != middle) half_.reset();
    lastTouchedCircleIndex_ = square;
}

}  // namespace game::doctor
