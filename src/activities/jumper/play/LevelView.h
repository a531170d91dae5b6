#pragma once

#include "activities/jumper/JumperGameInfo.h"

namespace game::jumper {

/// The plate at the top that holds the level, and shows its last two digits.
class LevelView : public Container {
public:
    LevelView(const JumperGameInfo& info, int level);

    int GetCurrentLevel() const { return currLevel_; }
    void Advance();  // to the next, which it shows off in the middle of the stage

private:
    void ShowDigits();

    const JumperGameInfo& info_;
    int currLevel_;
    const ImagePtr leftNumber_, rightNumber_;
    Point home_;
    Scope showingOff_{&life()};
};

}  // namespace game::jumper
