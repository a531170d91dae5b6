/*
 * Plays the balloon-popping activity in simulated app runs and checks its pictures, its end and
 * the way back to the cards. Each balloon is shown under its slot number as its name, so the tests
 * look it up by that number and tap it. Two tests compare times on an even run, while the other
 * plays on a phone-sized stage and takes whichever balloon is within reach.
 */
#include <gtest/gtest.h>

#include "tests/activities/common/EvenRun.h"

namespace game {
namespace {

using support::EvenRun;

constexpr const char* CARD = "balloons_boom";

TexturePtr PictureOf(const DisplayPtr& balloon) { return dynamic_cast<Image&>(*balloon).texture(); }

// In an even run one comes every second from 0.3 s on, and rises for 6.3 s.
TEST(BalloonPopping, ThreePicturesServeEightBalloonsAndItIsOverASecondAfterTheLastTap) {
    EvenRun app(CARD, {.device = {.manufacturer = "linux"},
                       .changeEntry = [](const Xml& entry) { entry.set("num_balloons", "3"); }});
    std::vector<TexturePtr> pictures;
    for (int slot = 0; slot < 8; ++slot) {
        // Balloon n starts at n + 0.3 s, so at n + 3 s it has risen for 2.7 of its 6.3 s.
        app.playUntil(3 + slot);
        const DisplayPtr balloon = app.shown(std::to_string(slot));
        ASSERT_TRUE(balloon) << slot;
        pictures.push_back(PictureOf(balloon));
        app.player.tap(Point{balloon->bounds().centre().x, balloon->y() + 30});
        EXPECT_FALSE(app.shown(balloon->name));
        EXPECT_GE(app.sounding("pop"), 1);
        if (slot > 0) continue;
        EXPECT_NEAR(app.shown("burst")->y(), balloon->y(), 1e-6);
        EXPECT_NEAR(app.shown("burst")->width(), balloon->width(), 1e-6);
    }
    const double tapped = app.now();
    app.play({"seconds 8"});
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0] - tapped, 1, 0.06);
    EXPECT_NE(pictures[0], pictures[1]);
    // Slots 1 and 7 are six apart, two full turns of three pictures.
    EXPECT_EQ(pictures[1], pictures[7]);
}

TEST(BalloonPopping, AChildPopsAllTwelveAndComesBackToTheCards) {
    support::RealApp app(CARD,
                         {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    const auto inReach = [&app]() -> DisplayPtr {
        for (int slot = 0; slot < 12; ++slot) {
            const DisplayPtr balloon = app.shown(std::to_string(slot));
            if (balloon && balloon->y() < 1600) return balloon;
        }
        return nullptr;
    };
    for (int popped = 0; popped < 12; ++popped) {
        ASSERT_TRUE(app.waitFor([&] { return inReach() != nullptr; }, 8)) << popped;
        app.player.tap(inReach()->name);
    }
    EXPECT_TRUE(app.comesBackToGames(2));
}

TEST(BalloonPopping, LeftAloneItIsOverWhenTheTwelfthHasLeftAlsoInASecondRun) {
    EvenRun app(CARD);
    app.play({"seconds 4"});
    app.replay();
    app.play({"seconds 19"});
    ASSERT_EQ(app.over.size(), 1u);
    // Counted from the replay: the twelfth starts at 11.3 s and has left at 17.6 s, within the 19
    // s played.
    EXPECT_NEAR(app.over[0], 0.3 + 11 + 6.3, 0.05);
}

}  // namespace
}  // namespace game
