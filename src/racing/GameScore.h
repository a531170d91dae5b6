#pragma once

#include "framework/features/coins/Purse.h"

namespace game {

/// What both races keep between runs, in the store "GameScore". Setters write at once; a change
/// of a live list or of the level map waits for FlushSharedObject. What is damaged begins anew, and the free
/// ones are always open.
class GameScore {
public:
    static GameScore Instance() { return {}; }  // all mean the same store

    Purse Coins() const { return {store_, COINS}; }
    unsigned TotalNumOfCoins() const { return Coins().Value(); }
    void SetTotalNumOfCoins(unsigned coins) const { Coins().Update(coins); }
    unsigned HighScore() const { return Whole("highScore"); }
    void SetHighScore(unsigned coins) const { Write("highScore", coins); }
    unsigned SelectedCar() const { return Whole("selectedCar"); }
    void SetSelectedCar(unsigned car) const { Write("selectedCar", car); }

    /// Seconds in which the road scrolls by one stage height.
    double TotalTimeToCompleteStageHeight() const;
    void SetTotalTimeToCompleteStageHeight(double seconds) const;

    Value::List& UnlockedVeciclesIndexes() const;  // live
    Value::List& UnlockedMapsIndexes() const;      // live
    Value::List& UnlockedCarsIndexes() const;      // live; of the timed race, and stored at its first use
    static bool Holds(const Value::List& unlocked, unsigned index);  // as a number or as a text
    /// Open it for that many coins: both are written together.
    void UnlockVecicle(unsigned index, unsigned price) const;
    void UnlockMap(unsigned index, unsigned price) const;
    void UnlockCar(unsigned index, unsigned price) const;

    /// Stars by map index x levels a map + level index: 0 from when the level is open, else it is won. Live.
    Value LevelScoreDictionary() const;
    void FlushSharedObject() const { store_.flush(); }

private:
    static constexpr const char* COINS = "totalNumOfCoins";

    GameScore();  // writes the defaults of a first start

    unsigned Whole(std::string_view key) const { return static_cast<unsigned>(store_.get(key).toWhole()); }
    void Write(std::string_view key, const Value& value) const;
    Value::List& OpenOnes(std::string_view key, const Value::List& atFirst) const;
    void Unlock(Value::List& open, unsigned index, unsigned price) const;

    Store& store_;
};

}  // namespace game
