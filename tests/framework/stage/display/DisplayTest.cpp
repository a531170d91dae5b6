/*
 * Checks the helpers that place, build, animate and take apart objects of the display tree, mostly
 * by the bounds that come out. Each test gets a fresh app with a stage of 1080 by 1920, where new
 * images are scaled by 1.40625. Objects that need a tree hang on the loop's stage, and app_.run
 * moves the time on for tweens.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "framework/stage/display/Display.h"
#include "framework/stage/display/Line.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

class DisplayTest : public testing::Test {
protected:
    support::TestApp app_{{.stageWidth = 1080, .stageHeight = 1920}};
};

TEST_F(DisplayTest, AnotherPivotMovesNothing) {
    Quad quad(50, 50);
    quad.setPlace(100, 100);
    quad.setScale(2, 3);
    const Rect before = quad.bounds();
    // The pivot goes to the middle, 25 and 25, and the place makes up for it times the scale: x is
    // 100 + 25 * 2 = 150 and y is 100 + 25 * 3 = 175.
    Utils::AlignPivots(quad);
    EXPECT_EQ(quad.pivotX(), 25);
    EXPECT_EQ(quad.x(), 150);
    EXPECT_EQ(quad.y(), 175);
    EXPECT_EQ(quad.bounds(), before);
    // Turned and mirrored, the shift has to go through rotation and sign as well. The cosine of pi
    // / 2 is not exactly 0 in double, so from here the edges are compared with a tolerance.
    quad.setRotation(std::numbers::pi / 2);
    quad.setScaleX(-2);
    const Rect turned = quad.bounds();
    Utils::AlignPivots(quad, "right", "top");
    Utils::AlignPivotsXY(quad, 10, 10);
    EXPECT_NEAR(quad.bounds().x, turned.x, 1e-9);
    EXPECT_NEAR(quad.bounds().bottom(), turned.bottom(), 1e-9);
}

TEST_F(DisplayTest, AnotherParentMovesNothing) {
    const auto far = std::make_shared<Container>(), near = std::make_shared<Container>();
    far->setScale(2);
    far->setPlace(30, 40);
    near->setScale(0.5);
    near->setPlace(-10, 5);
    app_.loop.stage().addChild(far);
    app_.loop.stage().addChild(near);
    const auto thing = std::make_shared<Container>();  // its content starts beside 0
    const auto content = std::make_shared<Quad>(20, 10);
    content->setPlace(7, 9);
    thing->addChild(content);
    thing->setScale(-1, 2);
    thing->setPivot(3, 3);
    far->addChild(thing);

    const Rect before = thing->boundsIn(app_.loop.stage());
    // From scale 2 to 0.5 the own scale must grow fourfold. A place p in the old parent becomes 4p
    // + 80 across, since 30 + 2p = -10 + 0.5q, and 4p + 70 down.
    Utils::ChangeParent(thing, *near);
    EXPECT_EQ(thing->parent(), near.get());
    EXPECT_EQ(thing->boundsIn(app_.loop.stage()), before);
}

TEST_F(DisplayTest, ImagesTakeTheSizesTheyAreGiven) {
    const TexturePtr texture = Texture::from(std::make_shared<Bitmap>(20, 10));
    // Zero stands for a side that is not given. With both missing, 20 by 10 is scaled by 1.40625;
    // with one, the other follows the shape, as 40 * 10 / 20 = 20; with both given, the shape
    // gives way.
    const struct {
        double width, height;
        Rect expected;
    } cases[] = {{0, 0, {1, 2, 28.125, 14.0625}},
                 {40, 0, {1, 2, 40, 20}},
                 {0, 40, {1, 2, 80, 40}},
                 {5, 5, {1, 2, 5, 5}}};
    for (const auto& [width, height, expected] : cases) {
        EXPECT_EQ(Utils::CreateImage(texture, 1, 2, width, height)->bounds(), expected);
    }
    const ImagePtr stretched = Utils::CreateImage(texture, 1, 2, 5, 50);
    stretched->setMask(Utils::CreateImage(texture, 3, 4, 2, 2), true);
    const ImagePtr clone = Utils::CloneImage(*stretched);
    EXPECT_EQ(clone->bounds(), stretched->bounds());
    EXPECT_TRUE(clone->maskInverted());
    EXPECT_NE(clone->mask(), stretched->mask());
    EXPECT_EQ(clone->mask()->bounds(), stretched->mask()->bounds());

    std::vector<TexturePtr> digits(10, texture);
    const ContainerPtr number = Utils::Number2Image("2-1", digits);
    EXPECT_EQ(number->childCount(), 3);
    EXPECT_EQ(number->width(), 3 * 28.125);
}

TEST_F(DisplayTest, MovementsHaveNames) {
    const Rect rest{100, 100, 40, 40};
    const struct {
        const char* kind;
        Rect atOnce, afterASecond, afterTwo;
        bool goesOn;
    } cases[] = {
        {"SlideFromLeft", {0, 100, 40, 40}, rest, rest, false},
        {"slidefromtop", {100, 0, 40, 40}, rest, rest, false},
        {"grow", rest, {102, 102, 36, 36}, rest, true},
        {"pop", {80, 80, 40, 40}, {78, 78, 44, 44}, {80, 80, 40, 40}, false},
        {"none", rest, rest, rest, false},
        {"flip", rest, rest, rest, false},
    };
    for (const auto& one : cases) {
        const auto quad = std::make_shared<Quad>(40, 40);
        quad->setPlace(100, 100);
        const Tween tween = Utils::TweenIt(app_.loop.clock(), app_.scope, *quad, one.kind);
        EXPECT_EQ(bool(tween), one.kind != std::string("none"));
        // The states are read at 0, 1 and 2 seconds, and the tween itself after 3, when one that
        // is over counts as false.
        for (const Rect& expected : {one.atOnce, one.afterASecond, one.afterTwo}) {
            EXPECT_NEAR(quad->bounds().x, expected.x, 0.1) << one.kind;
            EXPECT_NEAR(quad->bounds().y, expected.y, 0.1) << one.kind;
            EXPECT_NEAR(quad->bounds().width, expected.width, 0.1) << one.kind;
            app_.run(1);
        }
        EXPECT_EQ(bool(tween), one.goesOn) << one.kind;
    }
}

TEST_F(DisplayTest, ALineLeadsFromPointToPoint) {
    const Line line({10, 20}, {40, 60}, 6, 0xff0000);
    // The line runs down its own y axis, so the point at its full height, 50 here from 30 and 40,
    // must land on the second point.
    const Point end = line.matrix() * Point{0, line.ownBounds().height};
    EXPECT_NEAR(end.x, 40, 1e-9);
    EXPECT_NEAR(end.y, 60, 1e-9);
    EXPECT_FALSE(Line({1, 1}, {1, 1}, 6, 0).visible());
}

TEST_F(DisplayTest, ATreeIsTakenApart) {
    const auto tree = std::make_shared<Container>(), branch = std::make_shared<Container>();
    const auto leaf = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(4, 4)));
    app_.loop.stage().addChild(tree);
    tree->addChild(branch);
    branch->addChild(leaf);
    // The local pointers keep the three objects alive, so their state can be read after the call.
    Utils::Destroy(app_.loop.stage().children().front(), true);
    EXPECT_EQ(app_.loop.stage().childCount(), 0);
    EXPECT_FALSE(leaf->parent() || branch->parent());
    EXPECT_TRUE(leaf->texture()->released());
    Utils::Destroy(nullptr);
}

}  // namespace
}  // namespace game
