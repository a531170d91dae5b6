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

}  // namespace
}  // namespace game
