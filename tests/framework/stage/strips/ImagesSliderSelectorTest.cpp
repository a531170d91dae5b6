/*
 * Tests a ribbon that shows a few images in slots while others wait, and lets a finger drag them
 * out. The fixture copies its settings into a new selector in show, so a test changes them before
 * that call. The drop callback answers through one flag whether an image stays outside or returns
 * to its slot. The visible row is read back as a string of indexes, which makes refilled slots,
 * gaps and pages easy to compare.
 */
#include "framework/stage/strips/ImagesSliderSelector.h"

#include "tests/support/ShelfApp.h"

namespace game {
namespace {

using support::isNear;

constexpr Point TABLE{400, 300};

struct ImagesSliderSelectorTest : testing::Test, support::ShelfApp {
    void show(unsigned total) {
        settings.numImagesTotal = total;
        selector.emplace(settings);
        // Adds only the toys that are missing, so a test can fill the list with shapes of its own
        // first.
        while (toys.size() < total) {
            toys.push_back(std::make_shared<Image>(texture("toy_" + std::to_string(toys.size() + 1))));
        }
        selector->AssignImages(toys, stage());
        selector->StartTracking();
    }
    /// The toys that show whole, from the left.
    std::string row() {
        // Sorting by x gives the order from the left. Toys on the table are left out because they
        // lie above y 1000, and half-hidden ones because they cross the stage's sides. A gap in
        // the ribbon leaves no mark in the string.
        std::map<double, std::size_t> byPlace;
        for (std::size_t i = 0; i < toys.size(); ++i) {
            const Rect place = seen(toys[i]);
            if (toys[i]->stage() && place.y > 1000 && place.x > 0 && place.right() < 768)
                byPlace[place.x] = i;
        }
        std::string all;
        for (const auto& [x, index] : byPlace) all += std::to_string(index);
        return all;
    }
    void swipe(double from, double to) {
        // The finger runs 3 pixels below the ribbon's top edge, and 1.3 s let the slide come to
        // rest.
        player.drag({from, 1003}, {to, 1003});
        run(1.3);
    }
    void use(int index) { player.drag(seen(toys.at(index)).centre(), TABLE); }

