/*
 * Keeps the player's progress in a named store, so a GameScore holds no state of its own and can
 * be made on the spot. The constructor fills in missing keys, and the getters for the page time,
 * the lists and the level map check what they read before handing it out.
 */
#include "racing/GameScore.h"

#include "racing/race/SpeedLevels.h"

namespace game {

namespace {

constexpr const char* VEHICLES = "unlockedVehiclesIndexes";
constexpr const char* MAPS = "unlockedMapsIndexes";
constexpr const char* LEVELS = "levelScoreDictionary";
constexpr const char* PAGE_TIME = "totalTimeToCompleteStageHeight";
constexpr double SLOWEST = SpeedLevels::MAX_TIME_TO_COMPLETE_STAGE_HEIGHT;

}  // namespace

GameScore::GameScore() : store_(Loop::current().stores().named("GameScore")) {
    // A first start that broke off lacks this key, so the loop below runs again and adds just what
    // is missing.
    if (store_.has(LEVELS)) return;  // the last one written
    const std::pair<const char*, Value> defaults[] = {
        {COINS, 0},         {"highScore", 0},     {MAPS, Value::List{0}}, {VEHICLES, Value::List{0}},
        {"selectedCar", 0}, {PAGE_TIME, SLOWEST}, {LEVELS, Value::map()},
    };
    for (const auto& [key, value] : defaults)
        if (!store_.has(key)) store_.set(key, value);
    store_.flush();
}

double GameScore::TotalTimeToCompleteStageHeight() const {
    const double seconds = store_.get(PAGE_TIME).toNumber();
    // A value that is not a number fails both comparisons and so becomes the slowest time too.
    const bool isPossible = seconds >= SpeedLevels::MIN_TIME_TO_COMPLETE_STAGE_HEIGHT && seconds <= SLOWEST;
    return isPossible ? seconds : SLOWEST;
}

void GameScore::SetTotalTimeToCompleteStageHeight(double seconds) const { Write(PAGE_TIME, seconds); }

Value::List& GameScore::UnlockedVeciclesIndexes() const { return OpenOnes(VEHICLES, {0}); }
Value::List& GameScore::UnlockedMapsIndexes() const { return OpenOnes(MAPS, {0}); }
Value::List& GameScore::UnlockedCarsIndexes() const {
    return OpenOnes("unlockedCarsIndexes", {Value("0"), Value("1"), Value("2")});
}

Value::List& GameScore::OpenOnes(std::string_view key, const Value::List& atFirst) const {
    if (!store_.get(key).isList()) store_.set(key, Value::list());
    Value::List& open = store_.get(key).asList();
    const std::size_t before = open.size();
    // With 0 and 2 stored and 0, 1 and 2 free, only 1 is added, at the end: 0, 2, 1. The list is
    // then longer than before, which is what triggers the flush.
    for (const Value& free : atFirst)
        if (!Holds(open, static_cast<unsigned>(free.toWhole()))) open.push_back(free);
    if (open.size() > before) store_.flush();
    return open;
}

Value GameScore::LevelScoreDictionary() const {
    if (!store_.get(LEVELS).isMap()) Write(LEVELS, Value::map());
    return store_.get(LEVELS);
}

bool GameScore::Holds(const Value::List& unlocked, unsigned index) {
    return std::ranges::any_of(unlocked, [index](const Value& one) { return one.toWhole() == index; });
}

void GameScore::UnlockVecicle(unsigned index, unsigned price) const {
    Unlock(UnlockedVeciclesIndexes(), index, price);
}

void GameScore::UnlockMap(unsigned index, unsigned price) const {
    Unlock(UnlockedMapsIndexes(), index, price);
}

void GameScore::UnlockCar(unsigned index, unsigned price) const {
    Unlock(UnlockedCarsIndexes(), index, price);
}

void GameScore::Unlock(Value::List& open, unsigned index, unsigned price) const {
    // The live list is changed first and not flushed here, so the purse update that follows can
    // write both. The price has to be covered, as the subtraction is unsigned.
    open.push_back(index);
    SetTotalNumOfCoins(TotalNumOfCoins() - price);
}

void GameScore::Write(std::string_view key, const Value& value) const {
    store_.set(key, value);
    store_.flush();
}

}  // namespace game
