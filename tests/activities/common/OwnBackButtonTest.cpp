#include <gtest/gtest.h>

#include "tests/support/RealApp.h"

namespace game {
namespace {

void TakeItsOwn(const Xml& entry) {
    entry.set("back", "buttons/back.png"), entry.set("own_back_button", "true");
}

TEST(OwnBackButton, StandsInForTheHostsAndLeavesWithoutAQuestion) {
    for (const char* card : {"dino_eggs", "fruits_ninja", "nelbo_nahol"}) {
        SCOPED_TRACE(card);
        support::RealApp app(card, {.changeEntry = TakeItsOwn});
        EXPECT_FALSE(app.shown("back_button"));
        app.play({"tap back"});
        EXPECT_TRUE(app.comesBackToGames(1));
        EXPECT_EQ(app.events("activity_exit"), 1);
        EXPECT_EQ(app.events("activity_completion"), 1);
    }
}

TEST(OwnBackButton, IsTheHostsWhichAsksWhereSomethingFliesOverIt) {
    for (const char* card :
         {"dino_eggs", "fruits_ninja", "helicopter_bomb", "nelbo_nahol", "numblaze_activity"}) {
        SCOPED_TRACE(card);
        support::RealApp app(card);
        app.play({"tap back_button", "wait ok", "seconds 0.8", "tap cancel", "seconds 1"});
        EXPECT_TRUE(tools::WayFinder::RunningActivity());
        EXPECT_EQ(app.events("activity_completion"), 0);
    }
}

TEST(OwnBackButton, IsNotMeantByTheSecondTapOnWhatFliesOverIt) {
    support::RealApp app("dino_eggs", {.seed = 2, .changeEntry = TakeItsOwn});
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
