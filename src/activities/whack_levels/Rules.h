#pragma once

#include <array>
#include <string_view>

/// Who comes up, when, and for how long. `timeLeft` is a share of the level's time, from 1 down to 0.
namespace game::whack_levels {

inline constexpr int MOLE_KINDS = 3, STARS_NUM = 3;
using MoleCounts = std::array<int, MOLE_KINDS>;

/// A kind of character. Its first frame stands in the hole, the rest is the hit.
struct Kind {
    enum Role { mole, bomb, friendly };

    std::string_view prefix;  // of its frames
    Role role;
    int score;
    int task = -1;         // a mole's place in `MoleCounts`
    double moveDelay = 0;  // a sprinter's rise, in seconds

    bool IsSprintAnimal() const { return moveDelay > 0; }
};

inline constexpr Kind MOLE_1{"mole_1_", Kind::mole, 10, 0};
inline constexpr Kind MOLE_2{"mole_2_", Kind::mole, 20, 1, 0.8};
inline constexpr Kind MOLE_3{"mole_4_", Kind::mole, 20, 2, 0.6};
inline constexpr Kind BOMB_ANIMAL{"explosion_", Kind::bomb, -50};
inline constexpr std::array<Kind, 3> FRIENDLY_ANIMALS{{{"friend_1", Kind::friendly, -10},
                                                       {"friend_2", Kind::friendly, -10},
                                                       {"friend_3", Kind::friendly, -10}}};

inline constexpr double ANIMAL_MOVE_MAX_DELAY = 2.3;

int Total(const MoleCounts& counts);
const Kind& DrawKind(const MoleCounts& needed, double timeLeft);  // moles follow what the task still needs
double GetAnimalMoveDelay(const Kind& kind);                      // up; it takes as long to sink
double GetNextObjectDelay(double timeLeft);
bool IsStarTime(double timeLeft, int starsAppeared, double finishedPercentage);

}  // namespace game::whack_levels
