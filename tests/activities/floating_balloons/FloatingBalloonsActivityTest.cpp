#include "activities/floating_balloons/FloatingBalloonsActivity.h"

#include <gtest/gtest.h>

#include "engine/display/Touches.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/activities/common/OwnHost.h"

namespace game::floating_balloons {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr const char* CARD = "floating_balloons";

std::vector<DisplayPtr> Balloons(const RealApp& app) {
    const DisplayPtr any = app.shown("balloon");
    return any ? any->parent()->children() : std::vector<DisplayPtr>();
}

TEST(FloatingBalloons, OneFewerThanTheCountWaitInSlantingRowsAndFallAtOnePace) {
    EvenRun app(CARD, {.device = {.manufacturer = "linux"},
                       .changeEntry = [](const Xml& entry) { entry.set("balloon_count", "10"); }});
    const auto balloons = Balloons(app);
    ASSERT_EQ(balloons.size(), 9u);
    const double slot = 0.9 * 170, top = -(10 * slot / 768 + 1) * 170;
    EXPECT_NEAR(balloons[0]->y(), top, 0.1);
    EXPECT_NEAR(balloons[7]->x(), 7 * slot - 768 + 1.5, 0.1);
    EXPECT_NEAR(balloons[7]->y(), top + 7 * slot / 768 * 170, 0.1);

    app.play({"seconds 3", "leave", "return"});
    const Point popped = balloons[7]->bounds().centre();
    app.player.tap(popped);  // it must not count again at the end of its fall
    app.play({"seconds 7"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 0.25 + (1280 + 170 - top) / 1280 * 5, 0.08);
}

TEST(FloatingBalloons, ASlidingFingerPopsThemButNoMouseAndNoFingerOnTheExitQuestion) {
    EvenRun app(CARD);
    app.play({"press 384 700 1"});  // a palm that lies there takes no finger's turn
    app.playUntil(5);
    EXPECT_EQ(Balloons(app).size(), 24u);
    app.loop.stage().touches().hover(Balloons(app)[12]->bounds().centre());
    app.play({"rounds 2"});
    EXPECT_EQ(app.sounding("plop"), 0);

    app.play({"drag 20,640 750,640 0.3", "seconds 0.4"});
    const std::size_t left = Balloons(app).size();
    EXPECT_LE(left, 24u - 5);

    app.play({"tap back_button", "wait cancel", "seconds 1", "drag 300,500 500,800 0.3"});
    EXPECT_EQ(app.sounding("plop"), 0);
}

TEST(FloatingBalloons, AChildWipesThemAllAwayAndComesBackToTheCards) {
    RealApp app(CARD, {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    for (int wipe = 0; wipe < 8; ++wipe) app.play({"drag 1070,400 5,400 0.4", "drag 5,400 1070,400 0.4"});
    EXPECT_TRUE(app.comesBackToGames(1.5));  // left alone they take more than 9 s
}

TEST(FloatingBalloons, WithNothingToShowItIsOverInTheNextRound) {
    const std::function<void(const Xml&)> CHANGES[] = {
        [](const Xml& entry) { entry.set("balloon_count", "1"); },
        [](const Xml& entry) { entry.child("balloon_sets").remove(); },
        [](const Xml& entry) {
            for (const Xml& set : entry.child("balloon_sets").children("set"))
                set.set("texture_prefix", "no_");
        }};
    RealApp app("", {.device = {.manufacturer = "linux"}});
    for (const auto& change : CHANGES) {
        const Xml entry = support::EntryOf(CARD);
        change(entry);
        FloatingBalloonsActivity activity(entry);
        EXPECT_EQ(support::RoundsToItsEnd(app, activity), 1);
    }
    EXPECT_EQ(app.takeErrors(), std::vector<std::string>{"The sheet floating/things has no pictures no_*"});
}

}  // namespace
}  // namespace game::floating_balloons
