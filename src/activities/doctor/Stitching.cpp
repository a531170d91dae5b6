#include "activities/doctor/Stitching.h"

namespace game::doctor {

namespace {

// In wound units.
constexpr std::size_t NUM_STITCHES = 5;
constexpr Point STITCH_POS[NUM_STITCHES] = {{240, 10}, {190, 40}, {140, 70}, {90, 100}, {40, 130}};

constexpr double APPEAR_SECONDS = 1.5;

constexpr const char* STITCH_GRAY_PTREFIX = "stitch_1_4";
constexpr const char* STITCH_BLACK_PTREFIX = "stitch_2_4";
constexpr const char* STITCH_MIDDLE_UP_PTREFIX = "stitch_1_2";
constexpr const char* STITCH_MIDDLE_DOWN_PTREFIX = "stitch_2_2";

}  // namespace

Stitching::Stitching(Clock& clock, const Hand& hand, std::function<void()> onSewn)
    : hand_(hand), onSewn_(std::move(onSewn)), seam_(AddGuides(clock)) {}

void Stitching::StitchToolTouchTracker(const Rect& needle, bool isReleased) {
    const auto halfBefore = seam_.half();
    seam_.Touch(needle);
    if (isReleased) seam_.Lift();

    if (seam_.half() != halfBefore) ShowHalfStitch();
    for (std::size_t i = 0; i < guides_.size(); ++i) {
        if (!guides_[i] || !seam_.isSewn(i)) continue;
        std::exchange(guides_[i], nullptr)->dispose();
        hand_.Put(STITCH_BLACK_PTREFIX, STITCH_POS[i]);
    }
    if (seam_.isClosed()) onSewn_();
}

std::vector<Rect> Stitching::AddGuides(Clock& clock) {
    std::vector<Rect> boxes;
    for (const Point& point : STITCH_POS) {
        const ImagePtr guide = hand_.Put(STITCH_GRAY_PTREFIX, point);
        guide->setAlpha(0);
        clock.tween(life_, *guide, APPEAR_SECONDS).alpha(1);
        guides_.push_back(guide);
        boxes.push_back(hand_.OnScreen(*guide));
    }
    return boxes;
}

void Stitching::ShowHalfStitch() {
    if (halfStitch_) halfStitch_->dispose();
    if (const auto& half = seam_.half()) {
        halfStitch_ =
            hand_.Put(half->from == Seam::start ? STITCH_MIDDLE_UP_PTREFIX : STITCH_MIDDLE_DOWN_PTREFIX,
                      STITCH_POS[half->stitch]);
    }
}

}  // namespace game::doctor
