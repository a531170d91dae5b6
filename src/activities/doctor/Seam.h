#pragma once

#include <optional>
#include <vector>

#include "framework/Common.h"

namespace game::doctor {

/// The rules of sewing. Each stitch has three squares along its diagonal, and is sewn when the needle goes
/// from one end through the middle to the other in one touch.
class Seam {
public:
    enum Role { start, middle, end };
    struct HalfStitch {
        std::size_t stitch;
        Role from;
        bool operator==(const HalfStitch&) const = default;
    };

    explicit Seam(const std::vector<Rect>& stitches);

    void Touch(const Rect& needle);
    void Lift();

    const Rect& square(std::size_t stitch, Role role) const { return squares_[ROLES * stitch + role]; }
    const std::optional<HalfStitch>& half() const { return half_; }
    bool isSewn(std::size_t stitch) const { return sewn_[stitch]; }
    bool isClosed() const;

private:
    static constexpr std::size_t ROLES = 3;

    void Reach(std::size_t square);

    std::vector<Rect> squares_;
    std::vector<bool> sewn_;
    std::optional<std::size_t> lastTouchedCircleIndex_;
    std::optional<HalfStitch> half_;
};

}  // namespace game::doctor
