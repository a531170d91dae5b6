/*
 * Tests two scrolling strips of pictures. From the detachable one an item can be pulled out across
 * the scrolling direction, and a callback may refuse the drop. In the focus strip a tap enlarges
 * an item and brings it to the middle. Both report items by name into one string, which heard
 * reads and empties. Toys are named from 1 but indexed from 0, so the toy at index 3 is told as
 * "4".
 */
#include "framework/stage/strips/DetachableScrollContainer.h"
#include "framework/stage/strips/FocusSelectionScrollContainer.h"
#include "tests/support/ShelfApp.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::isNear;

constexpr const char* SHELF = R"(<strip y="1000" width="768" height="150" orientation="horizontal"/>)";
constexpr Point OUTSIDE{400, 300};

struct ScrollStripsTest : testing::Test, support::ShelfApp {
    ScrollStripsTest() {
        for (int number = 1; number <= 10; ++number) {
            toys->push_back(std::make_shared<Image>(texture("toy_" + std::to_string(number))));
            toys->back()->name = std::to_string(number);
        }
    }
    Point middle(int index) { return seen(toys->at(index)).centre(); }
    std::string heard() { return std::exchange(told, ""); }

    // Shared with the detachable strip, which takes a dropped item out of this very list. After a
    // drop the later indexes therefore move down by one.
    std::shared_ptr<std::vector<DisplayPtr>> toys = std::make_shared<std::vector<DisplayPtr>>();
    std::string told;
};

struct DetachableStripTest : ScrollStripsTest {
    void show(const Xml& xml = Xml::parse(SHELF)) {
        strip = std::make_shared<DetachableScrollContainer>(xml, [this](const DisplayPtr& item) {
            told += item->name + " ";
            // The strip reads this flag after the callback: true sends the item back to its cell.
            strip->CancelCurrentDeatachment = refuses;
        });
        stage().addChild(strip);
        strip->Items(toys);
    }

    std::shared_ptr<DetachableScrollContainer> strip;
    bool refuses = false;
};

TEST_F(DetachableStripTest, ScrollsAlongAndLetsAnItemOutAcrossInItsOwnSize) {
    const DisplayPtr toy = toys->at(3);
    toy->setScale(1.5);
    toy->setPivot(30, 200);
    show();
    EXPECT_EQ(strip->VisibleImagesCount(), 5u);
    EXPECT_EQ(toy->width(), 135);
    // A tenth of the shown width of 135 from the left edge. This is the point that must stay under
    // the finger when the item grows.
    const Point corner{seen(toy).x + 13.5, seen(toy).y + 27};
    pull(corner, {corner.x - 200, corner.y});
    const double scrolled = strip->position();
    EXPECT_GT(scrolled, 100);
    // The finger first moved along the strip, which scrolled it. Now it leaves upwards, so the
    // item comes out and the scroll position must stay as it is.
    for (const Point place : {Point{corner.x - 200, 990}, Point{100, 700}, OUTSIDE}) {
        player.move(place);
        loop.round();
    }
    EXPECT_EQ(strip->position(), scrolled);
    const Point next = middle(4);
    lift();
    EXPECT_EQ(heard(), "4 ");
    // Out of the strip the toy is 200 * 1.5 = 300 wide instead of 135. The touched point grows
    // with it, from 13.5 to 30 and from 27 to 60.
    EXPECT_TRUE(isNear({seen(toy).x, seen(toy).y}, {OUTSIDE.x - 30, OUTSIDE.y - 60}));
    EXPECT_EQ(toy->pivotY(), 200);
    EXPECT_EQ(toys->size(), 9u);
    // The neighbour has moved up one index and one cell, 160 pixels to the left.
    EXPECT_TRUE(isNear(middle(3), {next.x - 160, next.y}));

    strip->dispose();
    // Disposing gives the items left in the strip their own size back.
    EXPECT_EQ(toys->front()->bounds().width, 200);
}

TEST_F(DetachableStripTest, AnItemIsBackInItsCellUnlessItsDropIsAccepted) {
    show();
    refuses = true;
    const Rect cell = seen(toys->at(1));
    // Five ways for a drag to end: a plain lift, a second finger on another item, cancelled
    // touches, listeners removed, and the strip taken off the stage. The last two restore the
    // strip for the next round.
    const std::function<void()> endings[] = {
        [&] { lift(); },
        [&] { player.press(middle(3), 1), loop.round(), lift(1), lift(); },
        [&] { loop.cancelTouches(), lift(); },
        [&] { strip->RemoveEventsListners(), lift(), strip->AddEventsListners(); },
        [&] { strip->removeFromParent(), lift(), stage().addChild(strip); },
    };
    for (const auto& end : endings) {
        pull(cell.centre(), {cell.centre().x, 300});
        EXPECT_EQ(toys->at(1)->parent(), &stage());
        end();
        EXPECT_EQ(seen(toys->at(1)), cell);
    }
    // Just the plain lift asks the callback. The other endings put the item back without a word.
    EXPECT_EQ(heard(), "2 ");

    player.wild(60);
    EXPECT_NE(heard(), "");
    // However wild the touches were, every refused item has left the stage again and only the
    // strip remains there.
    EXPECT_EQ(stage().childCount(), 1);
    EXPECT_EQ(toys->size(), 10u);
}

