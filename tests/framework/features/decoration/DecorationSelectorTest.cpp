#include "framework/features/decoration/DecorationSelector.h"

#include "framework/features/coins/CoinsCounterState.h"
#include "framework/stage/strips/CardsGrid.h"
#include "tests/support/ShelfApp.h"

namespace game {
namespace {

using support::isNear;

constexpr const char* FRUIT = R"(<fruit num_images="12"/>)";
constexpr Point TABLE{400, 300};

struct DecorationSelectorTest : testing::Test, support::ShelfApp {
    void show(const char* xml, const std::vector<std::string>& last = {}, bool taps = false) {
        stage().addChild(layer);
        selector.emplace(
            Xml::parse(xml),
            [this](const DecorationSelector::Drop& drop) {
                told += (drop.selectorClick ? "tap " : "drop ") + drop.image->name + " ";
                dropped = drop.image;
                copy = drop.cell;
                return answer;
            },
            [this](const DisplayPtr& cell) { out = cell; },
            DecorationSelector::Layout{0.15, 0.8, 0, layer, taps});
        selector->Load(scope, nullptr);
        selector->AddSelectorObjects(sheet, last);
        selector->AddEventsListners();
    }
    Point slot(int index) { return seen(selector->DecImages().at(index)).centre(); }
    std::string pictures() {
        std::string all;
        for (const ContainerPtr& cell : selector->DecImages())
            all += cell->name + ":" + cell->childAt(0)->name + " ";
        return all;
    }
    int lyingAbout() { return layer->childCount() - 2; }  // the band and the grid
    std::string heard() { return std::exchange(told, ""); }

