#include "activities/rockets/RocketsActivity.h"

#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"
#include "tests/activities/common/OwnHost.h"

namespace game::rockets {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr const char* CARD = "rockets_activity";

RealApp::Setup WithCount(const char* count) {
    return {.device = {.manufacturer = "linux"},
            .changeEntry = [count](const Xml& entry) { entry.set("rockets_count", count); }};
}

// In an even run all wait for 2.5 s and rise for 3.5 s.
TEST(Rockets, FillAllSlotsButTheLastAndStopThemselvesASecondAfterTheirEnd) {
    EvenRun app(CARD, WithCount("4"));
    for (int slot = 0; slot < 3; ++slot) {
        const DisplayPtr rocket = app.shown("rocket_" + std::to_string(slot));
        EXPECT_EQ(rocket->x(), 192 * slot);
        EXPECT_EQ(rocket->y(), 1280);
    }
    EXPECT_FALSE(app.shown("rocket_3"));

    app.playUntil(6.9);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], 6, 0.05);
    EXPECT_TRUE(app.shown("rocket"));
    app.playUntil(7.1);
    EXPECT_FALSE(app.shown("rocket"));
}

TEST(Rockets, ATapLaunchesOneOnce) {
    EvenRun app(CARD, WithCount("2"));
    app.playUntil(4);
    app.play({"tap rocket_0"});
    const double tapped = app.now();
    app.play({"rounds 4", "tap rocket_0"});
    EXPECT_EQ(app.sounding("whistle"), 1);
    app.playUntil(6.5);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - tapped, 0.5, 0.06);
}

TEST(Rockets, AChildLaunchesAllFiveAndComesBackToTheCards) {
    RealApp app(CARD, {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    std::vector<DisplayPtr> waiting;
    for (int slot = 0; slot < 5; ++slot) waiting.push_back(app.shown("rocket_" + std::to_string(slot)));
    while (!waiting.empty()) {
        const auto highest = [&] {
            return *std::ranges::min_element(waiting, {}, [](const DisplayPtr& one) { return one->y(); });
        };
        ASSERT_TRUE(app.waitFor([&] { return highest()->y() < 1700; }));
        const DisplayPtr rocket = highest();
        app.player.tap(rocket->bounds().centre());
        std::erase(waiting, rocket);
    }
    EXPECT_TRUE(app.comesBackToGames(1.2));
}

TEST(Rockets, WithNothingToShowItIsOverInTheNextRound) {
    const std::function<void(const Xml&)> CHANGES[] = {
        [](const Xml& entry) { entry.set("rockets_count", "1"); },
        [](const Xml& entry) { entry.child("rockets").remove(); }};
    RealApp app("", {.device = {.manufacturer = "linux"}});
    for (const auto& change : CHANGES) {
        const Xml entry = support::EntryOf(CARD);
        change(entry);
        RocketsActivity activity(entry);
        EXPECT_EQ(support::RoundsToItsEnd(app, activity), 1);
    }
}

}  // namespace
}  // namespace game::rockets
