#include "framework/features/coins/Spins.h"

#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

constexpr const char* NEXT_SPIN = "nextSpin";  // ms since 1970

Store& Stored() { return GameInfo::gloablGameInfo().setting().appSettingObject(); }

void BeginWait() { Stored().set(NEXT_SPIN, Loop::current().wallClock() + Spins::FREE_SPIN_MS); }

}  // namespace

Spins::Spins(unsigned first) : count_(KEY, first) {}

unsigned Spins::count() const { return static_cast<unsigned>(count_.value().toWhole()); }

void Spins::Add(int spins, const std::function<void()>& together) {
    Stored().set(KEY, std::max<std::int64_t>(count_.value().toWhole() + spins, 0));
    if (together) together();
    Stored().flush();
    Loop::current().stage().send(CHANGED);
}

void Spins::GiveOldSpin() {
    if (!Stored().has(NEXT_SPIN) || millisecondsLeft() >= 0) return RenewWait();
    BeginWait();
    Add(1);  // writes both
}

void Spins::AddLate(int spins) {
    Add(spins);
    Loop::current().stage().send(REFRESH);
}

/// Also one that is too long: the clock was ahead when it began.
void Spins::RenewWait() {
    const double left = millisecondsLeft();
    if (left >= 0 && left <= FREE_SPIN_MS) return;
    BeginWait();
    Stored().flush();
}

double Spins::millisecondsLeft() const {
    return Stored().get(NEXT_SPIN).toNumber() - Loop::current().wallClock();
}

}  // namespace game
