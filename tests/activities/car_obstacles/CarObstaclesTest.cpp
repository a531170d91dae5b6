/*
 * Drives the car activity through taps and swipes, and tests the planner that lays out its rows by
 * itself. BlockedAhead reads the blocked lanes of the next row from the stage, and Drive uses that
 * to steer around the obstacles or into them until the game has a result. The timed tests use an
 * even run, and the journey back to the cards uses a phone.
 */
#include <gtest/gtest.h>

#include <set>

#include "activities/car_obstacles/CarObstaclesActivity.h"
#include "tests/activities/common/EvenRun.h"

namespace game::car_obstacles {
namespace {

using support::EvenRun;
using support::RealApp;

int Lane(RealApp& app) { return app.game<CarObstaclesActivity>().lane(); }

/// The lanes of the nearest row that the car has not passed yet.
std::set<int> BlockedAhead(RealApp& app) {
    const Rect car = app.shown("car")->bounds();
    std::vector<Rect> ahead;
    for (const DisplayPtr& screen : static_cast<Container&>(*app.shown("street")).children()) {
        for (const DisplayPtr& item : static_cast<Container&>(*screen).children()) {
            const Rect place = item->boundsIn(app.loop.stage());
            const bool blocks = item->name.starts_with("obs_") || item->name.starts_with("car_");
            // A blocker whose top is still above the car's lower edge has not been passed.
            if (blocks && place.y < car.bottom()) ahead.push_back(place);
        }
    }
    // The lowest on the stage comes first, which is the nearest. With nothing ahead the loop below
    // does not run, so ahead[0] is not read and the result is empty.
    std::ranges::sort(ahead, std::greater(), &Rect::y);
    std::set<int> lanes;
    for (const Rect& place : ahead) {
        // Blockers of one row are not level with each other, so all within a fifth of the stage
        // height of the nearest count as its row.
        if (ahead[0].y - place.y < 0.2 * app.loop.stage().stageHeight())
            lanes.insert(static_cast<int>(NUM_LANES * place.centre().x / app.loop.stage().stageWidth()));
    }
    return lanes;
}

/// Into a free lane of the next row, or into a blocked one, until there is a result.
void Drive(RealApp& app, bool carefully) {
    const double began = app.loop.milliseconds();
    // The swipe area loses its button cursor when there is a result. The 45 s end the loop if none
    // comes.
    while (app.shown("swipe_area")->buttonCursor && app.loop.milliseconds() - began < 45000) {
        const std::set<int> blocked = BlockedAhead(app);
        int goal = Lane(app);
        // Starts from the car's own lane and goes round to the right, past blocked lanes when
        // careful and past free ones when not. If no lane suits, it ends after a full turn back at
        // the own lane.
        for (int tries = 0; tries < NUM_LANES && blocked.contains(goal) == carefully; ++tries)
            goal = (goal + 1) % NUM_LANES;
        // The cursor is asked again before each tap, because after a bump the lane no longer
        // changes and the loop would not end.
        while (goal != Lane(app) && app.shown("swipe_area")->buttonCursor)
            app.player.tap(goal > Lane(app) ? "go_rt" : "go_lt");
        app.player.seconds(0.1);
    }
}

TEST(CarObstacles, EveryRoadHasTheSameTenRowsAndMostlyAsksForAnotherLane) {
    const struct {
        int screen;
        double height, maxJitter;
    } ROWS[] = {{0, .8, 0},    {1, .4, .15},  {1, 1, .15}, {2, .6, .15},  {3, .25, 0},
                {3, .85, .15}, {4, .45, .15}, {5, .25, 0}, {5, .85, .15}, {6, .45, .15}};
    const RealApp forItsDice("");
    RoadPlanner planner;
    double free = 0, freeAgain = 0;
    for (int road = 0; road < 300; ++road) {
        const std::vector<Row> rows = planner.NewRoad();
        ASSERT_EQ(rows.size(), std::size(ROWS));
        std::set<int> freeBefore;
        for (std::size_t i = 0; i < rows.size(); ++i) {
            ASSERT_EQ(rows[i].screen, ROWS[i].screen);
            ASSERT_NEAR(rows[i].height, ROWS[i].height, 1e-9);
            // A row of nothing but parked cars would fail, and so would an empty one, for which
            // all_of is true.
            ASSERT_FALSE(std::ranges::all_of(rows[i].blockers, &Blocker::isParkedCar));
            std::set<int> lanes{0, 1, 2, 3};
            for (const Blocker& blocker : rows[i].blockers) {
                // Gives 1 only if the lane exists and no other blocker of the row has taken it
                // yet.
                ASSERT_EQ(lanes.erase(blocker.lane), 1u);
                ASSERT_LE(blocker.jitter, ROWS[i].maxJitter);
            }
            ASSERT_TRUE(lanes.size() == 1 || lanes.size() == 2);
            // Of the lanes free in one row, counts how many are free in the next as well. The
            // first row of a road has none before it and adds nothing.
            for (const int lane : freeBefore) ++free, freeAgain += lanes.contains(lane);
            freeBefore = lanes;
        }
    }
    EXPECT_NEAR(freeAgain / free, 0.16, 0.03);
}

TEST(CarObstacles, WinsMakeEasyRowsRareAndLossesBringThemBack) {
    RoadPlanner planner;
    // A win takes off 0.2 but stops at 0.1. A loss adds 0.15 and stops at 0.9, so the last step
    // from 0.85 is cut short.
    for (const double chance : {.7, .5, .3, .1, .1}) {
        planner.Adapt(true);
        EXPECT_NEAR(planner.TWO_OBS_PRECENT, chance, 1e-9);
    }
    for (const double chance : {.25, .4, .55, .7, .85, .9}) {
        planner.Adapt(false);
        EXPECT_NEAR(planner.TWO_OBS_PRECENT, chance, 1e-9);
    }
}

TEST(CarObstacles, ACarefulChildReachesTheFinishAndComesBackToTheCards) {
    RealApp app("car_obstacles",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    Drive(app, true);
    EXPECT_TRUE(app.shown("finish_line")->boundsIn(app.loop.stage()).overlaps(app.shown("car")->bounds()));
    EXPECT_NEAR(app.game<CarObstaclesActivity>().planner().TWO_OBS_PRECENT, 0.7, 1e-9);
    EXPECT_FALSE(app.comesBackToGames(3.7));
    EXPECT_TRUE(app.comesBackToGames(2));
    EXPECT_EQ(app.events("cars_obstacle_activity"), 1);
}

TEST(CarObstacles, ABumpStopsRoadAndCarAndEndsThreeSecondsLater) {
    EvenRun app("car_obstacles");
    Drive(app, false);
    const double bumped = app.now(), road = app.shown("street")->y();
    const int lane = Lane(app);
    EXPECT_LT(bumped, 6);
    EXPECT_EQ(app.sounding("bump_"), 1);
    // Taps towards a lane that exists, so the edge of the road cannot be why the car stays.
    app.play({lane == 0 ? "tap go_rt" : "tap go_lt", "seconds 4"});
    EXPECT_EQ(Lane(app), lane);
    EXPECT_EQ(app.shown("street")->y(), road);
    ASSERT_EQ(app.over.size(), 1u);
    // Drive looks only every 0.1 s, so the bump may lie a little before the time noted.
    EXPECT_NEAR(app.over[0] - bumped, 3, 0.15);
}

TEST(CarObstacles, ASwipeMovesOneLaneUnlessItIsShortOrTakenAway) {
    EvenRun app("car_obstacles");
    app.game<CarObstaclesActivity>().pauseJuggler(AnimationInterface::Pause::coinOffer);
    app.playUntil(0.6);
    const struct {
        Point way;
        int lane;
    } SWIPES[] = {{{39, -400}, 2}, {{-300, 0}, 1}, {{-40, 0}, 0}, {{-60, 0}, 0}, {{300, 0}, 1}};
    for (const auto& [way, lane] : SWIPES) {
        const Point from = app.shown("car")->bounds().centre();
        app.player.drag(from, {from.x + way.x, from.y + way.y}, 0.1);
        EXPECT_EQ(Lane(app), lane) << way.x;
    }
    app.player.press({292, 970});
    app.player.move({600, 970});
    // The app is left in mid-swipe, so the lift afterwards must not count, while the same way in
    // one go does.
    app.play({"leave", "return", "rounds 2", "lift"});
    EXPECT_EQ(Lane(app), 1);
    app.player.drag({292, 970}, {600, 970}, 0.1);
    EXPECT_EQ(Lane(app), 2);
}

TEST(CarObstacles, AButtonAnswersUpToItsTopWhileTheCarStandsAboveIt) {
    EvenRun app("car_obstacles");
    app.play({"seconds 0.6", "tap go_lt", "tap go_lt"});
    const Rect button = app.shown("go_lt")->bounds();
    const Point top{button.centre().x, button.y + 10};
    // The point has to lie in both areas, or the tap would not show which of them answers.
    ASSERT_TRUE(app.shown("swipe_area")->bounds().contains(top));
    app.play({"seconds 1"});
    // The clicks of the first two taps must have faded, so that the one counted below is from this
    // tap.
    ASSERT_EQ(app.sounding("click"), 0);
    app.player.tap(top);
    EXPECT_EQ(app.sounding("click"), 1);
}

TEST(CarObstacles, TheRoadWaitsThreeSecondsAndStandsBehindTheExitQuestion) {
    RealApp app("car_obstacles");
    EXPECT_FALSE(app.waitFor([&app] { return app.shown("street")->y() > 0; }, 2));
    // Two seconds have gone by already, so this one ends at 3.1 s.
    EXPECT_TRUE(app.waitFor([&app] { return app.shown("street")->y() > 0; }, 1.1));
    app.play({"tap back_button", "wait cancel"});
    const double road = app.shown("street")->y();
    app.play({"seconds 3"});
    EXPECT_EQ(app.shown("street")->y(), road);
    app.play({"tap cancel", "seconds 1"});
    EXPECT_GT(app.shown("street")->y(), road);
}

}  // namespace
}  // namespace game::car_obstacles
