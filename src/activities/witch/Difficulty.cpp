#include "activities/witch/Difficulty.h"

namespace game::witch {

namespace {

constexpr unsigned MOST_HITS = 15;
constexpr double QUICK = 0.8, SLOW = 2;  // seconds; the last step may pass them
constexpr double QUICKER = 0.8, SLOWER = 1.2;

}  // namespace

void Difficulty::Won() {
    if (seconds > QUICK) seconds *= QUICKER;
    if (neededHits < MOST_HITS) ++neededHits;
    if (level < WINDOWS_NUM_9) ++level;
}

void Difficulty::Lost() {
    if (seconds < SLOW) seconds *= SLOWER;
    if (level > WINDOWS_NUM_4) --level;
}

}  // namespace game::witch