TEST_F(DetachableStripTest, TheStripStaysWhileAFingerThatTookAnItemByItsCellCarriesItAround) {
    show();
    const Rect item = seen(toys->at(3));
    // Takes hold 4 pixels beside the picture, still within the item's cell. The strip must not
    // scroll along while the finger then carries the item about.
    pull({item.x - 4, item.centre().y}, OUTSIDE);
    EXPECT_EQ(toys->at(3)->parent(), &stage());
    player.slide({50, 300}, 0.3);
    player.seconds(0.4);
    EXPECT_EQ(strip->position(), 0);
    lift();
    EXPECT_EQ(heard(), "4 ");
}

TEST_F(DetachableStripTest, AThumbThatRestsOnAnItemKeepsNoOtherIn) {
    show();
    for (const bool isFirst : {true, false}) {
        const Point thumb = middle(0), start = middle(2);
        if (isFirst) player.press(thumb, 1);
        player.press(start);
        if (!isFirst) player.press(thumb, 1);
        player.slide(OUTSIDE, 0.3);
        lift();
        lift(1);
        // The finger starts on index 2 both times. Toy 3 has left the list after the first pass,
        // so toy 4 stands there in the second.
        EXPECT_EQ(heard(), isFirst ? "3 " : "4 ");
    }
}

TEST_F(DetachableStripTest, ItemsPopInOrFlyInBeforeTheyCanBeTaken) {
    const Xml xml = Xml::parse(SHELF);
    xml.add("init_effect").set("path", "particles/fountain");
    show(xml);
    run(0.4);
    EXPECT_FALSE(toys->at(4)->visible());
    // While items are still popping in, a drag must take none of them.
    player.drag(middle(0), OUTSIDE);
    EXPECT_EQ(heard(), "");
    run(3);
    EXPECT_GT(strip->position(), 600);
    player.drag(middle(7), OUTSIDE);
    EXPECT_EQ(heard(), "8 ");
    strip->Items(DetachableScrollContainer::ItemList{});
    strip->dispose();

    show();
    // The transition applies to the next call of Items, so the toys are set a second time.
    strip->ItemsTransitionOnSet = DetachableScrollContainer::Landing{easeOut};
    strip->Items(toys);
    run(0.25);
    // During the flight a toy belongs to the stage. After 0.55 s it is back in the strip, in its
    // cell at 2 * 160 + 75 = 395.
    EXPECT_EQ(toys->at(2)->parent(), &stage());
    run(0.3);
    EXPECT_TRUE(isNear(middle(2), {395, 1075}));
    EXPECT_TRUE(toys->at(2)->within(*strip));
}

TEST(DetachableStrip, IsPagedByTheButtonsThatItsSceneLoads) {
    support::GameApp app;
    app.start();
    // The strip is given the scene's files before the visit, so that its button pictures are
    // loaded together with the scene.
    const auto strip = std::make_shared<DetachableScrollContainer>(
        Xml::parse(R"(<strip width="200" height="800" up_button="alone.png" down_button="flags/de.png"/>)"),
        nullptr, &app.game->scene(support::TestGame::word).files());
    app.visit(support::TestGame::word);
    app.run(1);
    app.loop.stage().addChild(strip);
    std::vector<DisplayPtr> blocks;
    while (blocks.size() < 12) blocks.push_back(std::make_shared<Quad>(100, 100));
    strip->Items(blocks);
    EXPECT_EQ(blocks[0]->boundsIn(*strip).centre().y, 190);

    std::ostringstream printed;
    tools::Player player(app.loop, printed);
    // A tap near the lower end goes one strip height of 800 further, and one near the upper end
    // goes back by as much. The 0.6 s let each scroll finish before the next tap.
    for (const auto& [y, position] : {std::pair{760, 800}, {760, 1600}, {40, 800}}) {
        player.tap(Point{100, static_cast<double>(y)});
        app.run(0.6);
        EXPECT_EQ(strip->position(), position);
    }
}

