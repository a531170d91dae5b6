/*
 * Asks the game for gifts and follows where each request leads. GiveGift answers whether a gift
 * was due, and the move to the gifts scene, if one starts, is awaited with arrive. The tests cover
 * the rhythm set by giftsThreshold, the globals that tell the gifts scene why it opens, gifts that
 * cannot open, and a second taker registered in the globals.
 */
#include "framework/screens/scenes/Gifts.h"

#include <gtest/gtest.h>

#include "framework/screens/scenes/GiftGallery.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

TEST(Gifts, AreDueAtTheFirstRequestAndEverySixth) {
    GameApp app;
    app.start();
    app.game->giftsThreshold(5);
    std::string due;
    for (int request = 1; request <= 13; ++request) {
        // Asked before GiveGift, since a gift that is given starts the next count and changes the
        // answer. With a threshold of 5, five requests go empty between two gifts, so 1, 7 and 13
        // are due.
        const bool isExpected = app.game->isGiftExpected();
        const bool isDue = app.game->GiveGift(true, false);
        EXPECT_EQ(isDue, isExpected);
        due += isDue ? '!' : '.';
        if (!isDue) continue;
        ASSERT_TRUE(app.arrive(TestGame::gifts));
        // The game has to be back and at rest before the next request, because a gift cannot open
        // during a move.
        app.game->LoadPreviousScene();
        ASSERT_TRUE(app.arrive(TestGame::start));
    }
    EXPECT_EQ(due, "!.....!.....!");
}

TEST(Gifts, TellTheGiftsSceneWhy) {
    GameApp app;
    app.start();
    EXPECT_TRUE(app.game->GiveGift(false, true, true));
    Dictionary& globals = app.info->Globals();
    // The first four flags are expected as text, RoomsGiftGranted as a real bool.
    EXPECT_EQ(globals["IsAdsDisabledInGiftScene"], Value("false"));
    EXPECT_EQ(globals["GiftGalleryModeEnabled"], Value("false"));
    EXPECT_EQ(globals["StickersGiftModeEnabled"], Value("true"));
    EXPECT_EQ(globals["GiftScenePop2ScensOnBack"], Value("true"));
    EXPECT_EQ(globals["RoomsGiftGranted"], Value(false));
}

TEST(Gifts, AGiftThatCannotOpenNowStaysDue) {
    GameApp app;
    app.start();
    app.game->LoadNextScene();
    // The answer is true although the move to the garden is under way and no gift opens. The same
    // request after the arrival does open the gifts, so the first one did not use the gift up.
    EXPECT_TRUE(app.game->GiveGift(true, true));
    ASSERT_TRUE(app.arrive(TestGame::garden));
    EXPECT_TRUE(app.game->GiveGift(true, true));
    EXPECT_TRUE(app.arrive(TestGame::gifts));
}

TEST(Gifts, OneWhoseScreenCannotLoadStaysDueAndLeadsOn) {
    GameApp app;
    app.loop.crashed.listen(app.scope, [] {});
    app.start();
    support::TestScene &garden = app.game->scene(TestGame::garden), &gifts = app.game->scene(TestGame::gifts);
    gifts.stumbles = true;
    for (const bool backToCurrentScene : {true, false}) {
        app.visit(TestGame::garden);
        const unsigned visits = garden.currentLoad();
        OpenGallery(*app.game, GiftKind::stickers);  // the garden stays
        ASSERT_TRUE(app.arrive(TestGame::garden));
        // An unchanged load count shows that the garden was not loaded again when the gallery
        // failed to open.
        EXPECT_EQ(garden.currentLoad(), visits);
        EXPECT_TRUE(app.game->GiveGift(backToCurrentScene, false));
        ASSERT_TRUE(app.arrive(backToCurrentScene ? TestGame::garden : TestGame::start));
        // The bool counts as 0 or 1: going back to the garden loads it once more, while the other
        // case goes on to start and leaves its count alone.
        EXPECT_EQ(garden.currentLoad(), visits + backToCurrentScene);
    }
    gifts.stumbles = false;
    EXPECT_TRUE(app.game->GiveGift(true, false));
    EXPECT_TRUE(app.arrive(TestGame::gifts));
}

TEST(Gifts, TakeTurnsWithAnotherTaker) {
    struct Rooms : AdditionalGiftHandler {
        bool ready() const override { return true; }
        void handler() override { ++given; }
        int given = 0;
    };
    GameApp app;
    app.start();
    const auto rooms = std::make_shared<Rooms>();
    // The globals and the test share the handler, so given can still be read here after the game
    // has called it.
    app.info->Globals()["AdditionalGiftHandler"] = rooms;
    app.game->giftsThreshold(0);  // every request
    EXPECT_TRUE(app.game->GiveGift(true, true));
    EXPECT_EQ(rooms->given, 1);
    EXPECT_FALSE(app.game->IsMovePending());
    // The turn has passed to the gifts scene: given stays at 1 and this time a move begins.
    EXPECT_TRUE(app.game->GiveGift(true, true));
    EXPECT_EQ(rooms->given, 1);
    EXPECT_TRUE(app.arrive(TestGame::gifts));
}

}  // namespace
}  // namespace game
