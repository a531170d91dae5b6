#include <gtest/gtest.h>

#include "tests/support/RealApp.h"

namespace game {
namespace {

TEST(OwnBackButton, StandsInForTheHostsAndLeavesWithoutAQuestion) {
    for (const char* card : {"dino_eggs", "fruits_ninja"}) {
        SCOPED_TRACE(card);
        support::RealApp app(card);
        EXPECT_FALSE(app.shown("back_button"));
        app.play({"tap back"});
        EXPECT_TRUE(app.comesBackToGames(1));
        EXPECT_EQ(app.events("activity_exit"), 1);
        EXPECT_EQ(app.events("activity_completion"), 1);
    }
}

TEST(OwnBackButton, IsNotMeantByTheSecondTapOnWhatFliesOverIt) {
    support::RealApp app("dino_eggs", {.seed = 2});
    const Point button = app.shown("back")->bounds().centre();
    const auto isCovered = [&] { return app.loop.stage().under(button)->name != "back"; };
    ASSERT_TRUE(app.waitFor(isCovered, 20));
    for (int tap = 0; tap < 2; ++tap) app.player.tap(button);
    app.player.seconds(0.6);
    EXPECT_EQ(app.events("activity_exit"), 0);
    app.player.tap(button);
    EXPECT_EQ(app.events("activity_exit"), 1);
}

}  // namespace
}  // namespace game
