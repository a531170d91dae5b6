#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::whack_minute {

/// The awning over the booth: the score at the left, the time in the middle, the best score at the right.
class ScoreBanner : public Container {
public:
    ScoreBanner(NeededSheet sheet, int bestScore);

    void ShowTime(double share);  // that has gone
    void ShowScore(int score);
    void BlinkBestScore(Clock& clock, int score);

private:
    ImagePtr AddImage(std::string_view picture, double pictureScale);
    void WriteUnder(const Image& label, Container& place, int number) const;

    const NeededSheet sheet_;
    ImagePtr time_, scoreLabel_, bestLabel_;
    const ContainerPtr score_ = std::make_shared<Container>(), best_ = std::make_shared<Container>();
};

}  // namespace game::whack_minute
