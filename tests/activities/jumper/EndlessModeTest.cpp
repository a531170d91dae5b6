/*
 * Plays the endless mode in the real app, from its fixed opening through thorns, shield, spring
 * and jetpack to game over and the way on. Endless prepares the stored state and the dice before
 * it chooses the mode, so that each game built on it starts alike. The tests then either steer
 * with a finger or place the penguin directly above a stand and let the game's own rounds decide
 * the landing. Lives, score and sent events show the outcome.
 */
#include <gtest/gtest.h>

#include "tests/activities/jumper/Climber.h"

namespace game::jumper {
namespace {

using enum Jumper::Motion;
using enum TileType;

struct Endless : Climber {
    // The tutorial flags, the best score and the dice are set before Choose, so that the game
    // finds them when it starts.
    explicit Endless(int best = 0) {
        SkipTutorials();
        JumperStorage::SetBestScore(best);
        player.seconds(0.6);
        loop.dice = [] { return 0.0; };  // the first pattern is the flight through the coins
        Choose("jumpy");
        player.rounds(3);
    }

    /// From just above, until it has landed.
    void DropOn(const TilePtr& stand) {
        // Waiting for the fall first makes the second wait meaningful: it ends as soon as the
        // penguin is no longer falling, which would be true at once during a rise.
        ASSERT_TRUE(Becomes(falling));
        player.rounds(1);
        DropFrom(stand->x() + 60, stand->y() - penguin().height() - 20);
        ASSERT_TRUE(waitFor([this] { return !Is(falling); }, 1));
    }
    // Sends the event from the first stand, so thorns can prick at an exact moment without any
    // contact.
    void Prick() { stands().front()->send(GamePlayEvents::CHARACTER_TOUCHED_SPIKE); }

