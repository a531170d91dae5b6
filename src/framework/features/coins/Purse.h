#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

/// A balance of coins in a store. Every change is written at once.
///
/// Earned coins that fly to it are noted as they start and count as they land. What a crash or a kill leaves
/// in the air lands in the next run.
class Purse {
public:
    Purse(Store& store, std::string key, unsigned atFirst = 0);

    unsigned Value() const;
    void Update(unsigned newValue) const;
    unsigned Increase(unsigned count) const;  // the new balance

    void Launch(unsigned coins) const;
    void Land(unsigned coins = NONE) const;  // at most those in the air

    // Coins that wait for what comes: the price of a game while that loads, those of a level while the child
    // may multiply them. After a crash or a kill they are back in the next run.
    void Hold(unsigned coins) const;  // the caller flushes, or the payment does
    unsigned TakeHeld() const;        // ends that, and answers how many they were; the caller flushes

private:
    unsigned Whole(std::string_view key) const { return static_cast<unsigned>(store_.get(key).toWhole()); }

    Store& store_;
    const std::string key_;
};

}  // namespace game
