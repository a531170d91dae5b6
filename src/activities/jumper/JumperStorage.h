#pragma once

namespace game::jumper {

/// What outlives the app. Every change is written at once; a number that makes no sense reads as 0.
namespace JumperStorage {

int GetLevel();
void Setlevel(int level);
int GetBestScore();
void SetBestScore(int score);

// Whether a mode's tutorial is due, and the note that it is done.
bool IsFirstPlaySleepyMode();
void SetIsFirstPlaySleepyMode();
bool IsFirstPlayJumpyMode();
void SetIsFirstPlayJumpyMode();

}  // namespace JumperStorage

}  // namespace game::jumper
