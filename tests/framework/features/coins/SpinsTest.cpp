#include "framework/features/coins/Spins.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

using namespace game;

TEST(Spins, AreOneCountForEverybodyWhoHoldsThem) {
    support::TestApp app;
    int told = 0;
    app.loop.stage().listenTo(Spins::CHANGED, app.scope, [&told] { ++told; });
    Spins shop, icon(2);
    EXPECT_EQ(icon.count(), 1u);
    shop.Add(2);
    EXPECT_EQ(icon.count(), 3u);
    icon.Add(-5);
    EXPECT_EQ(app.loop.stores().named("AppSetting").get("Spinner"), Value(0));
    EXPECT_EQ(told, 2);
}

TEST(Spins, ALongWaitGivesOneFreeSpinAndBeginsAnew) {
    support::TestApp app;
    Spins spins;
    spins.GiveOldSpin();
    app.loop.advanceWallClock(2 * 3600);
    spins.GiveOldSpin();
    EXPECT_EQ(spins.count(), 1u);
    EXPECT_NEAR(spins.millisecondsLeft(), 3600e3, 100);

    app.loop.advanceWallClock(20 * 3600);
    spins.GiveOldSpin();
    spins.GiveOldSpin();
    EXPECT_EQ(spins.count(), 2u);
    EXPECT_NEAR(spins.millisecondsLeft(), Spins::FREE_SPIN_MS, 100);

    app.loop.stores().named("AppSetting").set("nextSpin", app.loop.wallClock() + 1e10);  // it was ahead
    spins.GiveOldSpin();
    EXPECT_EQ(spins.count(), 2u);
    EXPECT_NEAR(spins.millisecondsLeft(), Spins::FREE_SPIN_MS, 100);

    app.loop.advanceWallClock(4 * 3600);
    spins.RenewWait();
    spins.GiveOldSpin();
    EXPECT_EQ(spins.count(), 2u);
}
