#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::witch {

/// After the game: a trophy under fireworks, or the witch who laughs on her broom. It stands still until it
/// is told to move.
class ResultScreen : public Container {
public:
    ResultScreen(bool isSuccess, const NeededSheet& game, const NeededSheet& results);

    void Animate(Clock& clock);

private:
    void AddLandscape(const ImagePtr& sky, const ImagePtr& palace);
    void AddFireworks(const NeededSheet& results);
    void FlyAbout(Clock& clock);

    ClipPtr leftFireworks_, rightFireworks_;  // of a win
    ImagePtr witch_;                          // of a loss
};

}  // namespace game::witch
