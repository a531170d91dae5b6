/*
 * Keeps the calendar of daily presents as four numbers in the app's settings store. The
 * constructor fills in first values, the day index tells which present is next, and a grant stamps
 * today's day number, moves the index on and lets the caller add its own writes before the flush.
 */
#include "framework/screens/standard/DailyBonus.h"

#include <cmath>

#include "framework/features/coins/Spins.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr const char* FIRST_DAY = "bonus_period_start_day";
constexpr const char* LAST_GRANT_DAY = "bonus_period_end_day";
constexpr const char* DAY_INDEX = "bonus_day_index";
constexpr const char* GRANTS = "bonus_grant_times";
constexpr double DAY_MS = 24 * 60 * 60 * 1000;

std::int64_t Today() { return static_cast<std::int64_t>(std::ceil(Loop::current().wallClock() / DAY_MS)); }

// The second modulo keeps negative counts in range: 10 gives 3, and -1 gives 6 rather than -1.
int InWeek(std::int64_t days) {
    return static_cast<int>((days % DailyBonus::DAYS + DailyBonus::DAYS) % DailyBonus::DAYS);
}

}  // namespace

DailyBonus::DailyBonus() : store_(GameInfo::gloablGameInfo().setting().appSettingObject()) {
    const auto open = [this](const char* key, std::int64_t first) {
        return SettingsObject(key, first, store_).value().toWhole();
    };
    const std::int64_t firstDay = open(FIRST_DAY, Today());
    // Starting at today makes IsGrantedToday() true on the day of the first start.
    const std::int64_t lastGrantDay = open(LAST_GRANT_DAY, Today());
    open(DAY_INDEX, InWeek(lastGrantDay - firstDay));
    open(GRANTS, 0);
}

bool DailyBonus::IsGrantedToday() const { return store_.get(LAST_GRANT_DAY).toWhole() == Today(); }

int DailyBonus::dayIndex() const { return InWeek(store_.get(DAY_INDEX).toWhole()); }

void DailyBonus::UpdateBonusGrant(unsigned spins, const std::function<void()>& payCoins) {
    const std::int64_t grants = store_.get(GRANTS).toWhole() + 1;
    // Handed to Spins::Add when there are spins, else run directly. payCoins comes before the
    // flush so that its writes go out with the grant.
    const auto record = [&] {
        store_.set(LAST_GRANT_DAY, Today());
        store_.set(DAY_INDEX, InWeek(dayIndex() + 1));
        store_.set(GRANTS, grants);
        payCoins();
        store_.flush();
    };
    spins > 0 ? Spins().Add(static_cast<int>(spins), record) : record();
    GameInfo::gloablGameInfo().ReportEventWithParam("daily_bonus_grant_times", std::to_string(grants));
}

}  // namespace game
