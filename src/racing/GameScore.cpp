#include "racing/GameScore.h"

namespace game {

namespace {

constexpr const char* FLYING = "coinsInFlight";
constexpr const char* TOY_CARS = "unlockedCarsIndexes";

}  // namespace

GameScore::GameScore() : store_(Loop::current().stores().named("GameScore")) {
    if (store_.has("levelScoreDictionary")) return;  // the last one written
    const std::pair<const char*, Value> defaults[] = {
        {"totalNumOfCoins", 0},
        {"highScore", 0},
        {"unlockedMapsIndexes", Value::List{0}},
        {"unlockedVehiclesIndexes", Value::List{0}},
        {"selectedCar", 0},
        {"totalTimeToCompleteStageHeight", 2.2},
        {"levelScoreDictionary", Value::map()},
    };
    for (const auto& [key, value] : defaults)
        if (!store_.has(key)) store_.set(key, value);
    store_.flush();
}

void GameScore::LaunchCoins(unsigned coins) const { Write(FLYING, Whole(FLYING) + coins); }

void GameScore::LandCoins(unsigned coins) const {
    const unsigned flying = Whole(FLYING);
    const unsigned landed = std::min(coins, flying);
    if (landed == 0) return;
    if (landed < flying)
        store_.set(FLYING, flying - landed);
    else
        store_.remove(FLYING);
    SetTotalNumOfCoins(TotalNumOfCoins() + landed);
}

double GameScore::TotalTimeToCompleteStageHeight() const {
    return store_.get("totalTimeToCompleteStageHeight").toNumber();
}

void GameScore::SetTotalTimeToCompleteStageHeight(double seconds) const {
    Write("totalTimeToCompleteStageHeight", seconds);
}

Value::List& GameScore::UnlockedVeciclesIndexes() const {
    return store_.get("unlockedVehiclesIndexes").asList();
}
Value::List& GameScore::UnlockedMapsIndexes() const { return store_.get("unlockedMapsIndexes").asList(); }

Value::List& GameScore::UnlockedCarsIndexes() const {
    if (!store_.has(TOY_CARS)) Write(TOY_CARS, Value::List{Value("0"), Value("1"), Value("2")});
    return store_.get(TOY_CARS).asList();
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
    open.push_back(index);
    SetTotalNumOfCoins(TotalNumOfCoins() - price);
}

void GameScore::Write(std::string_view key, const Value& value) const {
    store_.set(key, value);
    store_.flush();
}

}  // namespace game