    ContainerPtr layer = std::make_shared<Container>();
    std::optional<DecorationSelector> selector;
    unsigned answer = 0;
    std::string told;
    DisplayPtr out, dropped, copy;
};

TEST_F(DecorationSelectorTest, AnItemComesOutAtTheTapToleranceAndLeavesACopy) {
    show(FRUIT);
    const Point from = slot(1);
    const double size = selector->DecImages()[1]->width();
    pull(from, {from.x, from.y - 39});
    EXPECT_FALSE(out);
    player.move({from.x, from.y - 40});
    loop.round();
    ASSERT_TRUE(out);
    EXPECT_TRUE(isNear(seen(out).centre(), {from.x, from.y - 40}));
    EXPECT_TRUE(isNear(slot(1), from));

    pull(slot(4), {100, from.y}, 1);  // neither pages
    lift(1);
    pull(slot(4), TABLE, 1);  // nor takes a second item
    lift(1);
    EXPECT_TRUE(isNear(slot(1), from));
    player.move(TABLE);
    lift();
    EXPECT_EQ(heard(), "drop 2 ");
    EXPECT_TRUE(isNear(seen(dropped).centre(), TABLE));
    EXPECT_NEAR(dropped->width(), size, 1e-6);
    EXPECT_EQ(copy->tag.toText(), "dec_2");

    player.drag(from, {200, 200});
    EXPECT_EQ(heard(), "drop 2 ");
    EXPECT_EQ(lyingAbout(), 2);  // no empty cell stays
}

TEST_F(DecorationSelectorTest, AHandThatWaitsForItsItemGetsItWhenTheOtherOneDrops) {
    for (const bool together : {false, true}) {
        selector.reset();
        show(FRUIT);
        if (together) player.press(slot(4), 1);
        pull(slot(1), TABLE);
        together ? player.move({400, 500}, 1) : pull(slot(4), {400, 500}, 1);
        lift();
        EXPECT_EQ(heard(), "drop 2 ");
        player.move({400, 400}, 1);
        player.move(TABLE, 1);
        lift(1);
        EXPECT_EQ(heard(), "drop 5 ");
        EXPECT_TRUE(isNear(seen(dropped).centre(), TABLE));
    }
}

TEST_F(DecorationSelectorTest, TheAnswerRemovesTheImageOrEndsTheChoosing) {
    show(FRUIT, {}, true);
    for (answer = 0; answer < 4; ++answer) {
        const int before = lyingAbout();
        selector->AddEventsListners();
        player.drag(slot(0), TABLE);
        EXPECT_EQ(lyingAbout() - before, answer & 1 ? 0 : 1);
        player.tap(slot(2));
        EXPECT_EQ(heard(), answer & 2 ? "drop 1 " : "drop 1 tap 3 ");
    }
    answer = DecorationSelector::ON_STOP_DRAG_REMOVE_SELECTOR_EVENTS_LISTNERS;
    selector->AddEventsListners();
    player.tap(slot(2));
    player.drag(slot(0), TABLE);
    EXPECT_EQ(heard(), "tap 3 ");
    EXPECT_EQ(dropped->scale(), 1);
}

TEST_F(DecorationSelectorTest, AnItemPulledOutOfASwipeStaysUnderTheFinger) {
    show(FRUIT);
    const Point from = slot(3);
    pull(from, {from.x - 150, from.y});
    player.move({from.x - 150, from.y - 100});
    loop.round();
    ASSERT_TRUE(out);
    EXPECT_TRUE(isNear(seen(out).centre(), {from.x - 150, from.y - 100}));
    lift();
    run(1);
    EXPECT_TRUE(isNear(slot(3), from, 1));
}

TEST_F(DecorationSelectorTest, IsHiddenAmidADragAndShownAgainOnItsPage) {
    show(FRUIT);
    const Point first = slot(0), between{700, 0.8 * 1280 + 2};
    player.drag(between, {100, between.y});
    run(1);
    EXPECT_TRUE(isNear(slot(5), first, 1));
    pull(slot(6), TABLE);
    selector->RemoveEventsListners();
    selector->RemoveSelectorObjects(false);
    lift();
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(out->stage());

    selector->AddSelectorObjects(sheet);
    selector->AddEventsListners();
    player.drag(slot(6), TABLE);
    EXPECT_EQ(heard(), "drop 7 ");
    player.drag(between, {100, between.y});
    run(1);
    EXPECT_TRUE(isNear(slot(10), first, 1));

    selector->RemoveSelectorObjects(true);
    EXPECT_EQ(layer->childCount(), 1);  // what was dropped
    selector->AddSelectorObjects(sheet, {}, true);
    EXPECT_TRUE(isNear(slot(10), first, 1));
    run(1.5);
    EXPECT_TRUE(isNear(slot(0), first, 1));
}

TEST_F(DecorationSelectorTest, APriceFollowsItsPictureWhichIsBoughtAndThenDragged) {
    CoinsCounterState::Instance()->Increase(50);
    show(R"(<fruit num_images="5"><costs><asset name="0" type="coins" price="40"/></costs></fruit>)",
         {"1", "3"});
    EXPECT_EQ(pictures(), "0:2 1:4 2:5 3:1 4:3 ");
    for (int index = 0; index < 5; ++index) player.drag(slot(index), TABLE);
    EXPECT_EQ(heard(), "drop 2 drop 4 drop 5 drop 3 ");
    EXPECT_EQ(pictures(), "0:2 1:4 2:5 3:1 4:3 ");

    player.tap(slot(3));
    run(1.1);
    EXPECT_EQ(CoinsCounterState::Instance()->Value(), 10);
    for (int again = 0; again < 2; ++again) player.drag(slot(3), TABLE);
    EXPECT_EQ(heard(), "drop 1 drop 1 ");
}

TEST_F(DecorationSelectorTest, AColourTintsTheItemsOfEveryPage) {
    show(FRUIT);
    selector->ApplyColor(0xff8800);
    for (const ContainerPtr& cell : selector->DecImages())
        EXPECT_EQ(static_cast<Image&>(*cell->childAt(0)).tint(), 0xff8800u) << cell->name;
}

TEST_F(DecorationSelectorTest, AWildChildLeavesNothingHanging) {
    answer = DecorationSelector::ON_STOP_DRAG_DISPOSE_IMAGE;
    show(FRUIT);
    player.wild(60);
    run(1);
    EXPECT_NE(heard(), "");
    EXPECT_EQ(lyingAbout(), 0);
    const CardsGrid& grid = *selector->items();
    EXPECT_NEAR(grid.childAt(0)->x() + grid.PageCenters()[grid.GetCurrentPage()], 384, 1.5);
    player.drag(slot(5 * static_cast<int>(grid.GetCurrentPage())), TABLE);
    EXPECT_NE(heard(), "");
}

TEST_F(DecorationSelectorTest, AMissingPictureIsLeftOut) {
    show(R"(<toys num_images="11" images_prefix="toy_"/>)");
    EXPECT_EQ(selector->DecImages().size(), 10u);
    EXPECT_FALSE(selector->CreateObject("11", false));
    EXPECT_EQ(selector->CreateObject("toy_7", false)->name, "7");
}

}  // namespace
}  // namespace game
