/*
 * Loads the game's sounds and gives the phases their shared services for coins, hand hints and
 * start reports.
 */
#include "activities/laundry/Household.h"

#include "framework/base/utils/Random.h"
#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"

namespace game::laundry {

LaundrySounds::LaundrySounds(Needs& needs, const Xml& entry)
    : correctDrop(needs.Sound(Required(entry, "correct_drop_file"))),
      incorrectDrop(needs.Sound(Required(entry, "incorrect_drop_file"))) {
    // If a key occurs twice, the later sound replaces the earlier one.
    for (const Xml& sound : Required(entry, "washMachine_sounds").children("sound"))
        soundsDic_[sound.attribute("key")] = needs.Sound(sound);
}

NeededSound LaundrySounds::operator[](const std::string& key) const {
    // Uses find because the map's own operator[] would insert missing keys and cannot be called on
    // a const map.
    const auto found = soundsDic_.find(key);
    return found == soundsDic_.end() ? NeededSound() : found->second;
}

void Household::GiveCoins(unsigned minCoinsNumber, unsigned maxCoinsNumber, Point start) const {
    const auto coins = static_cast<unsigned>(Utils::RandomRange(minCoinsNumber, maxCoinsNumber));
    // A minimum of 0 can yield no coins, and then nothing flies.
    coinsEarned += coins;
    if (coins > 0) coinsCounter->flyCoins(coins, start);
}

void Household::ShowMoveHint(Point start, Point end, double moveTime, double delayTime) const {
    // Moves from the hand's middle to its top. With a hand 100 high, a caller wanting the
    // fingertip at 300 passes 350 through Below, and this returns it to 300.
    HintManager::ShowMoveHint(*hintManager, Below(start, -0.5), Below(end, -0.5), moveTime, delayTime);
}

void Household::ShowClickHint(Point point) const {
    HintManager::ShowClickHint(*hintManager, Below(point, -0.5));
}

void ReportStartPhase(const std::string& phase) {
    GameInfo::gloablGameInfo().ReportEventWithParam("washer_started", phase);
}

}  // namespace game::laundry
