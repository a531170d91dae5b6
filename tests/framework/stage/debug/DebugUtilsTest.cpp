/*
 * Drives the keyboard inspector of a stage and reads what it shows or copies. Touching or hovering
 * selects an object; keys then outline it, list the tree, copy a layout line, make objects
 * draggable, reset sizes or stop movements. Pages lie in the layer over the stage, where the
 * helpers look for them. The last two tests start whole games to see that such tools appear under
 * a debugger and not without one.
 */
#include "framework/stage/debug/DebugUtils.h"

#include <gtest/gtest.h>

#include "engine/effects/Scroller.h"
#include "framework/app/start/GameLoader.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

/// A phone of half the design's size, on which everything is half as big.
struct DebugUtilsTest : testing::Test {
    support::TestApp app{{.stageWidth = 384, .stageHeight = 640}};
    DebugUtils inspector;
    std::shared_ptr<Container> box = std::make_shared<Container>();
    ImagePtr car = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(40, 20)));

    DebugUtilsTest() {
        car->name = "car";
        car->setPlace(100, 50);
        box->addChild(car);
        app.loop.stage().addChild(box);
        inspector.Start();
        inspector.Start();
    }
    void press(char letter, bool control = false) {
        app.loop.key({.code = letter, .control = control});
        app.loop.round();
    }
    // Press and lift get a round each, so that they arrive as two phases of one touch.
    void touch(double x, double y) {
        app.loop.press(x, y);
        app.loop.round();
        app.loop.lift();
        app.loop.round();
    }
    std::string clipboard() {
        press('C', true);
        return app.loop.outside().clipboard();
    }
    /// The text on the topmost page.
    std::string text() {
        // Needs an open page: back() of an empty list is undefined, and the casts are unchecked.
        const auto page = std::static_pointer_cast<Container>(app.loop.stage().over().children().back());
        return std::static_pointer_cast<TextField>(page->childAt(1))->text();
    }
};

}  // namespace

TEST_F(DebugUtilsTest, CopiesWhatWasTouchedAsALayoutLine) {
    press('C');
    EXPECT_EQ(app.loop.outside().clipboard(), "");
    EXPECT_EQ(clipboard(), "no object is selected :(");
    press('B');
    EXPECT_EQ(app.loop.stage().over().childCount(), 0);
    touch(110, 60);
    // Pixels of the half-size phone are doubled back to the design: 100, 50, 40 and 20 become 200,
    // 100, 80 and 40.
    EXPECT_EQ(clipboard(), R"(<Image name="car" x="200" y="100"  width="80" height="40"/>)");
}

TEST_F(DebugUtilsTest, ShowsWhatLiesUnderAFinger) {
    press('I');
    EXPECT_TRUE(text().starts_with("Child Count: 3\n\n\nR: "));
    box->touchable = false;
    touch(110, 60);
    EXPECT_NE(text().find("Active Touch: \nStage, loc"), std::string::npos);
    // Four blanks for each level: the stage has none, the box four, the car eight.
    EXPECT_NE(text().find("        Image(car), loc(100.00, 50.00), scale(1.00, 1.00), dims(40.00, 20.00)\n"),
              std::string::npos);
    EXPECT_NE(text().find("    Container - touchable(false), loc"), std::string::npos);
    press('I');
    EXPECT_EQ(app.loop.stage().over().childCount(), 0);
}

TEST_F(DebugUtilsTest, OutlinesWhatWasTouchedThenWhatHoldsIt) {
    const auto row = std::make_shared<Scroller>(200, 100, Scroller::Direction::horizontal);
    row->setPlace(0, 300);
    row->addItem(std::make_shared<Quad>(50, 50));
    app.loop.stage().addChild(row);
    press('B');
    app.loop.hover(110, 60);
    app.loop.round();
    app.loop.hoverNowhere();
    app.loop.round();
    press('B');
    EXPECT_TRUE(text().starts_with("        Image(car)"));
    press('B');
    EXPECT_TRUE(text().starts_with("    Container, "));
    // A new touch starts from what it hits, not from the container that the last B had climbed to.
    touch(10, 350);
    press('B');
    EXPECT_TRUE(text().starts_with("    Scroller, "));
    EXPECT_EQ(app.loop.stage().over().childCount(), 1);
}

TEST_F(DebugUtilsTest, MakesObjectsDraggableStillAndOfTheirOwnSize) {
    press('T');
    app.loop.press(110, 60);
    app.loop.round();
    app.loop.move(130, 60);
    app.loop.round();
    app.loop.lift();
    app.loop.round();
    EXPECT_EQ(car->x(), 120);
    press('T');
    EXPECT_FALSE(car->touched.heard());

    car->setWidth(7);
    car->setHeight(0);
    // With true just the side of 0 is restored, to half the texture's 20, and the width of 7
    // stays. R restores both, to 20 by 10.
    inspector.ResetDims(box, true);
    EXPECT_EQ(car->bounds(), (Rect{120, 50, 7, 10}));
    press('R');
    EXPECT_EQ(car->bounds(), (Rect{120, 50, 20, 10}));

    app.loop.clock().tween(app.scope, *car, 1).x(0);
    // Without this the tween would have moved the car well away from 120 by the time of the check.
    press('J');
    app.run(0.5);
    EXPECT_EQ(car->x(), 120);
}

TEST(DebugUtils, IsThereOnlyUnderADebugger) {
    for (const bool debugger : {false, true}) {
        Loop loop{{.device = {.debugger = debugger, .application = support::TestApp::folder()}}};
        AppInput input = support::TestApp::input();
        input.gameClass = [](const Xml& data, GameInfo& info) {
            return std::make_shared<support::TestGame>(info, data);
        };
        const GameLoader loader(input, 1, {}, Orientation::portait, AppDevelopers::VELNOR);
        const auto shown = [&loader] { return loader.root().game() && loader.root().game()->CurrentScene(); };
        // The number of rounds a start takes is not fixed; the limit of 900 makes a game without a
        // scene fail instead of hang.
        for (int i = 0; i < 900 && !shown(); ++i) loop.round();
        ASSERT_TRUE(shown());
        loop.key({.code = 'C', .control = true});
        loop.round();
        EXPECT_EQ(loop.outside().clipboard(), debugger ? "no object is selected :(" : "");
    }
}

TEST(StatisticsDisplay, IsThereOnceUnderADebuggerAndNeverWithout) {
    for (const bool debugger : {false, true}) {
        support::GameApp app({.debugger = debugger});
        app.start();
        app.visit(support::TestGame::garden);
        app.run(0.6);
        std::vector<std::string> shown;
        for (const DisplayPtr& child : app.loop.stage().over().children()) {
            // Collects what it finds instead of stopping at the first, so that a second display
            // would be noticed.
            if (child->name == "statistics") shown.push_back(static_cast<TextField&>(*child).text());
        }
        ASSERT_EQ(shown.size(), debugger ? 1u : 0u);
        for (const std::string& text : shown) EXPECT_TRUE(text.ends_with(" MB")) << text;
    }
}

}  // namespace game
