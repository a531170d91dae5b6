#include "activities/common/SidewaysDrag.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(SidewaysDrag, AFingerSteersAlsoWhileAPalmRestsOnTheThing) {
    support::TestApp app;
    const auto plane = std::make_shared<Quad>(200, 200);
    plane->setPlace(300, 1000);
    app.loop.stage().addChild(plane);
    std::string told;
    SidewaysDrag drag(0.5,
                      {.onHeld = [&told] { told += "held "; }, .onLetGo = [&told] { told += "let go "; }});
    drag.StartTracking(*plane);

    app.loop.press(320, 1180, 1), app.loop.round();
    app.loop.press(400, 1100), app.loop.round();
    app.loop.move(321, 1180, 1), app.loop.move(450, 900), app.loop.round();  // a palm is never quite still
    EXPECT_EQ((Point{plane->x(), plane->y()}), (Point{350, 1000}));
    app.loop.lift(1), app.loop.move(460, 900), app.loop.round();
    EXPECT_EQ(plane->x(), 360) << "also in the round that lifts the palm";
    EXPECT_EQ(told, "held ");
    app.loop.lift(), app.loop.round();
    EXPECT_EQ(told, "held let go ");

    app.loop.press(400, 1100), app.loop.round();
    app.loop.move(0, 1100), app.loop.round();
    EXPECT_EQ(plane->x(), -40);
    app.loop.move(-500, 1100), app.loop.round();
    EXPECT_EQ(plane->x(), -100) << "half of it may leave the stage";

    drag.StopTracking();
    app.loop.lift(), app.loop.round();
    app.loop.press(50, 1100), app.loop.round();
    drag.StartTracking(*plane);
    app.loop.move(150, 1100), app.loop.round();
    EXPECT_EQ(plane->x(), 0) << "the finger was there already";
}

}  // namespace
}  // namespace game
