#pragma once

#include <functional>

#include "framework/base/settings/SettingsObject.h"

namespace game {

/// The turns of the prize wheel that the child holds, and the wait for a free one.
/// All of it stands in the store "AppSetting" and is written at once: every `Spins` means the same ones.
class Spins {
public:
    static constexpr const char* KEY = "Spinner";
    static constexpr const char* CHANGED = "spins_changed";  // the stage hears it after every `Add`
    static constexpr const char* REFRESH =
        "spins_refresh_counter";  // and this when the wheel is to show what came from elsewhere
    static constexpr double FREE_SPIN_MS = 3 * 60 * 60 * 1000;

    explicit Spins(unsigned first = 1);  // what a new child has, if nobody has said so before

    unsigned count() const;
    /// Fewer than 0 are taken, down to none. What `together` writes to any store is saved with them, or
    /// neither is.
    void Add(int spins, const std::function<void()>& together = nullptr);
    void AddLate(int spins);  // when the child may be back at the wheel: that shows them at once

    /// One spin when the wait is over, however long ago; the first call of all only begins the wait.
    void GiveOldSpin();
    void RenewWait();                 // begins a wait unless one is running, and gives nothing
    double millisecondsLeft() const;  // below 0: the wait is over

private:
    SettingsObject count_;
};

}  // namespace game
