/*
 * Checks the release, the opening and the ending of the falling parcels. They are named "0", "1"
 * and so on in the order of release, and the game is over when the last one has flown out or
 * finished its opening clip, which lets the tests read durations from the moment it ended. Two
 * tests run at an even pace with exact times; the third plays like a child on a phone-sized stage.
 */
#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"

namespace game {
namespace {

using support::EvenRun;
using support::RealApp;

constexpr const char* CARD = "falling_balloons";

// In an even run one comes every second (on a wide stage every 1.8 s) from 0.3 s on, and flies for 6.3 s.
TEST(FallingBalloons, ComeAsOftenAsWishedAndEachKindAtLeastOnce) {
    const struct {
        const char *wished, *direction;
        double stageWidth;
        double lastRelease;
    } CASES[] = {{"10", "down", 768, 9.3}, {"3", "up", 768, 4.3}, {"0", "down", 1600, 0.3 + 6 * 1.8}};
    for (const auto& given : CASES) {
        EvenRun app(CARD, {.device = {.manufacturer = "linux", .stageWidth = given.stageWidth},
                           .changeEntry = [&given](const Xml& entry) {
                               entry.set("num_balloons", given.wished);
                               entry.set("direction", given.direction);
                           }});
        app.playUntil(0.5);
        // Shortly after its release the first one is still above the top edge when it falls, and
        // not when it rises.
        EXPECT_EQ(app.shown("0")->y() < 0, std::string(given.direction) == "down");
        // 0.7 s more than the last flight needs, so the game must have ended exactly once by then.
        app.playUntil(given.lastRelease + 7);
        ASSERT_EQ(app.over.size(), 1u) << given.wished;
        EXPECT_NEAR(app.over[0], given.lastRelease + 6.3, 0.05) << given.wished;
    }
}

TEST(FallingBalloons, ATappedOneOpensInItsPlaceAndIsDoneAtTheEndOfItsClip) {
    for (const auto& [fps, seconds] : {std::pair{"0", 1.0}, {"4", 2.0}}) {
        EvenRun app(CARD, {.device = {.manufacturer = "linux"},
                           .changeEntry = [fps = fps](const Xml& entry) { entry.set("fps", fps); }});
        // The tenth was released at 9.3 and has flown for 4.5 s. Left alone it would end the game
        // 1.8 s from now, which differs from both expected clip lengths.
        app.playUntil(13.8);
        const DisplayPtr last = app.shown("9");
        app.player.tap(Point{last->bounds().centre().x, last->y() + 60});
        const double tapped = app.now();
        ASSERT_TRUE(app.shown("open_pig_"));
        EXPECT_NEAR(app.shown("open_pig_")->y(), last->y(), 1e-6);
        EXPECT_NEAR(app.shown("open_pig_")->height(), last->height(), 1e-6);
        app.play({"seconds 4"});
        ASSERT_EQ(app.over.size(), 1u);
        EXPECT_NEAR(app.over[0] - tapped, seconds, 0.06);
    }
}

TEST(FallingBalloons, AChildOpensAllTenAndComesBackToTheCards) {
    RealApp app(CARD, {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    for (int slot = 0; slot < 10; ++slot) {
        const std::string name = std::to_string(slot);
        app.waitFor([&] { return app.shown(name) && app.shown(name)->y() > 200; }, 4);
        // Looked up anew on every pass and tapped until it is gone, since it moves on between
        // taps.
        while (const DisplayPtr parcel = app.shown(name)) {
            // Cut to the screen, so that the tap lands on a visible part even when the parcel is
            // half outside.
            const Rect seen = parcel->bounds().common({0, 0, 1080, 2340});
            ASSERT_FALSE(seen.empty()) << name << " was missed";
            app.player.tap(seen.centre());
        }
    }
    EXPECT_TRUE(app.comesBackToGames(2));
}

}  // namespace
}  // namespace game
