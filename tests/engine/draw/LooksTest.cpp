#include <gtest/gtest.h>

#include "engine/display/Filter.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "engine/host/Loop.h"
#include "tests/support/Colours.h"

namespace engine {
namespace {

/// Masks and filters over red squares on a white stage.
class LooksTest : public testing::Test {
protected:
    std::shared_ptr<Container> square(double x, double y, double size) {
        auto group = std::make_shared<Container>();
        group->setPlace(x, y);
        group->addChild(std::make_shared<Quad>(size, size, red));
        loop_.stage().addChild(group);
        return group;
    }
    static DisplayPtr plain(double x, double y, double size) {
        auto mask = std::make_shared<Quad>(size, size);
        mask->setPlace(x, y);
        return mask;
    }
    /// A picture of which only the left half is there, faintly.
    static DisplayPtr byAlpha(double x, double y, int size, double threshold = 0.3) {
        auto shape = std::make_shared<Bitmap>(size, size);
        shape->copy(Bitmap(size / 2, size, 0x60ffffff), {0, 0, double(size), double(size)}, 0, 0);
        auto mask = std::make_shared<Image>(Texture::from(shape));
        mask->setMaskThreshold(threshold);
        mask->setPlace(x, y);
        return mask;
    }
    /// Which of the points are red, as in "x.x".
    std::string redAt(std::initializer_list<Point> points) {
        const BitmapPtr picture = loop_.picture();
        std::string found;
        for (const Point point : points) found += looksLike(picture, point, red) ? 'x' : '.';
        return found;
    }

