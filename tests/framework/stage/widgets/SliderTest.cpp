#include "framework/stage/widgets/Slider.h"

#include <gtest/gtest.h>

#include <sstream>

#include "framework/stage/pictures/AtlasLoader.h"
#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace game {
namespace {

/// Its track goes from 100 to 500.
struct Sliding : testing::Test {
    Sliding() {
        sheet.Load(app.scope);
        app.run(0.5);
        slider = std::make_shared<Slider>(
            sheet.AtlasTextureFromName("volume_line"), sheet.AtlasTextureFromName("volume_dot"),
            [this](double value) { heard += "done " + textFrom(value) + ", "; },
            [this](double value) { heard += textFrom(value) + ", "; });
        slider->setPlace(100, 100);
        app.loop.stage().addChild(slider);
    }

    support::TestApp app;
    AtlasLoader sheet{"dialogs"};
    std::ostringstream out;
    tools::Player player{app.loop, out};
    std::shared_ptr<Slider> slider;
    std::string heard;
};

TEST_F(Sliding, TheKnobComesUnderTheFingerAndStaysOnTheTrack) {
    slider->SetValue(1);  // a drag ends the glide
    player.press({400, 105});
    for (double x : {700, 20, 200}) player.move({x, 400});
    app.run(0.5);
    player.lift();
    player.tap(Point{450, 130});
    EXPECT_EQ(heard, "1, 0, 0.25, done 0.25, done 0.25, ");
    EXPECT_EQ(slider->x(), 100);
}

TEST_F(Sliding, AValueFromCodeGlidesInSilence) {
    slider->SetValue(1.5);
    app.run(0.15);
    EXPECT_NEAR(slider->value(), 0.5, 0.01);
    slider->SetValue(-0.2);
    app.run(0.15);
    EXPECT_NEAR(slider->value(), 0.25, 0.01);
    app.run(0.15);
    EXPECT_EQ(slider->value(), 0);
    EXPECT_EQ(heard, "");
}

TEST_F(Sliding, ATouchDuringAGlideTellsWhereItEnds) {
    slider->SetValue(0.75);
    player.tap(Point{120, 130});
    EXPECT_EQ(heard, "done 0.75, ");
    app.run(0.3);
    EXPECT_EQ(slider->value(), 0.75);
}

TEST_F(Sliding, StretchingLeavesTheKnobAlone) {
    slider->setWidth(2 * slider->width());
    slider->setHeight(3 * slider->height());
    const Rect track = slider->childAt(0)->boundsIn(app.loop.stage());
    const Rect knob = slider->childAt(1)->boundsIn(app.loop.stage());
    EXPECT_NEAR(track.width, 800, 1e-6);
    EXPECT_NEAR(knob.width, 60, 1e-6);
    EXPECT_NEAR(knob.height, 60, 1e-6);
}

TEST(SliderOnAnyStage, ItKeepsItsShape) {
    std::vector<double> shapes;
    for (const double width : {320, 768, 1536}) {
        support::TestApp app({.stageWidth = width, .stageHeight = width * 5 / 3});
        AtlasLoader sheet{"dialogs"};
        sheet.Load(app.scope);
        app.run(0.5);
        const TexturePtr dot = sheet.AtlasTextureFromName("volume_dot");  // a track as high as the knob
        const auto slider = std::make_shared<Slider>(dot, dot, nullptr, nullptr);
        shapes.push_back(slider->width() / slider->height());
        EXPECT_NEAR(shapes.back(), shapes.front(), 1e-6) << width;
    }
}

}  // namespace
}  // namespace game
