/*
 * Plays the level mode in the real app: the tutorial, jumps and falls, the magic jump, breaking
 * planks and the ways on after a fall. Levels stores the level and the coins before it chooses the
 * mode, and the tests then hop by finger or place the penguin themselves. Progress is read from
 * the bar as a share of the level, and it follows the highest stand reached, not the number of
 * landings.
 */
#include <gtest/gtest.h>

#include "tests/activities/jumper/Climber.h"

namespace game::jumper {
namespace {

using enum Jumper::Motion;

struct Levels : Climber {
    // A level of 0 leaves the stored one as it is. Both values have to be set before Choose starts
    // the game.
    explicit Levels(unsigned coins = 0, int level = 0) {
        SkipTutorials();
        if (level > 0) JumperStorage::Setlevel(level);
        CoinsCounter::OnStage()->SetValue(coins);
        Choose("sleepy");
    }
    double progress() const { return dynamic_cast<ProgressBar&>(*shown("level_progress")).share(); }
    static unsigned coins() { return CoinsCounter::OnStage()->Value(); }
};

TEST(JumperLevels, AChildLearnsBothSidesAndFinishesTheFirstLevelOnATallPhone) {
    Climber app({.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    app.Choose("sleepy");
    // A tap on the left does not start the first jump, nor one on the right the second. The Hop
    // after each presses towards the next stand, and that does.
    app.play({"tap 300 1500", "rounds 2"});
    EXPECT_TRUE(app.Is(standing));
    app.Hop();
    app.play({"tap 800 1500", "rounds 2"});
    EXPECT_TRUE(app.Is(standing));
    EXPECT_TRUE(JumperStorage::IsFirstPlaySleepyMode());
    app.Hop();
    EXPECT_FALSE(JumperStorage::IsFirstPlaySleepyMode());
    app.player.seconds(0.6);
    EXPECT_FALSE(app.shown("circle_b"));

    // With the two hops above these make ten, which leads from the ground to the checkpoint of
    // level 1.
    for (int i = 0; i < 8; ++i) app.Hop();
    ASSERT_EQ(app.levels().GetCurrentLevel(), 2);
    EXPECT_EQ(JumperStorage::GetLevel(), 2);
    app.play({"tap 300 1500", "rounds 2"});  // the checkpoint is still on its way down
    EXPECT_TRUE(app.Is(standing));
    app.player.seconds(2.5);
    const TilePtr checkpoint = app.penguin().CurrentTile();
    EXPECT_NEAR(checkpoint->y(), 2340 - 2 * checkpoint->height(), 12);
    // The penguin is a ninth of the stage high, 2340 / 9 = 260, and it stands with 0.65 of that,
    // 169, above the stand's edge.
    EXPECT_NEAR(app.penguin().y(), checkpoint->y() - 0.65 * 260, 0.01);
    app.play({"tap 300 1500", "rounds 2"});
    EXPECT_TRUE(app.Is(rising));

    app.play({"leave", "return"});
    app.FallOff();
    app.player.seconds(0.5);
    EXPECT_TRUE(app.shown("new_top")->visible());  // as if nothing had been stored meanwhile
}

TEST(JumperLevels, WhoFallsBackToTheGroundInTheTutorialIsShownTheWayUpAgain) {
    Climber app;
    app.Choose("sleepy");
    app.Hop();
    // The short press starts a jump; letting go and moving to x 150 then leaves the ground below,
    // not the stand it came from.
    app.Hold(Side::left);
    app.player.rounds(3);
    app.Hold({});
    app.penguin().setX(150);
    app.AskAndStay();  // the rest of the jump is a fall
    ASSERT_TRUE(app.Becomes(standing));
    ASSERT_EQ(app.penguin().CurrentTile(), app.stands().front());

    app.player.seconds(0.6);
    app.Hop();
    app.Hop();
    EXPECT_EQ(app.penguin().CurrentTile(), app.stands()[2]);
    EXPECT_FALSE(JumperStorage::IsFirstPlaySleepyMode());
    EXPECT_DOUBLE_EQ(dynamic_cast<ProgressBar&>(*app.shown("level_progress")).share(), 2.0 / 9);
}

TEST(JumperLevels, AJumpSlowsWithItsHeightAndItsFallQuickens) {
    Levels app;
    std::vector<double> steps;
    app.penguin().JumpUp(256);
    // Far to the side no stand can end the fall within the 45 rounds.
    app.penguin().setX(-500);
    for (int i = 0; i < 45; ++i) {
        const double before = app.penguin().y();
        app.player.rounds(1);
        steps.push_back(before - app.penguin().y());
    }
    // A positive step is a climb, as y grows downwards. The first round rises 18 and the 27th
    // 4.17; the next one falls 4, and the fall gains speed up to 12, where it stays.
    for (const auto& [step, way] : {std::pair{0, 18.0}, {26, 4.17}, {27, -4}, {43, -12}, {44, -12}})
        EXPECT_NEAR(steps[step], way, 0.01) << step;
}

TEST(JumperLevels, OnlyAFingerThatCameDownInTheFallMakesAChainJump) {
    // A finger already down during the rise leads to a plain landing. One that comes down a round
    // into the fall sends the penguin up again at once.
    for (const bool inFall : {false, true}) {
        Levels app;
        const TilePtr stand = app.NextStand();
        app.penguin().JumpUp(256);
        if (inFall) app.Becomes(falling), app.player.rounds(1);
        app.Hold(Side::left);
        ASSERT_TRUE(app.waitFor([&] { return app.penguin().setX(stand->x() + 60), stand->Collided; }, 2));
        EXPECT_EQ(app.Is(rising), inFall);
        EXPECT_DOUBLE_EQ(app.progress(), 1.0 / 9);
        if (!inFall) continue;
        // Heights are taken relative to the stand, because the stand may move down meanwhile. The
        // chain jump rises 486.4, which is 1.9 * 256.
        const double from = app.penguin().y() - stand->y();
        ASSERT_TRUE(app.Becomes(falling));
        EXPECT_NEAR(from - (app.penguin().y() - stand->y()), 486.4, 12);
    }
}

TEST(JumperLevels, WhoComesSidewaysIntoAStandLandsAndAStandPassedOverCounts) {
    Levels app(0, 2);
    const TilePtr stand = app.stands()[2];
    // This is 3 lower than the height at which it would stand there, so it meets the stand from
    // the side. Stand 1 was not touched, yet the progress is 2 of 31.
    app.DropFrom(stand->x() + 20, stand->y() - 0.65 * 1280 / 9 + 3);
    app.player.rounds(1);
    EXPECT_EQ(app.penguin().CurrentTile(), stand);
    EXPECT_DOUBLE_EQ(app.progress(), 2.0 / 31);
}

TEST(JumperLevels, ADeepFallMakesDizzyAndATouchThenMovesNothing) {
    Levels app;
    app.Hop();
    app.Hop();
    app.DropFrom(300, app.stands()[0]->y() - 150);
    ASSERT_TRUE(app.Becomes(standing));
    EXPECT_EQ(app.penguin().GetPosName(), Pose::dizzy);
    app.Hold(Side::right);
    app.player.seconds(0.6);
    EXPECT_EQ(app.penguin().x(), 300);
    EXPECT_EQ(app.penguin().GetPosName(), Pose::idle);
}

TEST(JumperLevels, TenCoinsBuyAMagicJumpButNotInTheAir) {
    Levels app(9);
    EXPECT_FALSE(app.shown("magic")->touchable);
    CoinsCounter::OnStage()->Increase(1);
    app.penguin().JumpUp(100);
    app.play({"rounds 1", "tap magic"});
    EXPECT_EQ(app.coins(), 10u);

    ASSERT_TRUE(app.Becomes(standing));
    // Read before the magic jump, which makes this stand the current one.
    const TilePtr next = app.NextStand();
    app.play({"tap magic", "seconds 0.3"});
    EXPECT_NEAR(app.WayTo(*app.penguin().CurrentTile()), 0, 0.01) << "it stands in the middle";
    EXPECT_EQ(app.coins(), 0u);
    EXPECT_FALSE(app.shown("magic")->touchable);
    EXPECT_EQ(app.penguin().CurrentTile(), next);
    EXPECT_EQ(app.penguin().alpha(), 1);
    EXPECT_DOUBLE_EQ(app.progress(), 1.0 / 9);
}

TEST(JumperLevels, ADoubleTapOrTwoFingersBuyOneMagicJump) {
    // The first case is two taps on one spot, 14 rounds apart; the second is two taps 28 to either
    // side of the centre, 3 rounds apart. Each pair costs ten coins, not twenty.
    for (const auto& [apart, rounds] : {std::pair{0, 14}, {56, 3}}) {
        Levels app(40);
        const Point button = app.shown("magic")->boundsIn(app.loop.stage()).centre();
        for (const int side : {-1, 1}) {
            app.player.tap({button.x + side * apart / 2, button.y});
            app.player.rounds(rounds);
        }
        EXPECT_EQ(app.coins(), 30u) << apart;
        app.player.seconds(0.5);
        for (const int finger : {1, 2}) app.player.press(button, finger);
        for (const int finger : {1, 2}) app.player.lift(finger), app.player.rounds(15);
        EXPECT_EQ(app.coins(), 20u);
    }
}

TEST(JumperLevels, APlankBearsAPauseAndBreaksBehindTheJump) {
    Levels app(10, 195);
    // The ten coins pay for the jump onto the first stand, which is a plank at level 195.
    app.play({"tap magic", "seconds 0.3"});
    const TilePtr plank = app.penguin().CurrentTile();
    ASSERT_TRUE(plank->IsCracked());
    const double y = app.penguin().y();
    app.AskAndStay();
    app.player.seconds(0.6);
    EXPECT_EQ(app.penguin().y(), y);
    app.play({"tap 200 900", "seconds 1.1"});
    EXPECT_FALSE(plank->parent());
}

TEST(JumperLevels, APlankPassedOverBearsAndABrokenOneIsWholeAgainFromTheGround) {
    Levels app(0, 195);
    const TilePtr ground = app.stands()[0], plank = app.stands()[1], above = app.stands()[2];
    // Leaves the current stand with a small jump, falls from 150 above the wanted one and returns
    // the stand that it ends on.
    const auto jumpOff = [&app](const TilePtr& towards) {
        app.penguin().JumpUp(50);
        app.player.rounds(1);
        app.DropFrom(towards->x() + 20, towards->y() - 150);
        app.Becomes(standing);
        return app.penguin().CurrentTile();
    };
    // Passing over the plank does not break it, so it bears the second landing. Jumping off breaks
    // it, so the third try falls through to the ground. That landing makes it whole, and the
    // fourth try holds.
    EXPECT_EQ(jumpOff(above), above);
    EXPECT_EQ(jumpOff(plank), plank);
    EXPECT_EQ(jumpOff(plank), ground);
    EXPECT_EQ(jumpOff(plank), plank);
    EXPECT_DOUBLE_EQ(app.progress(), 2.0 / 31);
}

TEST(JumperLevels, AVideoGoesOnForNothingAndExitLeadsOut) {
    Levels app(0, 3);
    EXPECT_EQ(app.events("penguine_jump_adults_sleepy_start"), 1);
    // Read before the fall, as the game goes on from this stand after the video.
    const TilePtr next = app.NextStand();
    app.FallOff();
    EXPECT_EQ(app.events("penguine_jump_adults_sleepy_end"), 1);
    EXPECT_EQ(app.events("penguine_jump_adults_level"), 1);
    app.play({"seconds 1"});
    EXPECT_FALSE(app.shown("new_top")->visible());
    app.play({"tap add_life", "ads reward", "ads close", "seconds 1"});
    EXPECT_EQ(app.penguin().CurrentTile(), next);
    EXPECT_TRUE(app.Is(standing));
    EXPECT_EQ(app.events("activity_start"), 2);

    app.FallOff();
    app.play({"seconds 1", "tap exit"});
    ASSERT_TRUE(app.waitFor([&] { return !app.loop.away(); }));
    // Exit leads to the mode screen, not out of the activity; the back button there leads to the
    // games.
    EXPECT_FALSE(app.gamePlay() || app.shown("gameover_"));
    app.play({"seconds 0.6", "tap back_btn"});
    EXPECT_TRUE(app.comesBackToGames(3));
    EXPECT_EQ(JumperStorage::GetLevel(), 3);
}

}  // namespace
}  // namespace game::jumper
