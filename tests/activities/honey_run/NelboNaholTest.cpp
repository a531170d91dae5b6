#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"

namespace game::honey_run {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr double LUCKY = 5.5 / 31;  // dice that let every drop go as soon as it may; five are to be caught

bool IsOver(RealApp& app) { return app.events("nelbo_nahol_") > app.events("activity_completion"); }

/// The lowest drop of that name that is still well above the bear, or none.
DisplayPtr NextDrop(RealApp& app, const char* name) {
    const DisplayPtr bear = app.shown("nahool_left_");
    DisplayPtr next;
    for (const DisplayPtr& one : bear->parent()->children())
        if (one->name == name && one->y() < bear->y() - 100 && (!next || one->y() > next->y())) next = one;
    return next;
}

/// Drags the bear until the next drop of that name is above that share of his width, and lets it come down.
void StandUnder(RealApp& app, const char* name, double share) {
    ASSERT_TRUE(app.waitFor([&] { return IsOver(app) || NextDrop(app, name); }));
    if (IsOver(app)) return;
    const DisplayPtr drop = NextDrop(app, name);
    const Rect bear = app.shown("nahool_left_")->bounds();
    const Point grip{std::clamp(bear.x + share * bear.width, 1.0, app.loop.stage().stageWidth() - 1.0),
                     bear.centre().y};
    app.player.drag(grip, {drop->bounds().centre().x, grip.y - 200}, 0.1);
    ASSERT_TRUE(app.waitFor([&] { return IsOver(app) || !drop->parent(); }));
}

/// How many yellow drops reach the ground beside a bear who stands at the edge, until the run ends.
int MissAll(RealApp& app) {
    const int before = app.events("nelbo_nahol_success");
    app.play({"seconds 0.6", "drag nahool_left_ 0,1100 0.1"});
    std::set<DisplayPtr> drops;
    const auto note = [&] {
        if (const DisplayPtr drop = app.shown("falling_honey")) drops.insert(drop);
        return app.events("nelbo_nahol_success") > before;
    };
    EXPECT_TRUE(app.waitFor(note, 240));
    return static_cast<int>(std::ranges::count_if(drops, [](const auto& drop) { return !drop->parent(); }));
}

TEST(HoneyRun, AChildFillsThePotAndOnItsSecondVisitCatchesARedDrop) {
    RealApp app("nelbo_nahol",
                {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    EXPECT_FALSE(app.shown("bee2_left_"));
    EXPECT_TRUE(app.shown("hand"));  // until the child has held the bear
    StandUnder(app, "falling_honey", 0.25);
    EXPECT_FALSE(app.shown("hand"));
    for (int i = 0; i < 20 && !IsOver(app); ++i) StandUnder(app, "falling_honey", 0.25);
    EXPECT_FALSE(app.shown("drops_left"));
    EXPECT_EQ(app.events("nelbo_nahol_success"), 1);
    EXPECT_TRUE(app.comesBackToGames(6));

    app.open("nelbo_nahol");
    StandUnder(app, "falling_honey_2", 0.25);
    EXPECT_TRUE(app.comesBackToGames(8));
    EXPECT_EQ(app.events("nelbo_nahol_failure"), 1);
    EXPECT_EQ(app.events("activity_completion"), 2);
}

TEST(HoneyRun, OnlyThePotCatches) {
    EvenRun app("nelbo_nahol");
    app.replay();  // the third run: no red bee
    app.loop.dice = [] { return LUCKY; };
    StandUnder(app, "falling_honey", 0.75);
    EXPECT_FALSE(app.shown("honey_small"));
    StandUnder(app, "falling_honey", 0.25);
    EXPECT_TRUE(app.shown("s1"));
    EXPECT_EQ(app.sounding("drop.mp3"), 1);
    EXPECT_EQ(app.shown("nahool_left_")->bounds().bottom(), 1280);
}

TEST(HoneyRun, MissingEightIsASuccessAndElevenBesideTheRedBee) {
    RealApp app("nelbo_nahol");
    EXPECT_EQ(MissAll(app), 8);
    app.play({"leave", "return"});  // during the cheer
    EXPECT_TRUE(app.comesBackToGames(0.5));
    app.open("nelbo_nahol");
    EXPECT_EQ(MissAll(app), 11);
}

TEST(HoneyRun, TheBeeTurnsOutOfSightAndItsBuzzComesBackWithTheApp) {
    EvenRun app("nelbo_nahol");
    app.playUntil(6.25);
    EXPECT_NEAR(app.shown("bee_left_")->x(), -192, 3);
    app.playUntil(21.2);
    EXPECT_NEAR(app.shown("bee_left_")->bounds().x, 768, 8);
    app.play({"leave", "return", "rounds 2"});
    EXPECT_EQ(app.sounding("bees.mp3"), 1);
}

TEST(HoneyRun, WithoutAFailSoundALostRunEndsAfterASecond) {
    RealApp app("nelbo_nahol",
                {.changeEntry = [](const Xml& entry) { entry.set("fail_sounds_group_id", "unknown"); }});
    app.leave();
    app.open("nelbo_nahol");
    StandUnder(app, "falling_honey_2", 0.25);
    ASSERT_EQ(app.events("nelbo_nahol_failure"), 1);
    EXPECT_FALSE(app.comesBackToGames(0.9));
    EXPECT_TRUE(app.comesBackToGames(0.5));
}

}  // namespace
}  // namespace game::honey_run
