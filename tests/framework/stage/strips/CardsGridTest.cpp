/*
 * Tests a grid of cards that is turned page by page with a finger. The fixture builds the cards,
 * puts the grid on a stage of 768 x 1280 and plays touches and time into the loop, where each
 * round handles what has happened since the last. Results are read from the strip's offset, the
 * cards' places on the stage and a string that collects page changes and card taps. Tests that set
 * options first use make and add the grid to the stage themselves, since it lays itself out there.
 */
#include "framework/stage/strips/CardsGrid.h"

#include <gtest/gtest.h>

namespace game {
namespace {

class CardsGridTest : public testing::Test {
protected:
    using Layout = CardsGrid::Layout;

    CardsGrid& show(std::size_t cards, Layout layout, Point size = {400, 500}) {
        grid = make(cards, std::move(layout), size);
        loop.stage().addChild(grid);
        grid->AddEventsListener();
        return *grid;
    }
    // Builds a grid without putting it on the stage. Each card is a container named after its
    // index, so tests can tell which cards are left or were tapped.
    std::shared_ptr<CardsGrid> make(std::size_t cards, Layout layout, Point size = {400, 500}) {
        std::vector<DisplayPtr> items;
        while (items.size() < cards) {
            const auto card = std::make_shared<Container>();
            card->addChild(std::make_shared<Quad>(size.x, size.y));
            card->name = std::to_string(items.size());
            items.push_back(card);
        }
        const auto made = std::make_shared<CardsGrid>(std::move(items), layout);
        made->onCurrentPageIndexChange = [this](unsigned page) { told += std::to_string(page) + " "; };
        return made;
    }

    // The offset of the strip that carries the cards: 0 on the first page, about -554.67 on the
    // second with ONE_CARD.
    double strip() const { return grid->childAt(0)->x(); }
    Rect card(int index) const { return grid->items().at(index)->boundsIn(loop.stage()); }
    void run(double seconds) {
        // Time passes in steps of 0.01 s. The sum of such steps is slightly off, and the 0.001
        // keeps that from adding a round: ten steps may come to just under 0.1.
        for (double passed = 0; passed < seconds - 0.001; passed += 0.01) loop.round(0.01);
    }
    void drag(std::initializer_list<double> way, int finger = 0) {
        // The finger goes down at the first point and visits every point with a round of its own,
        // the first one included. It stays down, so a test can look at the strip in mid-swipe.
        loop.press(*way.begin(), 600, finger);
        loop.round();
        for (const double x : way) {
            loop.move(x, 600, finger);
            loop.round();
        }
    }
    void swipe(std::initializer_list<double> way) {
        drag(way);
        loop.lift();
        loop.round();
    }
    // Returns what was told since the last call and empties it, so each check sees just its own
    // events.
    std::string heard() { return std::exchange(told, ""); }

