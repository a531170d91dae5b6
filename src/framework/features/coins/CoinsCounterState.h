#pragma once

#include <memory>
#include <string>

#include "framework/Common.h"

namespace game {

/// A balance of coins, in a store of its own. Every change is written at once.
class CoinsCounterState {
public:
    static constexpr const char* ACTIVITIES = "activities";  // what mini-games and rewards share

    /// The same object for the whole run.
    static std::shared_ptr<CoinsCounterState> Instance(const std::string& userId = ACTIVITIES);
    explicit CoinsCounterState(const std::string& globalId);  // for Instance

    unsigned Value() const { return value_; }
    void Update(unsigned newValue);
    unsigned Increase(unsigned count);  // the new balance
    unsigned Refresh();                 // from the store

private:
    Store& store_;
    unsigned value_ = 0;
};

}  // namespace game
