#pragma once

#include <functional>
#include <string>
#include <vector>

/// What outlives the app besides the levels: the hammers, the best score, and that the tutorial is done.
/// All is on the disk at once.
namespace game::whack_levels::AnimalHunterInfo {

std::string GetCurrentHammer();  // one that is open
void SetCurrentHammer(const std::string& hammer);

std::vector<std::string> GetOpenedHammers();
bool IsOpened(const std::string& hammer);
/// What `pay` writes reaches the disk together with the hammer.
void OpenHammer(const std::string& hammer, const std::function<void()>& pay = nullptr);

int GetBestScore();
void SetBestScore(int score);

bool IsFirstPlay();
void SetIsFirstPlay();  // it is over

}  // namespace game::whack_levels::AnimalHunterInfo