    /// From stand to stand, until it has the jetpack.
    void ClimbToJetpack() {
        // The limit of 30 stands keeps a climb without a jetpack from going on forever; the check
        // after the loop then reports it.
        for (int i = 0; i < 30 && penguin().GetPosName() != Pose::jetpack; ++i) {
            ASSERT_TRUE(Becomes(falling));
            DropOn(gamePlay()->tilesManager().GetNextUnreachedTile(penguin().CurrentTile()));
        }
        ASSERT_EQ(penguin().GetPosName(), Pose::jetpack);
    }
};

TEST(JumperEndless, ItOpensWithOneOfEachThingAndBouncesOnOneStandUntouched) {
    Endless app;
    // Each stand is 179.2 above the one before, which is 0.7 * 256. The last is twice as far,
    // 358.4 above the spring.
    const std::tuple<TileType, double, double> OPENING[] = {
        {NORMAL, 109.7, 1163.6}, {NORMAL, 292.5, 984.4}, {NORMAL, 475.5, 805.2}, {SHIELD, 201, 626},
        {SPIKE, 384, 446.8},     {NORMAL, 384, 267.6},   {SPRING, 201, 88.4},    {NORMAL, 201, -270}};
    auto stand = app.stands().begin();
    for (const auto& [type, x, y] : OPENING) {
        EXPECT_EQ((*stand)->Type(), type);
        EXPECT_NEAR((*stand)->x(), x, 0.1);
        EXPECT_NEAR((*stand++)->y(), y, 0.1);
    }
    app.player.seconds(4);
    // Four seconds of bouncing on the same stand count it once.
    EXPECT_EQ(app.endless().GetCurrentScore(), 20);
    EXPECT_EQ(app.events("activity_completion"), 0);
}

TEST(JumperEndless, AChildLearnsBothSidesAndSteersToTheShieldAndTheSpring) {
    Climber app;
    app.Choose("jumpy");
    // One tap on the left and two on the right leave the tutorial open; the second tap on the left
    // closes it.
    app.play({"seconds 0.6", "tap 200 900", "tap 600 900", "tap 600 900"});
    EXPECT_TRUE(JumperStorage::IsFirstPlayJumpyMode());
    app.play({"tap 200 900"});
    EXPECT_FALSE(JumperStorage::IsFirstPlayJumpyMode());

    // A copy, because stands() returns a reference to the list that the running game goes on
    // using. By the opening table, index 3 is the shield, 4 the thorns and 6 the spring. The
    // shield comes first, so the thorns cost no life.
    const std::vector<TilePtr> opening = app.stands();
    for (const int next : {2, 3, 4, 5, 6}) {
        const TileBase& stand = *opening[next];
        for (int i = 0; i < 300 && !stand.Collided; ++i) app.SteerTo(stand);
        ASSERT_TRUE(stand.Collided) << next;
        EXPECT_TRUE(app.shown("bubble") || next != 3);
    }
    EXPECT_TRUE(app.shown("superjump_"));
    EXPECT_EQ(app.endless().lives(), 3);
    EXPECT_EQ(app.endless().GetCurrentScore(), 120);
}

TEST(JumperEndless, AHighJumpIsHandedOverAndOutlastsPauses) {
    Endless app;
    app.DropOn(app.stands()[0]);
    ASSERT_TRUE(app.Becomes(falling));
    app.player.rounds(1);
    app.penguin().setY(800.4);
    app.penguin().JumpUp(512, true);
    app.player.rounds(7);
    EXPECT_NEAR(app.penguin().height(), 1280.0 / 9, 45);  // it turns, but its sparks don't count
    EXPECT_TRUE(app.Is(rising));
    const TilePtr stand = app.stands()[4];
    const double standY = stand->y();
    app.player.rounds(1);
    ASSERT_TRUE(app.Is(handedOver));
    const double y = app.penguin().y();

    app.gamePlay()->Pause();
    app.AskAndStay();
    EXPECT_TRUE(app.Is(handedOver));
    ASSERT_TRUE(app.Becomes(falling));
    // While the jump is handed over, the stands come down and the penguin keeps its height: the
    // stand moves 29 * 12 = 348, the penguin about 4 at most. Neither the pause nor the question
    // may change that sum.
    EXPECT_NEAR(stand->y() - standY, 29 * 12, 0.01);
    EXPECT_NEAR(app.penguin().y(), y, 4.01);
}

TEST(JumperEndless, ItLeavesAtOneSideAndComesBackAtTheOther) {
    Endless app;
    app.penguin().setX(-55);
    app.Hold(Side::left);
    app.player.rounds(1);
    EXPECT_NEAR(app.penguin().x(), 768 - app.penguin().width() - 20, 10);
}

TEST(JumperEndless, AFingerSteersOnWhenTheHeelOfTheHandLeaves) {
    for (const bool heelIsFirst : {true, false}) {
        Endless app;
        // Finger 1 is the heel of the hand, and Hold steers with the default finger. Whichever
        // came down first, lifting finger 1 must leave the steering to the other.
        if (heelIsFirst) app.player.press({600, 1200}, 1);
        app.Hold(Side::right);
        if (!heelIsFirst) app.player.press({600, 1200}, 1);
        app.player.lift(1);
        const double left = app.penguin().x();
        app.player.rounds(5);
        EXPECT_GT(app.penguin().x(), left + 10) << heelIsFirst;
    }
}

TEST(JumperEndless, ThornsTakeALifeOnceInTwoSecondsAndTheLastEndsTheGame) {
    Endless app(300);
    // The second prick comes 1.9 seconds after the first and takes nothing. Another 0.2 seconds
    // bring the time to 2.1, so the next round's prick counts again: three lives become two, then
    // one.
    for (const int left : {2, 1}) {
        app.Prick();
        app.player.seconds(1.9);
        app.Prick();
        EXPECT_EQ(app.endless().lives(), left);
        app.player.seconds(0.2);
    }
    const TilePtr thorns = app.First(SPIKE);
    // The stand is set sliding so that the last check can tell whether it still carries the
    // penguin along after the game goes on.
    thorns->MoveHorizontally();
    app.DropOn(thorns);
    const double y = app.penguin().y();
    app.player.seconds(1);
    EXPECT_EQ(app.events("activity_completion"), 1);
    EXPECT_EQ(app.penguin().y(), y);
    EXPECT_FALSE(app.shown("new_top")->visible());

    app.play({"tap add_life", "ads reward", "ads close", "rounds 2"});
    EXPECT_EQ(app.endless().lives(), 1);
    EXPECT_TRUE(app.endless().jumper().IsProtected());
    const double x = app.penguin().x();
    app.player.seconds(1);
    EXPECT_EQ(app.penguin().CurrentTile()->Type(), NORMAL);
    EXPECT_EQ(app.penguin().x(), x);  // the thorns' stand has let go of it
}

TEST(JumperEndless, TheExitQuestionDoesNotEndTheTimeInWhichThornsDoNoHarm) {
    Endless app;
    app.Prick();
    // At least 1.5 seconds have passed since the prick when the next one comes, and it must still
    // do no harm.
    app.play({"tap back_btn", "seconds 1", "tap cancel", "seconds 0.5"});
    EXPECT_LT(app.penguin().alpha(), 1);
    app.Prick();
    EXPECT_EQ(app.endless().lives(), 2);
    app.player.seconds(2);
    EXPECT_EQ(app.penguin().alpha(), 1);
    app.Prick();
    EXPECT_EQ(app.endless().lives(), 1);
}

TEST(JumperEndless, NoFallOnATallPhoneIsTooFastForTheThorns) {
    Climber app({.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    app.SkipTutorials();
    app.Choose("jumpy");
    const TilePtr thorns = app.First(SPIKE);
    Jumper& penguin = app.penguin();
    // At x -500 there is no stand below, so the fall can reach its full speed of 23 a round.
    app.DropFrom(-500, 0);
    ASSERT_TRUE(app.waitFor([&] { return penguin.SpeedVertical() == 23; }, 1));
    // The 23 phases cover every whole offset at which steps of 23 can arrive at the stand. The
    // loop also stops once the penguin is level with the stand, so a fall straight through fails
    // the check instead of running on.
    for (int phase = 0; phase < 23; ++phase) {
        penguin.setPlace(thorns->x() + 60, thorns->y() - 2 * penguin.height() + phase);
        while (thorns->WillCollide(penguin) == CollisionResult::NO_COLLISION && penguin.y() < thorns->y())
            penguin.setY(penguin.y() + 23);
        EXPECT_EQ(thorns->WillCollide(penguin), CollisionResult::SPECIAL) << phase;
    }
}

TEST(JumperEndless, AFlightMeetsCoinsAndBallsAndGoesOnAfterAGameOver) {
    Endless app(1000);
    app.ClimbToJetpack();
    // The output is emptied first, or a jetpack.mp3 listed by an earlier call would be found
    // again.
    const auto roars = [&app] {
        app.out.str("");
        app.play({"sounds"});
        return app.out.str().find("jetpack.mp3") != std::string::npos;
    };
    EXPECT_TRUE(roars());
    app.play({"tap back_btn", "seconds 0.7"});
    EXPECT_FALSE(roars());
    app.play({"tap cancel", "rounds 2"});
    EXPECT_TRUE(roars());
    const unsigned coins = CoinsCounter::OnStage()->Value();
    const TilePtr coin = app.First(COIN_ONLY);
    for (int i = 0; i < 120 && !coin->Collided; ++i) app.SteerTo(*coin);
    app.Hold({});
    EXPECT_GT(CoinsCounter::OnStage()->Value(), coins);

    const int lives = app.endless().lives();
    const TilePtr ball = app.First(FLYING_SPIKE);
    // The condition also moves the penguin: each time it is asked, it puts the penguin back in
    // line with the ball, and its value is whether the ball was hit.
    ASSERT_TRUE(app.waitFor([&] { return app.penguin().setX(ball->x() + 60), ball->Collided; }, 3));
    EXPECT_EQ(app.endless().lives(), lives - 1);

    app.penguin().send(GamePlayEvents::GAME_OVER);
    app.play({"seconds 1", "tap add_life", "ads reward", "ads close", "seconds 0.5"});
    EXPECT_TRUE(app.Is(handedOver));
    ASSERT_TRUE(app.Becomes(falling));
    EXPECT_FALSE(app.shown("fire_"));
    EXPECT_EQ(app.events("activity_completion"), 1);
}

TEST(JumperEndless, ABeginnerGoesOnByItselfButNotBehindAQuestionNorInTheNextGame) {
    Endless app;
    app.player.seconds(0.6);
    app.FallOff();
    EXPECT_EQ(JumperStorage::GetBestScore(), 20);
    app.AskAndStay();
    app.player.seconds(3);
    EXPECT_FALSE(app.shown("exit"));
    // Three seconds after the question is cancelled no new game has started, and two seconds later
    // one has. The score then goes on from 20 to 40.
    EXPECT_EQ(app.events("activity_start"), 1);
    app.player.seconds(2);
    EXPECT_EQ(app.events("activity_start"), 2);
    EXPECT_EQ(app.events("activity_completion"), 1);
    EXPECT_EQ(app.endless().GetCurrentScore(), 40);

    app.FallOff();
    app.play({"tap back_btn", "seconds 0.7", "tap ok"});
    ASSERT_TRUE(app.waitFor([&] { return !app.loop.away(); }));
    app.Choose("sleepy");
    app.player.seconds(4);
    // The third start is that of the sleepy game. A fourth, or a penguin away from the first
    // stand, would mean that the endless game's pending restart had reached into it.
    EXPECT_EQ(app.events("activity_start"), 3);
    EXPECT_EQ(app.penguin().CurrentTile(), app.stands().front());
}

}  // namespace
}  // namespace game::jumper
