#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"

namespace game::airplane {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr char PLANE[] = "airplane_m_", CLOUD[] = "airplane_explotion_";

std::vector<DisplayPtr> All(RealApp& app, std::string_view beginning) {
    std::vector<DisplayPtr> found;
    for (const DisplayPtr& child : app.shown("sea")->parent()->children())
        if (child->name.starts_with(beginning)) found.push_back(child);
    return found;
}

// In an even run 23 rocks of the fourth kind take the same way, which ends on the plane's place.
void ExpectFirstItemAt(EvenRun& app, double second) {
    app.replay();
    app.playUntil(second - 0.017);
    EXPECT_TRUE(All(app, "drop_item").empty());
    app.playUntil(second + 0.025);
    EXPECT_EQ(All(app, "drop_item").size(), 1u);
}

TEST(Airplane, FliesInDeafToTouchesAndThenFiresWhileItIsHeld) {
    EvenRun app("airplane_war");
    app.playUntil(1.5);
    app.play({"tap airplane_m_"});
    EXPECT_TRUE(All(app, "shot").empty());
    EXPECT_EQ(app.sounding("engine"), 1);
    app.playUntil(2.1);
    EXPECT_EQ(app.sounding("engine"), 0);
    EXPECT_NEAR(app.shown(PLANE)->bounds().bottom(), 1254.4, 0.01);

    app.play({"press 384 1150", "move 100 900", "seconds 1", "lift"});
    const std::vector<DisplayPtr> shots = All(app, "shot");
    ASSERT_EQ(shots.size(), 4u);
    app.play({"seconds 0.5"});
    EXPECT_EQ(All(app, "shot").back(), shots.back());
    EXPECT_NEAR(app.shown(PLANE)->bounds().centre().x, 100, 1);  // the finger trembles
    EXPECT_NEAR(app.shown(PLANE)->bounds().bottom(), 1254.4, 0.01);

    app.play({"press 180 1150", "move 2 1150", "lift"});
    EXPECT_NEAR(app.shown(PLANE)->bounds().centre().x, 0, 0.01);
}

TEST(Airplane, AChildShootsThemAllAndComesBackToTheCards) {
    RealApp app("airplane_war",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    app.loop.dice = [] { return 0.2; };  // aliens, in one stream
    ASSERT_TRUE(app.waitFor([&app] { return !All(app, "drop_item").empty(); }));
    app.play({"press 540 2150", "move 300 2150", "wait boom2_"});
    ASSERT_TRUE(app.waitFor([&app] { return All(app, "shot").empty(); }));
    EXPECT_TRUE(app.shown(PLANE));
    app.play({"lift"});
    EXPECT_TRUE(app.comesBackToGames(4));
}

TEST(Airplane, WhatFallsPastCountsAndTheNextRunIsQuicker) {
    EvenRun app("airplane_war");
    ExpectFirstItemAt(app, 2.41);
    app.play({"press 384 1150", "move 40 1150", "lift"});
    app.playUntil(16.2);
    EXPECT_EQ(app.sounding("win"), 0);
    EXPECT_NEAR(app.shown("sea")->y(), -1280 * 2.2 / 7, 4);
    app.playUntil(19.2);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 2 + 23 * 0.41016 + 4.05 + 3.5, 0.08);
    ExpectFirstItemAt(app, 2.381);
}

TEST(Airplane, AHandSwingsOverThePlaneUntilTheChildHasHeldItOnce) {
    EvenRun app("airplane_war");
    app.playUntil(1.9);
    EXPECT_FALSE(app.shown("hand"));
    app.playUntil(2.1);
    const DisplayPtr hand = app.shown("hand");
    ASSERT_TRUE(hand);
    EXPECT_LT(hand->x(), 250);
    app.playUntil(2.8);
    EXPECT_GT(hand->x(), 500);
    app.play({"tap airplane_m_"});
    EXPECT_FALSE(app.shown("hand"));
    app.replay();
    app.playUntil(2.5);
    EXPECT_FALSE(app.shown("hand"));
}

TEST(Airplane, ItsElementMayBringOtherFireworks) {
    EvenRun app("airplane_war", {.device = {.manufacturer = "linux"}, .changeEntry = [](const Xml& entry) {
                                     const Xml own = entry.add("firework_animation");
                                     own.set("spriteshet_path", "aliens/fireworks");
                                     own.add("fireworks_sound").set("file", "audio/fail_1.mp3");
                                     own.child("fireworks_sound").set("volume", "1");
                                     const Xml prefixes = own.add("firwork_prefixes");
                                     prefixes.set("prefix_1", "firework_blue_");
                                     prefixes.set("prefix_2", "firework_purple_");
                                     prefixes.set("prefix_3", "firework_yllow_");
                                 }});
    app.playUntil(2.1);
    app.play({"press 384 1150", "move 40 1150", "lift"});
    app.playUntil(15.6);
    EXPECT_EQ(app.sounding("fail_1"), 1);
}

TEST(Airplane, AHitEndsTheFiringAndTheNextRunIsSlower) {
    EvenRun app("airplane_war");
    ASSERT_TRUE(app.waitFor([&app] { return app.shown(CLOUD) != nullptr; }));
    const double hit = app.now();
    EXPECT_FALSE(app.shown(PLANE));
    EXPECT_GT(All(app, "stone3_").size(), 5u);
    app.play({"tap 384 1150", "seconds 1.4"});
    EXPECT_TRUE(All(app, "drop_item").empty() && All(app, "shot").empty() && !app.shown(CLOUD));
    EXPECT_EQ(app.sounding("fail"), 1);
    app.play({"seconds 3.5"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - hit, 4.0 / 3 + 3, 0.12);
    ExpectFirstItemAt(app, 2.44);
}

TEST(Airplane, IslandsAndSwimmersKeepClearOfEachOther) {
    RealApp app("airplane_war");
    for (const DisplayPtr& panel : dynamic_cast<Container&>(*app.shown("sea")).children()) {
        const auto& things = dynamic_cast<Container&>(*panel).children();
        ASSERT_GT(things.size(), 4u);
        for (int one = 2; one <= 4; ++one)  // the water is first, and clouds may lie over anything
            for (int other = 1; other < one; ++other)
                EXPECT_FALSE(things[one]->bounds().overlaps(things[other]->bounds())) << one << "," << other;
    }
}

TEST(Airplane, OneStarTakesAllThatItTouches) {
    EvenRun app("airplane_war");
    app.playUntil(2.1);
    app.play({"tap airplane_m_"});
    app.playUntil(3);
    const std::vector<DisplayPtr> rocks = All(app, "drop_item");
    ASSERT_EQ(rocks.size(), 2u);
    const Point star = app.shown("shot")->bounds().centre();
    for (const DisplayPtr& rock : rocks) {
        const Point now = rock->bounds().centre();
        rock->setPivot((now.x - star.x) / rock->scale(), (now.y - star.y) / rock->scale());
    }
    app.play({"rounds 1"});
    EXPECT_EQ(All(app, "stone3_").size(), 2u);
    EXPECT_TRUE(All(app, "shot").empty());
}

}  // namespace
}  // namespace game::airplane