    // Mutable because card() is const but needs the loop's stage to measure against.
    mutable Loop loop{{}};
    std::shared_ptr<CardsGrid> grid;
    std::string told;
};

// One 400 x 500 card a page, half the stage high.
const CardsGrid::Layout ONE_CARD{.grid_height = 0.5, .starting_y = 0.25, .num_rows = 1, .num_cols = 1};

TEST_F(CardsGridTest, TheNextPageLooksIn) {
    show(3, ONE_CARD);
    // The grid is 640 high and starts at 320. A card of 500 * 1.0667 = 533.33 leaves 53.33 above
    // and below. Its width of 426.67 is centred at (768 - 426.67) / 2 = 170.67. Pages lie 554.67
    // apart, so the next card starts at 725.33 and 42.67 of it show, a tenth of its width.
    EXPECT_NEAR(grid->items()[0]->scale(), 1.0667, 0.0001);
    EXPECT_NEAR(card(0).x, 170.67, 0.01);
    EXPECT_NEAR(card(0).y, 320 + 53.33, 0.01);
    EXPECT_NEAR(768 - card(1).x, 42.67, 0.01);
    EXPECT_NEAR(card(1).x - card(0).x, 554.67, 0.01);
    EXPECT_NEAR(grid->PageCenters()[2], 384 + 2 * 554.67, 0.01);
}

TEST_F(CardsGridTest, CardsOfAPageStandInRowsWithEqualGaps) {
    const auto plate = std::make_shared<Quad>(10, 10);
    loop.stage().addChild(plate);
    Layout layout{.grid_height = 0.6, .starting_y = 0.1, .num_rows = 2, .num_cols = 3, .bgImage = plate};
    layout.xPartialItemMargin = 0.2;
    show(8, layout, {100, 150});
    // Two rows of three make a page: cards 0 to 2 stand above 3 to 5, and card 6 opens the next
    // page.
    const double gap = card(1).x - card(0).right();
    EXPECT_GT(gap, 0);
    EXPECT_NEAR(card(2).x - card(1).right(), gap, 0.001);
    EXPECT_NEAR(card(6).x - card(2).right(), gap, 0.001) << "also from page to page";
    EXPECT_EQ(card(3).x, card(0).x);
    // The gap between the rows equals the one above the first row, which is measured from the
    // grid's top at 0.1 * 1280 = 128.
    EXPECT_NEAR(card(3).y - card(0).bottom(), card(0).y - 128, 0.001);
    EXPECT_NEAR(768 - card(6).x, 0.2 * card(0).width, 0.001);
    EXPECT_NEAR(plate->x(), gap / 2, 0.001);
    // The plate reaches one vertical gap above the first row and one below the last.
    EXPECT_NEAR(plate->height(), card(3).bottom() - card(0).y + 2 * (card(0).y - 128), 0.001);
    EXPECT_FALSE(plate->touchable);
}

TEST_F(CardsGridTest, ACardWithAPivotCoversItsCell) {
    show(1, ONE_CARD);
    const Rect cell = card(0);
    loop.stage().removeChildren();
    grid = make(1, ONE_CARD);
    // This pivot is the middle of a 400 x 500 card. The grid has to make up for it, or the card
    // would stand half its size too far up and to the left.
    grid->items()[0]->setPivot(200, 250);
    loop.stage().addChild(grid);
    EXPECT_NEAR(card(0).x, cell.x, 0.001);
    EXPECT_NEAR(card(0).y, cell.y, 0.001);
}

TEST_F(CardsGridTest, ASwipeTurnsThePage) {
    show(3, ONE_CARD);
    drag({600, 565});
    EXPECT_EQ(strip(), 0) << "it may still be a tap";
    loop.move(550, 600);
    loop.round();
    // Once the swipe is recognised, the strip catches up with the whole way from the press point,
    // not just the part after the threshold.
    EXPECT_EQ(strip(), -50);
    loop.lift();
    // A round without time handles the lift but moves nothing, so the slide is timed from exactly
    // -50.
    loop.round(0);
    EXPECT_EQ(grid->GetCurrentPage(), 1u);
    EXPECT_EQ(heard(), "1 ");
    // 504 pixels to go, at 768 in 0.6 s, steadily.
    run(0.2);
    // 504 / 768 * 0.6 gives 0.39375 s for the whole slide. After 0.2 s 256 pixels are done and the
    // strip is near -306.
    EXPECT_NEAR(strip(), -50 - 504 * 0.2 / 0.39375, 1);
    // This makes 0.38 s, just short of the end, and the next step makes 0.4 s, just past it. The
    // strip then rests on a whole pixel, -554 for 554.67.
    run(0.18);
    EXPECT_GT(strip(), -554);
    run(0.02);
    EXPECT_EQ(strip(), -554);
}

TEST_F(CardsGridTest, AFingerThatLeavesWhileNobodyListensLeavesNoCardsBetweenTwoPages) {
    show(3, ONE_CARD);
    drag({600, 400});
    EXPECT_EQ(strip(), -200);
    grid->RemoveEventsListener();  // another finger has opened a card, which then can't load
    loop.lift();
    run(0.1);
    // The grid never heard the lift, so listening again has to bring the strip back to rest, here
    // from -200 to 0.
    grid->AddEventsListener();
    run(1);
    EXPECT_EQ(strip(), 0);
}

TEST_F(CardsGridTest, APageASwipe) {
    const struct {
        unsigned from;
        std::initializer_list<double> way;
        unsigned to;
        const char* why;
    } cases[] = {
        {0, {767, 400, 0}, 1, "across the whole stage"},
        {1, {600, 500, 600}, 0, "back to the press point counts as a move to the right"},
        {1, {600, 639}, 1, "too short"},
        {2, {600, 100}, 2, "no page follows"},
        {0, {100, 600}, 0, "none comes before"},
    };
    for (const auto& [from, way, to, why] : cases) {
        // The grid of the case before must go, or it would stay on the stage beneath the new one.
        loop.stage().removeChildren();
        show(3, ONE_CARD);
        grid->SetCurrentPage(from);
        // Puts the strip on the chosen page without a slide. The page number told by
        // SetCurrentPage is then thrown away, so that only the swipe is heard.
        grid->AdjustClipsLocations(false);
        heard();
        swipe(way);
        EXPECT_EQ(grid->GetCurrentPage(), to) << why;
        EXPECT_EQ(heard(), from == to ? "" : std::to_string(to) + " ") << why;
        run(1);
        EXPECT_NEAR(strip(), -554.67 * to, 1) << why;
    }
}

TEST_F(CardsGridTest, TheFingerLeadsAlsoWhileThePageGlides) {
    show(3, ONE_CARD);
    swipe({600, 500});
    // From -100 the glide has 454 pixels to go, about 0.35 s, so the second finger arrives while
    // the page still moves. While it is down the strip stays where it was led, and its own swipe
    // then turns another page.
    run(0.1);
    drag({600, 500});
    const double led = strip();
    run(0.1);
    EXPECT_EQ(strip(), led);
    loop.lift();
    run(1);
    EXPECT_EQ(grid->GetCurrentPage(), 2u);
}

TEST_F(CardsGridTest, AThumbThatRestsOnACardNeitherStopsASwipeNorOpensIt) {
    Layout layout = ONE_CARD;
    layout.clickHandler = [this](const DisplayPtr& card) { told += "card " + card->name; };
    show(3, layout);
    // The thumb lands before the swiping finger in the first pass and after it in the second.
    // Either way one page is turned and no card is told.
    for (const bool isFirst : {true, false}) {
        if (isFirst) loop.press(200, 700, 1), loop.round();
        loop.press(600, 600), loop.round();
        if (!isFirst) loop.press(200, 700, 1), loop.round();
        // The resting thumb trembles by a pixel: at x = 590 it is at 201, at 580 at 200.
        for (int x = 590; x > 300; x -= 10)
            loop.move(x, 600), loop.move(200 + x / 10 % 2, 700, 1), loop.round();
        loop.lift(), loop.round();
        run(1);
        loop.lift(1);
        run(1);
        EXPECT_EQ(heard(), isFirst ? "1 " : "2 ");
    }
}

TEST_F(CardsGridTest, AGripThatHasPulledThePageALittleKeepsNoFingerFromTheCards) {
    Layout layout = ONE_CARD;
    layout.clickHandler = [this](const DisplayPtr& card) { told += "card " + card->name + " "; };
    show(3, layout);
    // Pulls 60 pixels, enough to start a swipe, and leaves the finger down.
    drag({200, 140}, 1);
    const auto grip = [this](int rounds) {  // it is never quite still
        while (rounds-- > 0) loop.move(140 + rounds % 2, 600, 1), loop.round();
    };
    grip(30);
    // With the grip still down, a second finger must be able to tap a card, and after that to turn
    // the page.
    loop.press(400, 700), grip(5);
    loop.lift(), grip(3);
    EXPECT_EQ(heard(), "card 0 ");
    loop.press(600, 700);
    for (int x = 590; x > 300; x -= 10) loop.move(x, 700), grip(1);
    loop.lift(), grip(3);
    EXPECT_EQ(heard(), "1 ");
}

TEST_F(CardsGridTest, MayLeaveTheStageWhileAFingerSwipes) {
    show(3, ONE_CARD);
    drag({600, 500, 400});
    // Leaving the stage ends the swipe, which still counts as a turn to page 1. The later moves
    // and the lift do nothing, and one more swipe after the return leads to page 2.
    grid->removeFromParent();
    loop.move(300, 600), loop.round();
    loop.lift(), loop.round();
    loop.stage().addChild(grid);
    swipe({600, 500, 400});
    EXPECT_EQ(grid->GetCurrentPage(), 2u);
}

TEST_F(CardsGridTest, OpensOnItsPageWithoutASlide) {
    grid = make(3, ONE_CARD);
    grid->SetCurrentPage(2);
    EXPECT_EQ(heard(), "2 ");
    const auto parent = std::make_shared<Container>();
    parent->addChild(grid);
    // Under a parent that is not on the stage the grid has no children yet. It is laid out when
    // the parent gets there, directly on page 2.
    EXPECT_EQ(grid->childCount(), 0);
    loop.stage().addChild(parent);
    EXPECT_NEAR(strip(), -554.67 * 2, 1);
}

TEST_F(CardsGridTest, IsPulledNoFurtherThanItsLimit) {
    grid = make(2, ONE_CARD);
    // The limit is a share of the stage width: 0.1 * 768 = 76.8, cut to 76 whole pixels. A finger
    // that goes 600 pixels pulls the strip no further.
    grid->xLimitMinMax(0.1);
    loop.stage().addChild(grid);
    drag({100, 700});
    EXPECT_EQ(strip(), 76);
    loop.lift();
    run(1);
    EXPECT_EQ(strip(), 0);
    swipe({600, 300});
    run(1);
    drag({700, 100});
    EXPECT_EQ(strip(), -631);  // 554.67 and a tenth of the stage
}

TEST_F(CardsGridTest, TheFirstPageMayStandAtTheLeft) {
    grid = make(3, ONE_CARD);
    grid->AlignLeftOnFirstPage(true);
    loop.stage().addChild(grid);
    // The first card moves from 170.67 to 128, the same as the gap between two cards. Later pages
    // keep their usual places.
    EXPECT_NEAR(strip(), -42.67, 0.01) << "nothing would look in from there";
    swipe({600, 300});
    run(1);
    EXPECT_NEAR(strip(), -554.67, 1);
}

TEST_F(CardsGridTest, CardsGrowTowardsTheMiddle) {
    Layout layout = ONE_CARD;
    layout.resizeOnScroll = true;
    show(3, layout);
    const double base = grid->items()[2]->scale();
    // The card in the middle is 0.15 larger than its base scale and keeps its centre. As the page
    // turns it shrinks back while the next one grows.
    EXPECT_NEAR(grid->items()[0]->scale(), base + 0.15, 0.001);
    EXPECT_NEAR(card(0).centre().x, 384, 0.001);
    swipe({600, 300});
    run(0.1);
    EXPECT_LT(grid->items()[0]->scale(), base + 0.15);
    run(1);
    EXPECT_NEAR(grid->items()[0]->scale(), base, 0.001);
    EXPECT_NEAR(grid->items()[1]->scale(), base + 0.15, 0.001);
}

TEST_F(CardsGridTest, ClosesUpWhenACardGoes) {
    const struct {
        std::size_t cards;
        int columns;
        // One card is removed before counting, and a page that is not full still counts: 4 cards
        // in 2 columns leave 3, which need 2 pages. Without cards there are no pages.
        unsigned pages;
    } cases[] = {{3, 2, 1}, {5, 4, 1}, {4, 2, 2}, {3, 1, 2}, {1, 1, 0}};
    for (const auto& [cards, columns, pages] : cases) {
        loop.stage().removeChildren();
        Layout layout = ONE_CARD;
        layout.num_cols = columns;
        show(cards, layout).RemoveItem(0);
        EXPECT_EQ(grid->numPages(), pages) << cards << " cards";
    }

    show(4, ONE_CARD);
    const Rect first = card(0), second = card(1);
    grid->RemoveItem(0);
    run(0.1);
    // The second removal comes while the cards still move. They must end in the regular cells all
    // the same, not offset by the way left from the first move.
    grid->RemoveItem(0);  // the others are still on their way
    run(0.31);
    EXPECT_EQ(grid->items().size(), 2u);
    EXPECT_EQ(grid->items()[0]->name, "2");
    EXPECT_NEAR(card(0).x, first.x, 0.001);
    EXPECT_NEAR(card(1).x, second.x, 0.001);
}

TEST_F(CardsGridTest, RefusesWhatItCannotLayOut) {
    Layout layout = ONE_CARD;
    layout.grid_width = 0.5;
    // Half the stage's width is accepted for a single page, but not once a second card needs
    // another page. Zero rows are refused even for one card.
    EXPECT_NO_THROW(make(1, layout));
    EXPECT_THROW(make(2, layout), Error);
    layout.num_rows = 0;
    EXPECT_THROW(make(1, layout), Error);
    show(0, ONE_CARD);
    swipe({600, 300});
    EXPECT_EQ(heard(), "");
}

TEST_F(CardsGridTest, TellsTapsOfItsCards) {
    Layout layout = ONE_CARD;
    layout.clickHandler = [this](const DisplayPtr& obj) { told += "card " + obj->name; };
    show(2, layout);
    loop.press(384, 600);
    loop.round();
    loop.lift();
    loop.round();
    EXPECT_EQ(heard(), "card 0");
    swipe({600, 300});
    EXPECT_EQ(heard(), "1 ") << "a swipe is no tap";
}

}  // namespace
}  // namespace game
