#pragma once

#include "activities/doctor/Hand.h"
#include "activities/doctor/Seam.h"

namespace game::doctor {

/// Five dotted guides appear across the cut, and become stitches as the needle follows them.
class Stitching {
public:
    Stitching(Clock& clock, const Hand& hand, std::function<void()> onSewn);

    const Seam& seam() const { return seam_; }
    void StitchToolTouchTracker(const Rect& needle, bool isReleased);

private:
    std::vector<Rect> AddGuides(Clock& clock);
    void ShowHalfStitch();

    const Hand& hand_;
    const std::function<void()> onSewn_;
    Scope life_{nullptr};
    std::vector<ImagePtr> guides_;  // none where the stitch is sewn
    ImagePtr halfStitch_;
    Seam seam_;
};

}  // namespace game::doctor
