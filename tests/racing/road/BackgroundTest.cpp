/*
 * Rolls a road of two pages past the screen and checks how a route is counted, ended, paused and
 * broken off. The fixture loads the race sheet first; show() then loads what the level needs,
 * gives it an atlas and puts its pages on layer_. From there the tests move the road by calling
 * AdvanceTime themselves, and pages_ counts the pages that the road reports as completed.
 * StartMoving takes the length of the route in pages and a callback for its end.
 */
#include "racing/road/Background.h"

#include <gtest/gtest.h>

#include "framework/stage/pictures/AtlasLoader.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

constexpr double ROUND = 0.016;

// Here dy_change_per_frame works as the seconds that one page takes: with 2, a screen 1280 high
// moves at 640 a second.
const char* const LEVEL = R"(
    <background dy_change_per_frame="2" finishline_start_x="184" routes_x_cord="290,477">
        <page_positioner><object name="ground" image="ground_1.png" align="fill"/></page_positioner>
        <page_positioner><object name="ground" image="ground_2.png" align="fill"/></page_positioner>
    </background>)";

class BackgroundTest : public testing::Test {
protected:
    explicit BackgroundTest(Device device = {}) : app_(std::move(device)) {
        sheet_.Load(app_.scope);
        // The sheet loads over several rounds, and show() and finishLines() need its atlas, so no
        // test starts before it is there.
        app_.waitFor([this] { return sheet_.Atlas() != nullptr; });
        app_.loop.stage().addChild(layer_);
    }

    // The road reports pages to this fixture through the captured this, so it must not outlive the
    // test.
    std::unique_ptr<Background> load(const Xml& xml) {
        auto road = std::make_unique<Background>(xml, [this] { ++pages_; });
        bool loaded = false;
        road->needs().Load(app_.scope, [&loaded] { loaded = true; });
        EXPECT_TRUE(app_.waitFor([&loaded] { return loaded; }));
        return road;
    }
    std::unique_ptr<Background> show(const Xml& xml) {
        auto road = load(xml);
        // A level that names its own sheet has an atlas after loading and keeps it; the others get
        // the shared one.
        if (!road->Atlas()) road->SetAtlas(sheet_.Atlas());
        road->AddPagesObjects(*layer_);
        return road;
    }

    Container& page(int index) const { return static_cast<Container&>(*layer_->childAt(index)); }
    // Finds the line by its texture, adding 1 for each match. The casts are unchecked, so it may
    // be used only while everything on the pages is an image.
    int finishLines() const {
        int count = 0;
        for (const DisplayPtr& shown : layer_->children())
            for (const DisplayPtr& object : static_cast<Container&>(*shown).children())
                count += static_cast<Image&>(*object).texture() == sheet_.Atlas()->texture("finish_line");
        return count;
    }

    support::TestApp app_;
    mutable AtlasLoader sheet_{"race", false, true, "0"};
    ContainerPtr layer_ = std::make_shared<Container>();
    int pages_ = 0;
};

class TallBackgroundTest : public BackgroundTest {
protected:
    TallBackgroundTest() : BackgroundTest({.stageWidth = 1152, .stageHeight = 2560}) {}
};