    bool fits = true;
    int emptied = 0;
    ImagesSliderSelectorInfo settings{.numImagesToShow = 5,
                                      .horizontalMarginPrecentage = 0,
                                      .ribbonY = 1000,
                                      .ribbonWidth = 768,
                                      .ribbonHeight = 150,
                                      .onStopDrag =
                                          [this](const DisplayPtr& toy) {
                                              // An accepted toy needs a new parent here. A refused
                                              // one is left to the selector, which returns it to
                                              // its slot.
                                              if (fits) stage().addChild(toy);
                                              return fits;
                                          },
                                      .onEmptySelector = [this] { ++emptied; },
                                      .bannerHeight = 90};
    std::vector<DisplayPtr> toys;
    std::optional<ImagesSliderSelector> selector;
};

TEST_F(ImagesSliderSelectorTest, UsedImagesMakeRoomForTheWaitingOnesLastFirst) {
    show(10);
    EXPECT_EQ(selector->ImageRect(3).x, 468);
    // The freed slot gets the last waiting toy: taking 2 from 01234 brings 9 into its place, and
    // taking 9 then brings 8. When none waits any more, the slot stays empty.
    const std::pair<int, const char*> steps[] = {{2, "01934"}, {9, "01834"}, {0, "71834"},
                                                 {4, "71836"}, {1, "75836"}, {8, "7536"},
                                                 {7, "536"},   {6, "53"},    {5, "3"}};
    for (const auto& [toy, left] : steps) {
        use(toy);
        EXPECT_EQ(row(), left);
        // Stopping and starting between two drags must neither move nor refill anything, or the
        // next step would find another row.
        selector->StopTracking();
        selector->StartTracking();
    }
    EXPECT_EQ(emptied, 0);
    use(3);
    EXPECT_EQ(emptied, 1);

    selector->RemoveImages();
    selector->AssignImages(toys, stage());
    EXPECT_EQ(row(), "01234");
}

TEST_F(ImagesSliderSelectorTest, AnImageStandsOnTheFingerInItsOwnSizeAndSnapsBack) {
    fits = false;
    show(3);
    const Rect slot = seen(toys[1]);
    pull({slot.x + 2, slot.y + 2}, TABLE);
    // The toy was taken near its corner, yet that does not matter: in its own size it starts 100
    // left of the finger and 200 above it.
    EXPECT_TRUE(isNear({seen(toys[1]).x, seen(toys[1]).y}, {300, 100}));
    player.move({400, 1270});
    loop.round();
    // The stage is 1280 high and the banner takes 90, so the toy's lower edge stops at 1190
    // although the finger goes on to 1270.
    EXPECT_NEAR(seen(toys[1]).bottom(), 1190, 1e-6);
    lift();
    EXPECT_TRUE(isNear(seen(toys[1]).centre(), slot.centre()));
    EXPECT_NEAR(toys[1]->width(), slot.width, 1e-6);

    pull(slot.centre(), TABLE);
    // Stopping in the middle of a drag must return the toy to its slot without waiting for the
    // lift.
    selector->StopTracking();
    EXPECT_TRUE(isNear(seen(toys[1]).centre(), slot.centre()));
}

TEST_F(ImagesSliderSelectorTest, MayShareOneScaleAndKeepTheTouchedPoint) {
    settings.useSharedScale = settings.useFingerRelativePositionOnDragStart = true;
    toys = {std::make_shared<Quad>(100, 540), std::make_shared<Quad>(200, 100)};
    show(2);
    // The taller shape sets the scale for both: 540 * 0.25 = 135 fits the ribbon's height of 150.
    EXPECT_EQ(toys[0]->scale(), 0.25);
    EXPECT_EQ(toys[1]->scale(), 0.25);
    pull({seen(toys[1]).x + 5, seen(toys[1]).y + 5}, TABLE);
    // The touched point is 5 pixels inside at scale 0.25, which is 20 pixels in full size. The
    // corner therefore lies at 400 - 20 and 300 - 20.
    EXPECT_TRUE(isNear({seen(toys[1]).x, seen(toys[1]).y}, {380, 280}));
}

TEST_F(ImagesSliderSelectorTest, SlidesByPagesOnlyForASwipeBetweenTheImages) {
    settings.isSlideEnabled = true;
    show(8);
    swipe(600, 300);
    // The last page is filled up from the left, so 8 toys give 34567 and not a page of three.
    EXPECT_EQ(row(), "34567");
    // Neither a swipe of 30 pixels nor a refused drag along the row may turn the page.
    swipe(300, 330);
    fits = false;
    player.drag(seen(toys[3]).centre(), seen(toys[7]).centre());
    run(1.3);
    EXPECT_EQ(row(), "34567");

    fits = true;
    use(5);
    // On the last page the free slot is filled from the other end of the list, by 0. The order is
    // then 1 2 3 4 0 6 7, and its first five show after the swipe back.
    EXPECT_EQ(row(), "34067");
    swipe(300, 600);
    EXPECT_EQ(row(), "12340");
    use(2), use(3);
    // Now 6 and 7 wait on the right: 7 takes the slot of 2, then 6 that of 3. Five toys are left,
    // a single page, so the next swipe changes nothing.
    EXPECT_EQ(row(), "17640");
    swipe(600, 300);
    EXPECT_EQ(row(), "17640");
}

TEST_F(ImagesSliderSelectorTest, AWildChildLeavesAWholePageInItsSlots) {
    settings.isSlideEnabled = true;
    int drags = 0;
    settings.onStartDrag = [&](const DisplayPtr&) { ++drags; };
    fits = false;
    show(8);
    player.wild(60);
    run(1.5);
    EXPECT_GT(drags, 0);
    // Every drop is refused, so whatever the fingers did, one of the two full pages must stand in
    // its slots. The drag count shows that toys were really taken.
    EXPECT_TRUE(row() == "01234" || row() == "34567") << row();
}

}  // namespace
}  // namespace game
