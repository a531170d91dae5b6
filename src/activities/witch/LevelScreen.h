#pragma once

#include "framework/stage/needs/Needed.h"

namespace game::witch {

/// Before the game: the palace from afar, a row of levels with a ring around the chosen one, and "play".
class LevelScreen : public Container {
public:
    LevelScreen(NeededSheet sheet, unsigned level, double bannerHeight, Point backPlace, Clock& clock);

    Notice<unsigned> levelChosen;
    Notice<> played, left;

private:
    ImagePtr Add(std::string_view picture);
    void AddLandscape();
    void AddLevels(unsigned level, double bannerHeight);

    const NeededSheet sheet_;
};

}  // namespace game::witch
