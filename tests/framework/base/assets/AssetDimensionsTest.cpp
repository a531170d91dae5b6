/*
 * Checks the arithmetic that turns design coordinates into places on a stage. Elements are parsed
 * with a scale for each axis and compared number by number, one test passes the scales directly,
 * and the last fits a picture into a scaled rectangle.
 */
#include "framework/base/assets/AssetDimensions.h"

#include <gtest/gtest.h>

#include "framework/base/assets/ImageRect.h"

namespace game {
namespace {

// A phone: wider than the design by 1.40625, higher by 1.5.
constexpr double SCALE_X = 1.40625, SCALE_Y = 1.5;

TEST(AssetDimensions, ElementsBecomeRectanglesOfTheStage) {
    const Stage stage(1080, 1920);
    const std::string bar = "x='0' y='0' width='768' height='100' ";
    // By default the smaller scale sets the size: 100 * 1.40625 = 140.625. The room at the larger
    // one is 100 * 1.5 = 150, and half of the rest, 4.6875, moves y down. extra_scale then doubles
    // the size but not the offset.
    const struct {
        std::string attributes;
        Rect expected;
    } cases[] = {
        {bar, {0, 4.6875, 1080, 140.625}},
        {bar + "extra_scale='2'", {0, 4.6875, 2160, 281.25}},
        {"x='10' y='20' width='100' height='50' scale='x'", {14.0625, 28.125, 140.625, 70.3125}},
        {"x='10' y='20' width='100' height='50' scale='y'", {15, 30, 150, 75}},
        {"x='10' y='20' width='100' height='50' scale='off'", {10, 20, 100, 50}},
        {"x='10' y='20' scale='off' align='scale_y_pos'", {10, 30, 0, 0}},
        {bar + "scale_height='y'", {0, 4.6875, 1080, 150}},
        {bar + "align='bottom'", {0, 1920 - 140.625, 1080, 140.625}},
        {bar + "align='right_top' scale='off'", {312, 0, 768, 100}},
        {bar + "align='right_bottom' scale='off'", {312, 1820, 768, 100}},
        {bar + "align='fill_bottom' scale='off'", {0, 1820, 1080, 100}},
        {bar + "align='fill_middle' scale='off'", {0, 0, 1080, 100}},
        {bar + "align='fill' scale_width='x'", {0, 0, 1080, 1920}},
    };
    for (const auto& [attributes, expected] : cases) {
        AssetDimensions dim;
        dim.InitFromXml(Xml::parse("<a " + attributes + "/>"), SCALE_X, SCALE_Y, stage);
        EXPECT_DOUBLE_EQ(dim.x, expected.x) << attributes;
        EXPECT_DOUBLE_EQ(dim.y, expected.y) << attributes;
        EXPECT_DOUBLE_EQ(dim.width, expected.width) << attributes;
        EXPECT_DOUBLE_EQ(dim.height, expected.height) << attributes;
    }
    // Values are matched with case, and off is accepted for scale but not for scale_width.
    for (const char* wrong : {"scale='z'", "scale_width='off'", "align='Fill'"}) {
        AssetDimensions dim;
        EXPECT_THROW(dim.InitFromXml(Xml::parse("<a " + std::string(wrong) + "/>"), 1, 1, stage), Error);
    }
}

TEST(AssetDimensions, AWiderStageCentresAcross) {
    // The size takes the smaller scale, 2, so the width is 400 in a room of 200 * 3 = 600. x is
    // 100 * 3 plus half of the 200 left over.
    const AssetDimensions dim = AssetDimensions::CreateScaledDim(100, 10, 200, 50, 3, 2);
    EXPECT_TRUE(dim.isEqual(AssetDimensions(400, 20, 400, 100)));
    EXPECT_EQ(dim.scale(), 2);
}

TEST(ImageRect, FitsWithoutDistortion) {
    Quad image(100, 50);
    const ImageRect rect(10, 10, 40, 60);
    rect.InsertImage(image, 2);
    // The scaled rectangle is 20, 20, 80, 120. Its width allows 80 / 100 = 0.8, so the height is
    // 40 and y is 20 + (120 - 40) / 2 = 60. At the bottom y becomes 20 + 120 - 40 = 100.
    EXPECT_EQ(image.bounds(), (Rect{20, 60, 80, 40}));
    rect.InsertImage(image, 2, ImageRect::HORIZINTAL_CENTER, ImageRect::VETRICAL_BOTTOM);
    EXPECT_EQ(image.y(), 100);
    EXPECT_THROW(rect.InsertImage(image, 1, 0), Error);
}

}  // namespace
}  // namespace game