    Loop loop_{{.device = {.stageWidth = 100, .stageHeight = 60}, .screen = Screen::invisible}};
};

TEST_F(LooksTest, OneMask) {
    const struct {
        const char* what;
        DisplayPtr mask;
        bool inverted;
        const char* seen;  // left, right and below in the square
    } cases[] = {
        {"plain", plain(0, 0, 20), false, "x.."},
        {"plain, inverted", plain(0, 0, 20), true, ".xx"},
        {"by alpha", byAlpha(0, 0, 40), false, "x.x"},
        {"by alpha, inverted", byAlpha(0, 0, 40), true, ".x."},
        {"too faint for its threshold", byAlpha(0, 0, 40, 0.5), false, "..."},
    };
    auto group = square(10, 10, 40);
    for (const auto& one : cases) {
        one.mask->setAlpha(0);
        one.mask->setVisible(false);
        group->setMask(one.mask, one.inverted);
        EXPECT_EQ(redAt({{15, 15}, {45, 15}, {15, 45}}), one.seen) << one.what;
    }
    group->setMask(nullptr);
    EXPECT_EQ(redAt({{15, 15}, {45, 15}, {15, 45}}), "xxx");
}

TEST_F(LooksTest, MasksWithinEachOther) {
    // Along a row: both shapes cover the left half of their own 40 pixels.
    auto outer = square(0, 0, 40);
    outer->removeChildren();
    auto inner = square(10, 0, 40);
    outer->addChild(inner);
    auto after = std::make_shared<Quad>(40, 5, red);
    after->setPlace(0, 50);
    loop_.stage().addChild(after);
    const auto seen = [this] { return redAt({{5, 5}, {15, 5}, {25, 5}, {45, 5}, {30, 52}}); };

    outer->setMask(byAlpha(0, 0, 40));
    inner->setMask(byAlpha(0, 0, 40));
    EXPECT_EQ(seen(), ".x..x");
    inner->setMask(byAlpha(0, 0, 20), true);
    EXPECT_EQ(seen(), "....x") << "15 is cut out, 25 lies outside the outer one";
    inner->setMask(plain(0, 0, 8));
    EXPECT_EQ(seen(), ".x..x");
    outer->setMask(byAlpha(0, 0, 40), true);
    inner->setMask(byAlpha(0, 0, 40));
    EXPECT_EQ(seen(), "..x.x");
}

TEST_F(LooksTest, AMaskOnTheTreeServesSeveral) {
    auto left = square(0, 0, 40), right = square(50, 0, 40);
    DisplayPtr window = plain(30, 10, 30);
    loop_.stage().addChild(window);
    left->setMask(window);
    right->setMask(window);
    const auto seen = [this] { return redAt({{10, 20}, {35, 20}, {55, 20}, {80, 20}}); };
    EXPECT_EQ(seen(), ".xx.");
    window->setX(0);
    EXPECT_EQ(seen(), "x...");
    left->setMask(nullptr);
    right->setMask(nullptr);
    EXPECT_FALSE(looksLike(loop_.picture(), {10, 20}, red)) << "a plain one is seen again";
}

TEST_F(LooksTest, ColoursOfAWholeGroup) {
    const FilterPtr half = Filter::tint(blue, 0.5);
    auto group = square(0, 0, 40);
    auto inner = square(0, 0, 20);
    group->addChild(inner);
    group->setFilter(half);
    EXPECT_TRUE(looksLike(loop_.picture(), {30, 30}, 0x800080));
    inner->setFilter(Filter::tint(0x00ff00, 1));
    EXPECT_TRUE(looksLike(loop_.picture(), {10, 10}, 0x008080)) << "the inner one first";
    inner->setMask(byAlpha(0, 0, 20));
    EXPECT_TRUE(looksLike(loop_.picture(), {15, 10}, 0x800080));
    group->setAlpha(0.5);
    EXPECT_TRUE(looksLike(loop_.picture(), {30, 30}, 0xc080c0)) << "alpha is kept";

    auto other = square(50, 0, 40);
    other->setFilter(half);
    EXPECT_EQ(group->filter(), nullptr) << "a filter belongs to one object";
    EXPECT_TRUE(looksLike(loop_.picture(), {60, 10}, 0x800080));
    other->setFilter(Filter::saturation(-1));
    EXPECT_TRUE(looksLike(loop_.picture(), {60, 10}, 0x4c4c4c));
}

TEST_F(LooksTest, GlowsShadowsAndBlurs) {
    auto group = square(30, 20, 20);
    const FilterPtr glow = Filter::glow(blue, 10, 1);
    group->setFilter(glow);
    EXPECT_TRUE(looksLike(loop_.picture(), {28.5, 30}, blue));
    EXPECT_TRUE(looksLike(loop_.picture(), {35, 30}, red));
    EXPECT_TRUE(looksLike(loop_.picture(), {15, 30}, white));
    glow->setAlpha(0);
    EXPECT_TRUE(looksLike(loop_.picture(), {28.5, 30}, white));

    const FilterPtr grey = Filter::saturation(-1);
    grey->setNext(Filter::glow(blue, 10, 1));
    group->setFilter(grey);
    EXPECT_TRUE(looksLike(loop_.picture(), {28.5, 30}, blue)) << "the glow comes after the grey";
    EXPECT_TRUE(looksLike(loop_.picture(), {35, 30}, 0x4c4c4c));

    group->setFilter(Filter::shadow());
    for (const Point point : {Point{51, 35}, Point{45, 41}})
        EXPECT_TRUE(looksLike(loop_.picture(), point, 0xa0a0a0)) << point.x;
    for (const Point point : {Point{28, 35}, Point{35, 18}})
        EXPECT_TRUE(looksLike(loop_.picture(), point, white)) << point.x;
    EXPECT_TRUE(looksLike(loop_.picture(), {49, 39}, red));

    group->setFilter(Filter::blur(2, 2));
    EXPECT_TRUE(looksLike(loop_.picture(), {30, 30}, 0xff7575)) << "half at its edge";
}

TEST_F(LooksTest, FiltersAndMasksWithinEachOther) {
    // Red from 0 to 40, of which each mask leaves the left half.
    auto group = square(0, 10, 40);
    auto inner = square(0, 0, 40);
    group->addChild(inner);
    const auto seen = [this] { return redAt({{10, 30}, {30, 30}, {50, 30}}); };
    group->childAt(0)->setVisible(false);
    group->setFilter(Filter::glow(red, 0));
    inner->setMask(byAlpha(0, 0, 40));
    EXPECT_EQ(seen(), "x..") << "a mask in a glowing group";

    inner->setMask(nullptr);
    inner->setFilter(Filter::glow(red, 100, 5));
    group->setFilter(nullptr);
    EXPECT_EQ(seen(), "xxx");
    group->setMask(byAlpha(0, 0, 40));
    EXPECT_EQ(seen(), "x..") << "a mask cuts the glow, too";
    loop_.loseGraphics();
    EXPECT_EQ(seen(), "x..") << "after the context was lost";
}

}  // namespace
}  // namespace engine
