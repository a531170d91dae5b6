/*
 * Keeps the jumper's level, best score and tutorial notes in one named store. Reading converts to
 * a number and checks its range; writing sets and flushes in one step.
 */
#include "activities/jumper/JumperStorage.h"

#include "framework/Common.h"

namespace game::jumper {

namespace {

constexpr const char *LEVEL = "level", *BEST_SCORE = "bestScore";
constexpr const char *PLAYED_SLEEPY = "played_sleepy", *PLAYED_JUMPY = "played_jumpy";
constexpr double MOST = 2e9;  // leaves an int room to count on

Store& Stored() { return Loop::current().stores().named("JUMPER_STORAGE"); }

// NaN fails both comparisons, so it gives 0, as does a negative number or one above MOST. A
// fraction is cut off: 3.7 reads as 3.
int Read(const char* key) {
    const double number = Stored().get(key).toNumber();
    return number >= 0 && number <= MOST ? static_cast<int>(number) : 0;
}

void Write(const char* key, Value value) {
    Stored().set(key, std::move(value));
    Stored().flush();
}

}  // namespace

int JumperStorage::GetLevel() { return Read(LEVEL); }
void JumperStorage::Setlevel(int level) { Write(LEVEL, level); }
int JumperStorage::GetBestScore() { return Read(BEST_SCORE); }
void JumperStorage::SetBestScore(int score) { Write(BEST_SCORE, score); }

// The key's presence counts, not its value, so the tutorial is due until something is written
// there.
bool JumperStorage::IsFirstPlaySleepyMode() { return !Stored().has(PLAYED_SLEEPY); }
void JumperStorage::SetIsFirstPlaySleepyMode() { Write(PLAYED_SLEEPY, true); }
bool JumperStorage::IsFirstPlayJumpyMode() { return !Stored().has(PLAYED_JUMPY); }
void JumperStorage::SetIsFirstPlayJumpyMode() { Write(PLAYED_JUMPY, true); }

}  // namespace game::jumper
