/*
 * Checks what a visit to the jumper leaves behind and when its game has to stand still. The first
 * test runs two apps one after the other on the same storage folder, and the second interrupts a
 * single game with the shop and with the exit question.
 */
#include <gtest/gtest.h>

#include "tests/activities/jumper/Climber.h"
#include "tests/support/Folder.h"

namespace game::jumper {
namespace {

TEST(JumperVisit, RecordsAndCoinsOutlastTheAppAndNonsenseCountsAsNothing) {
    const support::TemporaryFolder storage;
    const Climber::Setup setup{.device = {.manufacturer = "linux", .storage = storage.path}};
    unsigned coins = 0;
    {
        // The block ends the first app before the second opens the same folder. The stored level
        // of -4 has to be read as level 1.
        Climber app(setup);
        app.SkipTutorials();
        JumperStorage::Setlevel(-4);
        app.loop.dice = [] { return 0.0; };  // every stand of the road has a coin
        coins = CoinsCounter::OnStage()->Value();
        app.Choose("sleepy");
        for (int i = 0; i < 3; ++i) app.Hop();
        app.play({"tap back_btn", "seconds 0.7", "tap ok"});
        app.Choose("jumpy");
        app.play({"seconds 0.5", "leave"});
    }
    Climber app(setup);
    EXPECT_EQ(JumperStorage::GetLevel(), 1);
    EXPECT_EQ(JumperStorage::GetBestScore(), 20);
    EXPECT_EQ(CoinsCounter::OnStage()->Value(), coins + 1);
}

TEST(JumperVisit, TheGameStandsStillBehindTheShopAndBehindTheExitQuestion) {
    Climber app;
    app.Choose("jumpy");
    app.player.seconds(0.8);
    app.player.tap(CoinsCounter::OnStage()->bounds().centre());
    double y = app.penguin().y();
    app.play({"seconds 1", "leave", "return", "seconds 0.5"});
    EXPECT_EQ(app.penguin().y(), y);
    app.play({"tap exit", "seconds 0.6"});
    EXPECT_NE(app.penguin().y(), y);

    app.play({"tap back_btn"});
    y = app.penguin().y();
    // Pressing back while the question is open neither answers it nor lets the game go on.
    app.play({"seconds 0.7", "back", "seconds 1.5"});
    EXPECT_EQ(app.penguin().y(), y);
    app.play({"tap ok"});
    EXPECT_FALSE(app.gamePlay() || app.shown("circle_b"));
    EXPECT_TRUE(JumperStorage::IsFirstPlayJumpyMode());
}

}  // namespace
}  // namespace game::jumper
