#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::spinner {

/// The button that turns the wheel. Its corner says what a turn takes: one of the spins, or a video.
class PlayButton : public Container {
public:
    explicit PlayButton(NeededSheet sheet);

    Rect face() const;  // on the stage, without what juts out of its corner

    void ShowCount(unsigned spins);  // no badge for none
    const ContainerPtr& countBadge() const { return count_; }
    void ShowVideoBadge(bool show);

private:
    ImagePtr MakeEllipse(std::size_t digits, double digitsWidth) const;
    void PutInCorner(const DisplayPtr& badge);

    const NeededSheet sheet_;
    const ImagePtr face_, video_;
    ContainerPtr count_;
};

}  // namespace game::spinner
