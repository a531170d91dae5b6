#include "engine/effects/Scroller.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/display/Quad.h"
#include "engine/effects/FillBar.h"
#include "engine/host/Loop.h"

namespace engine {

namespace {

/// A row of ten squares of 100 in a window of 400.
struct ScrollerTest : testing::Test {
    Loop loop{{}};
    Scope life{nullptr};
    std::shared_ptr<Scroller> row = std::make_shared<Scroller>(400, 120, Scroller::Direction::horizontal);

    ScrollerTest() {
        row->setLayout(10, 20);
        for (int i = 0; i < 10; ++i) row->addItem(std::make_shared<Quad>(100, 100));
        row->setPlace(0, 500);
        loop.stage().addChild(row);
    }
    void seconds(double time) {
        for (int i = 0; i < std::lround(time * 60); ++i) loop.round();
    }
    /// A finger's way in so many rounds.
    void drag(double from, double to, int rounds) {
        loop.press(from, 550);
        loop.round();
        for (int i = 1; i <= rounds; ++i) {
            loop.move(from + (to - from) * i / rounds, 550);
            loop.round();
        }
    }
};

}  // namespace

TEST_F(ScrollerTest, LaysItsItemsInALineAndShowsOnlyWhatLiesInItsWindow) {
    EXPECT_EQ(row->items()[1]->bounds(), (Rect{130, 10, 100, 100}));
    EXPECT_EQ(row->maxPosition(), 20 + 10 * 110 - 10 - 400);
    EXPECT_EQ(row->bounds(), (Rect{0, 500, 400, 120}));
    EXPECT_EQ(loop.stage().under({350, 550}), row->items()[3]);
    EXPECT_EQ(loop.stage().under({410, 550}).get(), &loop.stage());
    EXPECT_TRUE(loop.stage().under({5, 550})->within(*row));  // before the first one

    row->scrollTo(1e9);
    EXPECT_EQ(row->position(), row->maxPosition());
    row->removeItem(row->items().front());
    EXPECT_EQ(row->items()[0]->bounds().x, 20);
    EXPECT_EQ(row->position(), 600);  // no empty end
    row->removeItems();
    EXPECT_EQ(row->position(), 0);
}

TEST_F(ScrollerTest, FollowsAFingerThatIsMoreThanATap) {
    int grabbed = 0;
    row->grabbed.listen(life, [&grabbed] { ++grabbed; });
    drag(300, 270, 10);
    loop.lift();
    seconds(1);
    EXPECT_EQ(row->position(), 0);
    EXPECT_EQ(grabbed, 0);

    drag(300, 100, 20);
    EXPECT_EQ(grabbed, 1);
    EXPECT_NEAR(row->position(), 150, 1);
    row->setScrolling(false);
    loop.move(50, 550);
    loop.round();
    row->setScrolling(true);
    loop.move(40, 550);
    loop.round();
    EXPECT_NEAR(row->position(), 160, 1);
    seconds(0.2);
    loop.lift();
    seconds(1);
    EXPECT_NEAR(row->position(), 160, 1);  // not thrown: the finger had come to rest
}

TEST_F(ScrollerTest, AThrownOneRollsOnAndComesBackFromItsEnds) {
    drag(350, 150, 12);
    loop.lift();
    loop.round();
    const double released = row->position();
    loop.clock().purge();
    seconds(2);
    const double rested = row->position();
    EXPECT_GT(rested, released + 200);
    seconds(1);
    EXPECT_EQ(row->position(), rested);

    row->scrollTo(0);
    drag(100, 300, 12);
    EXPECT_LT(row->position(), -50);
    loop.lift();
    seconds(1);
    EXPECT_EQ(row->position(), 0);
    row->setElastic(false);
    drag(100, 300, 12);
    EXPECT_EQ(row->position(), 0);
}

TEST_F(ScrollerTest, SnapsToItsPages) {
    row->setPages(330);
    const auto swipe = [this](double from, double to, int rounds) {
        drag(from, to, rounds);
        loop.lift();
        seconds(2);
        return row->position();
    };
    EXPECT_EQ(swipe(350, 250, 5), 330);   // short, but fast
    EXPECT_EQ(swipe(350, 250, 60), 330);  // slow: back to the nearest
    EXPECT_EQ(swipe(390, 150, 80), 660);
    EXPECT_EQ(swipe(350, 250, 5), row->maxPosition());
    EXPECT_EQ(swipe(250, 350, 5), 660);
    EXPECT_EQ(swipe(50, 350, 5), 330);
}

TEST_F(ScrollerTest, AGentleSwipeTurnsThePageWheneverTheFingerIsLifted) {
    row->setPages(330);
    for (int ms = 0; ms < 17; ++ms) {  // from its last place to the next round
        const double start = loop.milliseconds();
        loop.press(350, 550);
        for (int place = 1; place <= 20; ++place) {  // 8 ms each, with 550 pixels a second
            while (loop.milliseconds() - start < 8 * place - ms) loop.round();
            loop.move(350 - 4.4 * place, 550);
        }
        loop.lift();
        seconds(2);
        EXPECT_EQ(row->position(), 330) << ms;
        row->scrollTo(0);
    }
}

TEST_F(ScrollerTest, AThumbThatRestsOnItKeepsNoFingerFromScrolling) {
    loop.press(395, 560, 1), loop.round();
    for (int swipe = 0; swipe < 2; ++swipe) {
        const double before = row->position();
        drag(300, 100, 10);
        EXPECT_GT(row->position(), before + 100);
        loop.move(394 + swipe, 560, 1);
        loop.lift();
        loop.round();
        row->scrollTo(before);  // as a tap on an item does
    }
}

TEST_F(ScrollerTest, AThumbThatComesDownWhileItScrollsTapsNoItem) {
    bool isTap = true;
    row->touched.listen(life, [&isTap](TouchEvent& event) {
        if (const Touch* thumb = event.on(event.listener, Touch::ended)) isTap = !thumb->cancelled;
    });
    drag(300, 200, 5);
    loop.press(395, 560, 1), loop.round();
    loop.move(150, 550), loop.round();
    loop.lift(1), loop.round();
    EXPECT_FALSE(isTap);
}

TEST_F(ScrollerTest, LosesAnItemThatTheFingerTakesAway) {
    const DisplayPtr item = row->items()[1];
    drag(200, 120, 4);
    const double position = row->position();
    EXPECT_GT(position, 0);
    loop.stage().addChild(item);
    row->stopScrolling();
    loop.move(0, 550);
    loop.round();
    loop.lift();
    seconds(1);
    EXPECT_EQ(row->position(), position);
    drag(300, 100, 10);  // the next finger is a new one
    EXPECT_GT(row->position(), position + 100);
    row->removeFromParent();
    loop.move(0, 550), loop.round();
    loop.lift(), loop.round();
    row->dispose();
    row->addItem(item);
    EXPECT_EQ(row->items().size(), 1u);
}

TEST_F(ScrollerTest, ComesBackWhenItemsGoWhileItMoves) {
    drag(100, 300, 10);
    EXPECT_LT(row->position(), 0);
    row->removeItem(row->items().front());  // the one below the finger
    loop.lift();
    seconds(1);
    EXPECT_EQ(row->position(), 0);

    row->scrollTo(500, 1);
    seconds(0.1);
    while (row->items().size() > 4) row->removeItem(row->items().back());
    seconds(2);
    EXPECT_EQ(row->position(), row->maxPosition());
}

TEST(FillBarTest, GrowsFromTheLeftOrFromTheBottom) {
    FillBar across(FillBar::Direction::right, std::make_shared<Quad>(100, 20),
                   std::make_shared<Quad>(90, 10));
    FillBar up(FillBar::Direction::up, std::make_shared<Quad>(20, 100), std::make_shared<Quad>(20, 100));
    EXPECT_EQ(across.childAt(1)->width(), 0);
    across.setValue(50);
    EXPECT_EQ(across.childAt(1)->bounds(), (Rect{5, 5, 45, 10}));
    up.setValue(40);
    EXPECT_EQ(up.childAt(1)->bounds(), (Rect{0, 60, 20, 40}));
    up.setValue(500);
    EXPECT_EQ(up.value(), 100);
    EXPECT_EQ(up.bounds(), (Rect{0, 0, 20, 100}));
}

}  // namespace engine
