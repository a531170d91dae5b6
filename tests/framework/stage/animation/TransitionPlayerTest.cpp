/*
 * Checks how one screen replaces another in the same container. The player gives the new object
 * the old one's place, runs for about half a second, then removes the old one and calls back. It
 * handles one change at a time, and clearing the container away frees it for the next.
 */
#include "framework/stage/animation/TransitionPlayer.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

struct Transitions : testing::Test {
    Transitions() {
        app.loop.stage().addChild(board);
        board->addChild(old);
        old->setPlace(200, 300);
    }

    support::TestApp app;
    ContainerPtr board = std::make_shared<Container>();
    DisplayPtr old = std::make_shared<Quad>(100, 100, 0xff0000),
               fresh = std::make_shared<Quad>(100, 100, 0xff);
    TransitionPlayer player;
    int ends = 0;
};

TEST_F(Transitions, TheNewScreenTakesTheOldOnesPlace) {
    for (int round = 1; round <= 30; ++round) {
        // Put elsewhere, so that the y of 300 found later can come from the old one alone.
        fresh->setPlace(0, 0);
        player.Animate(app.scope, old, fresh, [this] { ++ends; });
        EXPECT_NEAR(old->boundsIn(*board).x, 200, 1e-6);  // it doesn't jump
        // Asked for while the first one runs, so neither it nor its callback may happen.
        player.AnimateFlip(app.scope, old, fresh, [] { ADD_FAILURE() << "dropped"; });
        app.run(0.45);
        EXPECT_EQ(ends, round - 1);
        app.run(0.1);
        EXPECT_EQ(ends, round);
        EXPECT_EQ(board->childCount(), 1);
        EXPECT_EQ(fresh->parent(), board.get());
        EXPECT_EQ(fresh->bounds().y, 300);
        EXPECT_EQ(old->parent(), nullptr);
        std::swap(old, fresh);
    }
}

TEST_F(Transitions, OneThatWasClearedAwayTellsNobodyAndBlocksNothing) {
    player.AnimateFlip(app.scope, old, fresh, [] { ADD_FAILURE() << "cleared away"; });
    app.run(0.2);
    board->removeChildren();
    app.run(0.4);
    EXPECT_EQ(board->childCount(), 0);

    board->addChild(old);
    player.AnimateFade(app.scope, old, fresh, [this] { ++ends; });
    app.run(0.6);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(fresh->x(), 200);
}

}  // namespace
}  // namespace game