// Fifty pages of 2 seconds bring the finish line after 100 seconds, and one more page carries it
// into view, so the end is told at 102 seconds with 51 pages completed.
TEST_F(BackgroundTest, TheRouteEndsOnTheFinishLinesPage) {
    const auto road = show(Xml::parse(LEVEL));
    int ends = 0;
    road->StartMoving(50, [&ends] { ++ends; });
    int steps = 0;
    while (finishLines() == 0 && steps < 10'000) road->AdvanceTime(ROUND), ++steps;
    EXPECT_NEAR(steps * ROUND, 100, ROUND);
    EXPECT_EQ(pages_, 50);
    // The page with the smaller y is the upper one, which comes into view next and so carries the
    // finish line.
    Container& last = page(page(0).y() < page(1).y() ? 0 : 1);
    EXPECT_EQ(last.childAt(1)->x(), 184);
    EXPECT_EQ(last.childAt(1)->y(), 120);

    while (ends == 0 && steps < 10'000) road->AdvanceTime(ROUND), ++steps;
    EXPECT_NEAR(steps * ROUND, 102, ROUND);
    EXPECT_EQ(pages_, 51);
    EXPECT_EQ(last.y(), 0);
    // One page fills the screen at 0 and the other waits right above it at -1280, whichever of
    // them is the last.
    EXPECT_EQ(page(0).y() + page(1).y(), -1280);

    road->Resume();  // there is nothing left
    // This is 4.8 seconds, time for more than two pages if the road still moved.
    for (int i = 0; i < 300; ++i) road->AdvanceTime(ROUND);
    EXPECT_EQ(last.y(), 0);
    EXPECT_EQ(ends, 1);
}

// New elements are allowed while more than 3 pages are left and the road moves, so here at 5 and
// 4. Each pass stops for 2 seconds, in which no page may be counted, and then resumes for one
// page. The pass with 0 left is the page of the finish line, which ends the route.
TEST_F(BackgroundTest, ABreakKeepsTheRoute) {
    const auto road = show(Xml::parse(LEVEL));
    EXPECT_FALSE(road->NewElementsAllowed()) << "it does not move yet";
    bool over = false;
    road->StartMoving(5, [&over] { over = true; });
    for (const int left : {5, 4, 3, 2, 1, 0}) {
        EXPECT_EQ(road->NewElementsAllowed(), left > 3);
        road->StopMoving();
        EXPECT_FALSE(road->NewElementsAllowed());
        road->AdvanceTime(2);
        EXPECT_EQ(pages_, 5 - left);
        road->Resume();
        road->AdvanceTime(2);
        EXPECT_EQ(pages_, 6 - left);
    }
    EXPECT_TRUE(over);
}

// A route of one page shows its finish line after 2 seconds and is then broken off. Adding the
// pages again must put them back to 0 and -1280 without the line, both when they were removed
// before and when the old ones still lie on the layer.
TEST_F(BackgroundTest, ARaceThatWasBrokenOffLeavesNoFinishLine) {
    const auto road = show(Xml::parse(LEVEL));
    for (const bool cleared : {true, false}) {
        road->StartMoving(1, nullptr);
        road->AdvanceTime(2);
        EXPECT_EQ(finishLines(), 1);
        road->StopMoving();
        if (cleared) road->RemovePagesObjects();
        EXPECT_EQ(layer_->childCount(), cleared ? 0 : 2);
        road->SetAtlas(sheet_.Atlas());
        road->AddPagesObjects(*layer_);
        EXPECT_EQ(finishLines(), 0);
        EXPECT_EQ(page(0).childCount(), 1);
        EXPECT_EQ(page(0).y(), 0);
        EXPECT_EQ(page(1).y(), -1280);
    }
}

TEST_F(TallBackgroundTest, ItsMeasuresFollowTheScreen) {
    const auto road = show(Xml::parse(LEVEL));
    // The screen is 1152 wide instead of 768, so the lanes are scaled by 1.5: 290 becomes 435 and
    // 477 becomes 715.5. FinishLineStartX() keeps the value of the level, and the scaling shows in
    // the bounds of the picture, where 184 has become 276.
    EXPECT_EQ(road->LanesCenter(), (std::vector{435.0, 715.5}));
    EXPECT_EQ(road->FinishLineStartX(), 184);
    EXPECT_EQ(road->ObstaclePrefix(), "obs_");
    EXPECT_EQ(road->Speed(), 1280) << "two seconds a page";
    road->SetDyChangePerFrame(0.5);
    // A page of 2560 in half a second makes 5120 a second.
    EXPECT_EQ(road->Speed(), 5120);
    EXPECT_EQ(road->DyChangePerFrame(), 0.5);

    const Rect ground = page(0).bounds();
    EXPECT_EQ(ground, (Rect{0, 0, 1152, 2560}));
    road->StartMoving(1, nullptr);
    // At the new speed half a second is one whole page, enough for a route of 1 to bring its
    // finish line.
    road->AdvanceTime(0.5);
    const DisplayPtr finish = page(0).childAt(1);
    EXPECT_EQ(finish->bounds(), (Rect{276, 255, 600, 90}));
}

TEST_F(BackgroundTest, ALevelMayBringASheetAndASound) {
    const Xml xml = Xml::parse(R"(
        <background spritesheet_path="race" obs_prefix="car_" finishline_start_x="184" routes_x_cord="290,477"
                    bg_sound_effect="true">
            <bg_sound_effect file="audio/race_bird.mp3" volume="0.5"/>
            <page_positioner>
                <object name="ground" image="ground_1.png" align="fill"/>
                <object name="magnet" x="10" y="20" width="50" height="80" fill="false"/>
            </page_positioner>
            <page_positioner><object name="ground" image="ground_2.png" align="fill"/></page_positioner>
        </background>)");
    const auto road = show(xml);
    EXPECT_EQ(road->ObstaclePrefix(), "car_");
    ASSERT_EQ(page(0).childCount(), 2);
    // The picture keeps its shape because fill is false: it becomes 50 x 50 and is centred in the
    // height of 80, so its y is 20 + (80 - 50) / 2 = 35.
    EXPECT_EQ(page(0).childAt(1)->bounds(), (Rect{10, 35, 50, 50}));

    app_.info->soundMngr().LoadGlobalSounds(app_.scope);
    app_.run(0.1);
    road->PlaySoundEffect();
    EXPECT_EQ(app_.loop.sounds().playing().size(), 1u);
    // Taking the pages away also has to stop the sound of the level, or it would play on after the
    // race.
    road->RemovePagesObjects();
    EXPECT_EQ(app_.loop.sounds().playing().size(), 0u);

    EXPECT_TRUE(road->Atlas()) << "it stays for the next race";
    road->SetAtlas(sheet_.Atlas());
    EXPECT_EQ(road->Atlas(), sheet_.Atlas());
}

}  // namespace
}  // namespace game
