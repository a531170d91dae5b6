#pragma once

#include <functional>

#include "framework/Common.h"

namespace game {

/// Which day of the week of presents is next, and whether today's was taken. A day ends at midnight UTC;
/// the day of the first start brings nothing, and days without a visit are not lost.
class DailyBonus {
public:
    static constexpr int DAYS = 7;

    DailyBonus();

    bool IsGrantedToday() const;
    int dayIndex() const;  // 0 to 6
    /// The day's spins, and what `payCoins` writes to any store, are saved with it, or nothing is.
    void UpdateBonusGrant(unsigned spins, const std::function<void()>& payCoins);

private:
    Store& store_;
};

}  // namespace game
