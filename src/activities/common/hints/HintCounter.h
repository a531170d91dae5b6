#pragma once

#include <string>

#include "framework/Common.h"

namespace game {

/// How often a child has done what a hint shows, kept in the store "AppSetting". At its limit the hint has
/// served, for good.
class HintCounter {
public:
    HintCounter(std::string key, unsigned limit);  // writes 0 for a key that isn't there

    bool isHintDue() const { return count_ < limit_; }
    void Count();  // stored at once; nothing at the limit

private:
    void Write();

    Store& store_;
    const std::string key_;
    const unsigned limit_;
    unsigned count_;
};

}  // namespace game
