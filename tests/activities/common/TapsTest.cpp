#include "activities/common/Taps.h"

#include <gtest/gtest.h>

#include <cmath>

#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(OnTap, AFingerThatIsDownWhenTheScopeOrTheObjectGoesMakesNoTap) {
    enum Goes { nothing, scope, object };
    for (const Goes goes : {nothing, scope, object}) {
        support::TestApp app;
        const auto stone = std::make_shared<Quad>(100, 100, 0x888888);
        app.loop.stage().addChild(stone);
        int taps = 0;
        OnTap(app.scope, stone, [&](const DisplayPtr& tapped) { tapped->dispose(), ++taps; });

        app.loop.press(50, 50);
        app.run(0.1);
        if (goes == scope) app.scope.end();
        if (goes == object) stone->dispose();
        app.loop.lift();
        app.run(0.1);
        EXPECT_EQ(taps, goes == nothing ? 1 : 0) << goes;
    }
}

TEST(OnTap, OneTapEndsTheScopeBeforeAnotherFingersTapInTheSameRound) {
    support::TestApp app;
    int taps = 0;
    for (const double x : {0., 200.}) {
        const auto stone = std::make_shared<Quad>(100, 100, 0x888888);
        stone->setX(x);
        app.loop.stage().addChild(stone);
        OnTap(app.scope, stone, [&] { ++taps, app.scope.end(); });
    }
    app.loop.press(50, 50, 1), app.loop.press(250, 50, 2);
    app.run(0.1);
    app.loop.lift(1), app.loop.lift(2);
    app.run(0.1);
    EXPECT_EQ(taps, 1);
}

TEST(OnFieldTap, EveryFingersTapCountsButNotTheRestingHand) {
    support::TestApp app;
    std::string taps;
    OnFieldTap(app.scope, app.loop.stage(),
               [&taps](Point tap) { taps += std::to_string(std::lround(tap.x)) + " "; });
    const auto press = [&app](double x, int finger) { app.loop.press(x, 500, finger), app.run(0.03); };
    const auto lift = [&app](int finger) { app.loop.lift(finger), app.run(0.03); };
    press(100, 1);  // the heel of the hand
    press(300, 2);
    lift(2);
    EXPECT_EQ(taps, "300 ");
    app.run(1);
    press(400, 2);
    press(500, 3);
    app.loop.lift(3), lift(2);
    EXPECT_EQ(taps, "300 400 500 ");
    lift(1);
    EXPECT_EQ(taps, "300 400 500 ");

    press(600, 1);
    app.run(1);
    lift(1);
    EXPECT_EQ(taps, "300 400 500 600 ") << "a small child presses long";
}

}  // namespace
}  // namespace game
