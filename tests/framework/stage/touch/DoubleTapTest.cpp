#include "framework/stage/touch/DoubleTap.h"

#include <gtest/gtest.h>

#include "framework/stage/touch/ButtonClickTracker.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(DoubleTap, InPlayOnlyItsSecondHalfIsIgnored) {
    support::TestApp app{{.stageWidth = 1080, .stageHeight = 1920}};
    const auto field = std::make_shared<Quad>(1080, 1920);
    app.loop.stage().addChild(field);
    int taps = 0;
    ButtonClickTracker tracker([&taps] { ++taps, IgnoreSecondHalf(); });
    tracker.StartTracking(field);
    const auto rounds = [&app](int count) {
        while (count-- > 0) app.loop.round();
    };
    const auto tap = [&](double x, int held) {
        app.loop.press(x, 900);
        rounds(held);
        app.loop.lift();
    };

    const struct {
        int held, pause;  // rounds
        double aside;
        int expected;
    } CASES[] = {
        {6, 5, 20, 1},  {6, 15, 20, 1},                  // double taps
        {30, 6, 20, 1},                                  // one whose first half was slow
        {6, 18, 0, 2},  {9, 15, 0, 2},  {30, 12, 0, 2},  // one tap each 0.4 s, and a slow child
        {6, 5, 80, 2},                                   // on the next thing
    };
    for (const auto& [held, pause, aside, expected] : CASES) {
        taps = 0;
        tap(500, held);
        rounds(pause);
        tap(500 + aside, 3);
        rounds(60);
        EXPECT_EQ(taps, expected) << held << " rounds, " << pause << " later, " << aside << " aside";
    }

    taps = 0;
    tap(500, 6);
    app.loop.press(100, 1800, 1);  // the other hand comes down as the first half is lifted
    rounds(5);
    tap(520, 3);
    rounds(60);
    EXPECT_EQ(taps, 1);
    app.loop.lift(1), rounds(60);

    // On a slow phone one that comes after 0.4 s may be told after 0.35.
    taps = 0;
    tap(500, 6);
    rounds(15);
    app.loop.press(500, 900);
    app.loop.round(1.0 / 60, 3);
    app.loop.lift();
    rounds(3);
    EXPECT_EQ(taps, 2);
}

}  // namespace
}  // namespace game
