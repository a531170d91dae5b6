#include "activities/common/falling/FallingSchedule.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

constexpr FallingRules NO_CAP_NO_SPRINT = {
    .count = 3, .firstRelease = 1, .sameTimeChance = 0.2, .gapBase = 4, .fallBase = 6, .sprints = false};

TEST(FallingSchedule, ReleasesInOrderByItsRulesAndTheDice) {
    const struct {
        const char* what;
        FallingRules rules;
        double dice;
        bool isWide;
        int together;  // at the first release
        double last, fall;
    } CASES[] = {
        {"gaps", EGG_FALLS, 0.5, false, 1, 18.3, 3.6},
        {"a wide stage", EGG_FALLS, 0.5, true, 1, 18.3, 2.7},
        {"the cap, and sprints", EGG_FALLS, 0.05, false, 4, 9.06, 1.9764},
        {"just together", EGG_FALLS, 0.15, false, 4, 9.78, 2.0916},
        {"just no sprint", EGG_FALLS, 0.2, false, 1, 15.06, 3.36},
        {"neither cap nor sprint", NO_CAP_NO_SPRINT, 0.05, true, 3, 1, 4.86},
    };
    for (const auto& each : CASES) {
        SCOPED_TRACE(each.what);
        support::TestApp app;
        if (each.isWide) app.loop.stage().resize(1280, 768);
        app.loop.dice = [dice = each.dice] { return dice; };
        Clock clock;
        std::vector<double> times;
        FallingSchedule().Start(clock, app.scope, each.rules, [&](double seconds, int slot) {
            EXPECT_NEAR(seconds, each.fall, 1e-6);
            EXPECT_EQ(slot, std::ssize(times));
            times.push_back(clock.time());
        });
        while (clock.time() < 30) clock.advance(0.01);

        ASSERT_EQ(std::ssize(times), each.rules.count);
        EXPECT_NEAR(times.front(), each.rules.firstRelease, 0.011);
        EXPECT_EQ(std::ranges::count(times, times.front()), each.together);
        EXPECT_NEAR(times.back(), each.last, 0.011);
    }
}

TEST(FallingSchedule, ARunEndsOnceAndTheNextOneCountsAnew) {
    support::TestApp app;
    Clock clock;
    FallingSchedule schedule;
    int released = 0;
    schedule.Start(clock, app.scope, EGG_FALLS, [&] { ++released; });
    EXPECT_FALSE(schedule.Done());

    schedule.Start(clock, app.scope.anew(), NO_CAP_NO_SPRINT, [&] { ++released; });
    clock.advance(60);
    EXPECT_EQ(released, 3);
    for (const bool isLast : {false, false, true, false}) EXPECT_EQ(schedule.Done(), isLast);
    EXPECT_EQ(schedule.left(), 0);
}

}  // namespace
}  // namespace game
