#include <gtest/gtest.h>

#include "framework/stage/widgets/ProgressBar.h"
#include "tests/activities/dishes/Kitchen.h"
#include "tests/support/Folder.h"

namespace game {
namespace {

using dishes::Kitchen;

constexpr unsigned PRICE = 20;  // of the cake's ribbon

void TapRibbon(support::RealApp& app) {
    app.open("new_cake");
    app.play({"wait candle", "seconds 1", "tap side", "drag rose_blue rose_pink", "seconds 1", "tap ribbon",
              "seconds 2"});
}

unsigned Candies(support::RealApp& app) { return dynamic_cast<ProgressBar&>(*app.shown("progress")).value(); }

TEST(CoinsAcrossGames, TheDishesPayForARibbonOfTheCakeAndARestartKeepsItAndTheChange) {
    const support::TemporaryFolder storage;
    const Kitchen::Setup setup = {.device = {.manufacturer = "linux", .storage = storage.path},
                                  .change = [](const Xml& data) {
                                      data.child("game_utils").child("coins").set("initial_value", "10");
                                  }};
    unsigned change = 0;
    {
        Kitchen app(setup);
        ASSERT_LT(Kitchen::balance(), PRICE);
        app.washAllByHand();
        ASSERT_GT(Kitchen::balance(), PRICE);
        change = Kitchen::balance() - PRICE;
        TapRibbon(app);
        EXPECT_EQ(Kitchen::balance(), change);
        EXPECT_EQ(Candies(app), 0u) << "that tap bought it";
    }
    support::RealApp app("", setup);
    EXPECT_EQ(Kitchen::balance(), change);
    TapRibbon(app);
    EXPECT_EQ(Candies(app), 1u);
    EXPECT_GE(Kitchen::balance(), change);
}

}  // namespace
}  // namespace game
