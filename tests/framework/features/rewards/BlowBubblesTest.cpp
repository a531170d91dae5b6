/*
 * Plays the bonus round in which bubbles rise and tapped ones pay coins. Start() takes weights
 * whose index is the number of coins, so {0, 0, 0, 1} makes a bubble worth three. Coins are
 * counted at the tap but stored one at a time, and the end is reported once no bubble is left or
 * due.
 */
#include "framework/features/rewards/BlowBubbles.h"

#include <gtest/gtest.h>

#include "tests/framework/features/coins/CoinsApp.h"

namespace game {
namespace {

struct Bubbles : support::CoinsApp {
    void blow(unsigned count, const std::vector<unsigned>& weights) {
        // The parameter hides the inherited count(), hence this->.
        bubbles.emplace(loop.clock(), game, hub().CoinsAtlas(), count, counter, this->count());
        bubbles->Start(weights);
    }
    void pop() {
        run(1);
        player.tap("coin_bubble");
    }

    Scope game{nullptr};
    std::optional<BlowBubbles> bubbles;
};

TEST(BlowBubbles, CoinsCountAtTheTapAndArePaidOneByOneAlsoAfterTheEnd) {
    Bubbles app;
    app.blow(1, {0, 0, 0, 1});
    app.pop();
    // A second tap on a bursting bubble must add nothing to the three coins.
    app.player.tap(app.player.find("coin_bubble")->boundsIn(app.loop.stage()).centre());  // while it bursts
    EXPECT_EQ(app.bubbles->CollectedCoins(), 3u);
    app.run(0.9);
    EXPECT_EQ(app.calls, 1);
    EXPECT_FALSE(app.shows("coin_bubbles"));
    for (unsigned landed = 0; landed <= 3; ++landed) {
        EXPECT_EQ(app.bubbles->SuccessBlow(), landed);
        EXPECT_EQ(app.stored(), 40 + landed);
        app.run(0.2);
    }
    EXPECT_EQ(app.counter->text(), "00043");
}

TEST(BlowBubbles, TheEndWaitsForBubblesThatAreStillToCome) {
    Bubbles app;
    app.loop.dice = [] { return 0.99; };  // 2 s to the next one, 6 s to the top
    app.blow(2, {0, 0});
    app.pop();
    app.run(0.6);
    EXPECT_FALSE(app.shows("coin_bubble"));
    // The second bubble leaves at 2 + 6 = 8 seconds. The clock stands near 7.7 here and near 8.2
    // after the next run, so the end falls between.
    app.run(6.1);
    EXPECT_EQ(app.calls, 0);
    app.run(0.5);
    EXPECT_EQ(app.calls, 1);
    EXPECT_EQ(app.stored(), 40u);
}

TEST(BlowBubbles, TheyGoWithTheirScopeAndWhatWasPoppedIsPaid) {
    Bubbles app;
    app.blow(10, {0, 0, 1});
    app.pop();
    app.game.end();
    EXPECT_FALSE(app.shows("coin_bubbles"));
    // Destroying the bubbles must not lose popped coins: 40 + 2 are stored, without the end being
    // reported.
    app.bubbles.reset();
    app.run(30);
    EXPECT_EQ(app.stored(), 42u);
    EXPECT_EQ(app.calls, 0);
}

TEST(BlowBubbles, WithNoBubbleItEndsInTheNextRound) {
    Bubbles app;
    app.blow(0, {1});
    EXPECT_EQ(app.calls, 0);
    app.player.rounds(1);
    EXPECT_EQ(app.calls, 1);
}

}  // namespace
}  // namespace game
