#pragma once

#include <memory>
#include <string>

#include "framework/features/coins/Purse.h"

namespace game {

/// The balance that all counters of a name share, in a store of its own: that of the mini-games is in
/// "ActivitiesCoinsCounter_CoinsCounter".
class CoinsCounterState : public Purse {
public:
    static constexpr const char* ACTIVITIES = "activities";  // what mini-games and rewards share

    /// The same object for the whole run.
    static std::shared_ptr<CoinsCounterState> Instance(const std::string& userId = ACTIVITIES);
    explicit CoinsCounterState(const std::string& globalId);  // for Instance
};

}  // namespace game