struct FocusStripTest : ScrollStripsTest {
    FocusStripTest() {
        // The toys come from the base class and the strip from its initialiser below, so both
        // exist when this body runs.
        strip->Items(*toys);
        stage().addChild(strip);
        strip->AddEventsListners();
    }
    // Relies on the order of the strip's children: the band is at 0 and the scroller at 1. The
    // cast is not checked.
    double position() { return static_cast<Scroller&>(*strip->childAt(1)).position(); }

    std::shared_ptr<FocusSelectionScrollContainer> strip = std::make_shared<FocusSelectionScrollContainer>(
        Xml::parse(R"(<strip width="768" height="300" align="bottom"/>)"),
        [this](const DisplayPtr& item) { told += item->name + " "; });
};

TEST_F(FocusStripTest, ScrollsACellToTheMiddleWithoutFocusingIt) {
    EXPECT_NEAR(seen(strip).bottom(), 1280, 1e-6);
    // A cell is 768 / 5 = 153.6 wide. The middle of cell 3 is at 537.6, so 537.6 - 384 = 153.6
    // brings it to the centre. Cell 8 would need 921.6 but stops at the end, 1536 - 768 = 768.
    for (const auto& [cell, wanted] : {std::pair{2u, 0.0}, {8, 768}, {3, 153.6}}) {
        strip->Scroll(cell);
        run(0.35);
        EXPECT_NEAR(position(), wanted, 1e-6);
    }
    // The cell scrolled to counts as selected, yet it gets no filter and the callback is not
    // called.
    EXPECT_EQ(strip->SelectedItem(), 3u);
    EXPECT_FALSE(toys->at(3)->filter());
    EXPECT_EQ(heard(), "");
}

TEST_F(FocusStripTest, ATapMovesTheFocusAndASwipeDoesNot) {
    for (const int index : {1, 1, 4}) {
        player.tap(middle(index));
        run(0.35);
    }
    // The second tap on the same toy is not told, since it already has the focus.
    EXPECT_EQ(heard(), "2 5 ");
    EXPECT_NEAR(middle(4).x, 384, 1e-6);
    // The focused toy is 1.2 times as wide as the others: 128 * 1.2 = 153.6.
    EXPECT_NEAR(toys->at(4)->width(), 153.6, 1e-6);
    EXPECT_EQ(toys->at(1)->width(), 128);
    EXPECT_TRUE(toys->at(4)->filter());
    EXPECT_FALSE(toys->at(1)->filter());

    player.drag(middle(6), middle(2));
    run(0.5);
    // The swipe goes close to the end of the strip and tells nothing, so the focus stays on index
    // 4.
    EXPECT_GT(position(), 700);
    strip->RemoveEventsListners();
    player.tap(middle(7));
    EXPECT_EQ(heard(), "");

    strip->removeFromParent();
    stage().addChild(strip);
    strip->AddEventsListners();
    strip->setHeight(120);
    // A new height changes the size of the items and keeps the focus: the focused toy is still the
    // enlarged one.
    EXPECT_NEAR(toys->at(4)->width(), 120, 1e-6);
    player.tap(middle(2));
    EXPECT_EQ(heard(), "3 ");
}

TEST_F(ScrollStripsTest, AnUprightFocusStripKeepsBandAndItemsAtItsSide) {
    const auto strip = std::make_shared<FocusSelectionScrollContainer>(
        Xml::parse(R"(<strip orientation="vertical" width="100" height="600" align="right"
            visible_items_count="4" item_selection_scale_factor="1.5" bg_scale_factor="1.2"
            item_horizontal_alignment="right"/>)"),
        [this](const DisplayPtr& item) { told += item->name + " "; });
    strip->Items(*toys);
    stage().addChild(strip);
    strip->AddEventsListners();
    // The band is 100 * 1.2 = 120 wide and keeps to the right edge: 768 - 120 = 648.
    EXPECT_EQ(seen(strip->childAt(0)), (Rect{648, 0, 120, 600}));
    // Four items share 600 pixels, so a cell is 150 high and the middle of the second is at 225. A
    // column of 100 at the right edge has its middle at 718.
    EXPECT_TRUE(isNear(middle(1), {718, 225}));

    player.tap(middle(3));
    run(0.35);
    EXPECT_EQ(heard(), "4 ");
    // At 1.5 times its size the toy is 150 wide. Its right edge stays at 768, so its middle moves
    // to 768 - 75 = 693.
    EXPECT_TRUE(isNear(middle(3), {693, 300})) << "grown away from the edge, and in the middle";
}

}  // namespace
}  // namespace game
