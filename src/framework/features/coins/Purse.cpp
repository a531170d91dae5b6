#include "framework/features/coins/Purse.h"

namespace game {

namespace {

constexpr const char *FLYING = "coinsInFlight", *HELD = "fare";

}  // namespace

Purse::Purse(Store& store, std::string key, unsigned atFirst) : store_(store), key_(std::move(key)) {
    if (!store_.has(key_)) Update(atFirst);
}

unsigned Purse::Value() const { return Whole(key_); }

void Purse::Update(unsigned newValue) const {
    store_.set(key_, newValue);
    store_.flush();
}

unsigned Purse::Increase(unsigned count) const {
    const unsigned value = Value();
    Update(value + std::min(count, NONE - value));  // a full purse doesn't wrap round to an empty one
    return Value();
}

void Purse::Launch(unsigned coins) const {
    if (coins == 0) return;
    store_.set(FLYING, Whole(FLYING) + coins);
    store_.flush();
}

void Purse::Land(unsigned coins) const {
    const unsigned flying = Whole(FLYING);
    const unsigned landed = std::min(coins, flying);
    if (landed == 0) return;
    if (landed < flying)
        store_.set(FLYING, flying - landed);
    else
        store_.remove(FLYING);
    Increase(landed);
}

void Purse::Hold(unsigned coins) const { store_.set(HELD, Whole(HELD) + coins); }

unsigned Purse::TakeHeld() const {
    const unsigned held = Whole(HELD);
    store_.remove(HELD);
    return held;
}

}  // namespace game
