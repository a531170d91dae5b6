#pragma once

#include <string>
#include <vector>

/// Which levels are open, and the best stars of each. Every change is written at once.
namespace game::fishing::NewFisherInfo {

void OpenLevel(int level);
std::vector<std::string> GetOpenedLevels();  // in their order, "3_2" for level 3 with two stars; never none

void SaveRank(int level, int stars);  // of an open level, when they are more than it has
int GetRank(int level);
int GetTotalRank();

}  // namespace game::fishing::NewFisherInfo
