#pragma once

namespace game::witch {

/// Level n opens n + 4 of the palace's windows.
enum WitchGameWindowLevel : unsigned {
    WINDOWS_NUM_4,
    WINDOWS_NUM_5,
    WINDOWS_NUM_6,
    WINDOWS_NUM_7,
    WINDOWS_NUM_8,
    WINDOWS_NUM_9,
    WINDOWS_NUM_INVALID,
};

/// Grows with the child from game to game, for as long as the app runs.
struct Difficulty {
    unsigned level = WINDOWS_NUM_4;
    unsigned neededHits = 5;
    double seconds = 2;  // that she stays in a window

    void Won();
    void Lost();
};

}  // namespace game::witch
