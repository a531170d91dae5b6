#include <gtest/gtest.h>

#include <set>

#include "activities/aliens/Landing.h"
#include "tests/activities/common/EvenRun.h"

namespace game::aliens {
namespace {

using support::EvenRun;
using support::RealApp;

// In an even run eight come, 1.2 s apart from 0.3 s on, and each falls for 4.05 s.
constexpr int EVEN_COUNT = 8;
double ReleaseOf(int slot) { return 0.3 + 1.2 * slot; }

std::vector<DisplayPtr> Aliens(RealApp& app) {
    std::vector<DisplayPtr> aliens;
    for (const DisplayPtr& child : app.shown("world")->parent()->children()) {
        if (child->name == "alien") aliens.push_back(child);
    }
    return aliens;
}

std::string MiddleOf(const DisplayPtr& alien) {
    const Point middle = alien->bounds().centre();
    return std::to_string(middle.x) + " " + std::to_string(middle.y);
}

void PopTheFirst(EvenRun& app, int count) {
    for (int slot = 0; slot < count; ++slot) {
        app.playUntil(ReleaseOf(slot) + 1);
        app.play({"tap alien"});
    }
}

Clip& Earth(RealApp& app) { return dynamic_cast<Clip&>(*app.shown("world")); }

TEST(Aliens, RestWithTheirFeetOnPointsWhoseXAndYAreShuffledApart) {
    const Loop loop({});
    const Rect earth = EarthBounds(1536, 2048, 2);
    EXPECT_EQ(earth, (Rect{3, 1594, 1530, 454}));

    std::set<double> besideTheHighest;
    for (int run = 0; run < 20; ++run) {
        std::set<double> xs;
        for (const Point point : LandingPoints(earth, 240)) {
            xs.insert(point.x);
            if (point.y == 1594 + 2 * 52 - 240) besideTheHighest.insert(point.x);
        }
        EXPECT_EQ(xs.size(), 14u);
        EXPECT_EQ(*xs.begin(), 3 + 2 * 130);
    }
    EXPECT_GT(besideTheHighest.size(), 4u);
}

TEST(Aliens, AChildPopsThemAllSeesTheAstronautCheerAndComesBackToTheCards) {
    RealApp app("alliens", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    int popped = 0;
    for (int look = 0; look < 200 && !app.shown("astronaut_win"); ++look) {
        app.play({"seconds 0.2"});
        const std::vector<DisplayPtr> aliens = Aliens(app);
        if (aliens.empty() || aliens[0]->y() < 200) continue;
        app.play({"press " + MiddleOf(aliens[0]), "rounds 1", "lift", "rounds 1"});
        ++popped;
    }
    EXPECT_TRUE(app.shown("astronaut_win"));
    EXPECT_TRUE(popped >= 7 && popped <= 9) << popped;
    EXPECT_TRUE(app.comesBackToGames(7));
    EXPECT_EQ(app.events("activity_"), 0);
}

TEST(Aliens, TheEndTakesLongerForEachThatLandedAndLongestForAWin) {
    EvenRun app("alliens");
    const double lastLanding = ReleaseOf(EVEN_COUNT - 1) + 4.05;
    for (const auto& [landed, seconds] : {std::pair{1, 4.0}, {3, 4.4}, {8, 5.4}}) {
        PopTheFirst(app, EVEN_COUNT - landed);
        app.playUntil(lastLanding + seconds + 0.2);
        ASSERT_EQ(app.over.size(), 1u) << landed;
        EXPECT_NEAR(app.over[0] - lastLanding, seconds, 0.06) << landed;
        EXPECT_NEAR(app.shown("astronaut_lose")->bounds().bottom(), 1280 - 227 + 160, 0.01);
        app.over.clear();
        app.replay();
    }

    PopTheFirst(app, EVEN_COUNT);
    const double lastDone = app.now() + 8.0 / 12;
    app.playUntil(lastDone + 1);
    EXPECT_NEAR(app.shown("astronaut_win")->alpha(), 0.5, 0.04);
    EXPECT_EQ(app.sounding("fireworks"), 1);
    EXPECT_EQ(app.sounding("win.mp3"), 0);
    app.playUntil(lastDone + 1.6);
    EXPECT_EQ(app.sounding("win.mp3"), 1);
    EXPECT_EQ(Earth(app).currentFrame(), 0);
    app.playUntil(lastDone + 6.2);
    EXPECT_TRUE(app.shown("firework_blue_") && app.shown("firework_purple_") && app.shown("firework_yllow_"));
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - lastDone, 6, 0.08);
}

TEST(Aliens, TheEarthFlashesFromTheFirstLandingAndStaysRedWhileTheGuestsPopLastFirst) {
    EvenRun app("alliens");
    for (const auto& [second, frame] : {std::pair{3.8, 0}, {4.3, 0}, {5.1, 1}, {5.6, 0}, {12.6, 0}}) {
        app.playUntil(second);
        EXPECT_EQ(Earth(app).currentFrame(), frame) << second;
    }
    std::vector<DisplayPtr> guests = Aliens(app);
    app.playUntil(13.1);
    guests.resize(EVEN_COUNT - 2);
    EXPECT_EQ(Aliens(app), guests);
    EXPECT_EQ(app.sounding("fail_"), 1);
    for (const double second : {13.1, 13.6, 14.1}) {
        app.playUntil(second);
        EXPECT_EQ(Earth(app).currentFrame(), 1) << second;
    }
}

TEST(Aliens, TheSoundsOfTheEndStopWithTheGame) {
    EvenRun app("alliens");
    PopTheFirst(app, EVEN_COUNT);
    app.play({"seconds 2.3"});
    ASSERT_EQ(app.sounding("win.mp3"), 1);
    app.replay();
    EXPECT_EQ(app.sounding("win.mp3") + app.sounding("fireworks"), 0);
}

TEST(Aliens, OneThatLandsUnderAFingerHasLanded) {
    EvenRun app("alliens");
    app.playUntil(4.3);
    const DisplayPtr first = Aliens(app)[0];
    app.play({"press " + MiddleOf(first), "seconds 0.1", "lift", "rounds 2"});
    EXPECT_TRUE(first->parent());
    EXPECT_FALSE(app.shown("boom_"));
}

TEST(Aliens, GiggleOnTheWayAndASaucerLandsLower) {
    EvenRun app("alliens");
    app.playUntil(0.5);
    app.replay();  // by now nothing is heard of the run that the card began
    app.playUntil(0.5);
    EXPECT_EQ(app.sounding("giggle"), 0);
    app.playUntil(0.6);
    EXPECT_EQ(app.sounding("giggle"), 1);
    app.playUntil(3.25);  // the first one's last cue and the second one's middle one
    EXPECT_GE(app.sounding("giggle"), 2);
    app.playUntil(4.5);
    const double onFeet = Aliens(app)[0]->y();

    app.replay();
    app.loop.dice = [] { return 0.45; };  // number 8
    app.playUntil(4.5);
    EXPECT_EQ(Aliens(app)[0]->y(), onFeet + 60);
}

TEST(Aliens, StandStillBehindTheExitQuestion) {
    RealApp app("alliens");
    app.play({"seconds 2", "tap back_button", "wait cancel"});
    const DisplayPtr alien = Aliens(app).at(0);
    const Rect before = alien->bounds();
    app.play({"seconds 20"});
    EXPECT_EQ(alien->bounds(), before);
    app.play({"tap cancel"});
    EXPECT_TRUE(app.waitFor([&app] { return app.shown("astronaut_lose") != nullptr; }));
    EXPECT_TRUE(app.comesBackToGames(4));
}

}  // namespace
}  // namespace game::aliens
