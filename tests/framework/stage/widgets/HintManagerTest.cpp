#include "framework/stage/widgets/HintManager.h"

#include "tests/support/Colours.h"
#include "tests/support/ShelfApp.h"

namespace game {
namespace {

using support::isNear;

struct HintManagerTest : testing::Test, support::ShelfApp {
    DisplayPtr hand() { return stage().childNamed("hint_hand"); }
};

TEST_F(HintManagerTest, PlaysItsPassesAndTheFirstStepOnceMoreThenGoes) {
    HintManager hint(texture("hand"));
    int begun = 0;
    hint.Start();
    hint.Run([&] { ++begun; });
    hint.Show({200, 300});
    hint.Click(1);
    run(0.55);
    ASSERT_TRUE(hand());
    EXPECT_TRUE(isNear(seen(hand()).centre(), {200, 300}));
    EXPECT_NEAR(hand()->scale(), 0.8, 0.03);
    EXPECT_EQ(begun, 1);
    run(0.7);
    EXPECT_EQ(begun, 2);
    EXPECT_FALSE(hand());
}

TEST_F(HintManagerTest, ShowsAMoveAgainAndAgainAlsoAfterAChangeOfScenes) {
    HintManager hint(texture("hand"), 1, NONE);
    for (int visit = 0; visit < 2; ++visit) {
        HintManager::ShowMoveHint(hint, Point{100, 100}, {500, 100}, 1, 2);
        for (int pass = 0; pass < 2; ++pass) {
            ASSERT_TRUE(waitFor([&] { return hand() != nullptr; }));
            EXPECT_TRUE(isNear({hand()->x(), seen(hand()).y}, {100, 100}));
            run(1);
            EXPECT_NEAR(hand()->x(), 300, 25);
            run(1.5);
            EXPECT_FALSE(hand());
        }
        loop.clock().purge();
    }
}

TEST_F(HintManagerTest, ANewScriptEndsTheMoveOfTheLastOne) {
    HintManager hint(texture("hand"), 1, NONE);
    for (const double y : {100.0, 700.0}) {
        HintManager::ShowMoveHint(hint, Point{100, y}, {500, y}, 1, 2);
        run(1);
        EXPECT_NEAR(seen(hand()).y, y, 1);
    }
}

TEST_F(HintManagerTest, HoldsPausesAndStops) {
    HintManager hint(texture("hand"), 0.5, NONE);
    HintManager::ShowContinousClickHint(hint, {100, 100});
    run(2);
    EXPECT_NEAR(hand()->scale(), 0.35, 1e-6);
    hint.Pause();
    run(5);
    EXPECT_FALSE(hand());
    hint.Resume();
    ASSERT_TRUE(hand());
    loop.round();
    EXPECT_EQ(hand()->scale(), 0.5);

    HintManager::ShowTweenHint(hint, {100, 100}, 1);
    run(0.4);
    EXPECT_GT(hand()->rotation(), 0.5);
    HintManager::ShowClickHint(hint, {100, 100});
    run(0.1);
    EXPECT_EQ(hand()->rotation(), 0);

    hint.Dispose();
    HintManager::ShowClickHint(hint, {100, 100});
    run(1);
    EXPECT_FALSE(hand());
}

TEST_F(HintManagerTest, PassesOverABareStepAndOneThatIsSkipped) {
    HintManager hint(texture("hand"));
    std::string told;
    hint.Start();
    hint.Run([&] { told += "a"; });
    hint.AddStep("anything");
    hint.Run([&] { told += "b", hint.Skip(); });
    hint.Run([&] { told += "c"; });
    hint.Run([&] { told += "d"; });
    run(0.5);
    EXPECT_EQ(told, "abda");
}

TEST_F(HintManagerTest, DimsAllButACircle) {
    stage().addChild(std::make_shared<Quad>(768, 1280, 0xffffff));
    HintManager::HintArea({300, 400}, 100);
    const BitmapPtr picture = loop.picture();
    EXPECT_TRUE(looksLike(picture, {390, 400}, 0xffffff));
    EXPECT_TRUE(looksLike(picture, {390, 490}, 0x808080));
    EXPECT_TRUE(looksLike(picture, {700, 1200}, 0x808080));
}

}  // namespace
}  // namespace game
