/*
 * Checks the helper functions for random numbers, name order, display objects, coins, platform
 * elements and saved files. Random results are drawn many times or sorted before they are
 * compared, so that chance does not decide the outcome. The display cases compare bounds on a
 * stage of 1080 by 1920, and app_.run moves the time on for tweens and coins. The last two tests
 * build their own app, since they need another platform or storage folder.
 */
#include "framework/base/services/AppOperatingSystems.h"
#include "framework/base/utils/Names.h"
#include "framework/features/coins/Coins.h"
#include "framework/stage/display/Display.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <set>

#include "tests/support/TestApp.h"

namespace game {
namespace {

class UtilsTest : public testing::Test {
protected:
    // Gathers the distinct results of 500 draws. If three values are equally likely, one of them
    // is missed with a chance of (2/3)^500, next to nothing. Rounding to three decimals lets sums
    // such as 1.7 + 1 equal the literals in the expected set.
    static std::set<double> drawn(const std::function<double()>& draw) {
        std::set<double> values;
        for (int i = 0; i < 500; ++i) values.insert(std::round(draw() * 1000) / 1000);
        return values;
    }
    support::TestApp app_{{.stageWidth = 1080, .stageHeight = 1920}};
};

using Values = std::set<double>;

TEST_F(UtilsTest, RandomNumbersStayInTheirRange) {
    using namespace Utils;
    EXPECT_EQ(drawn([] { return RandomRange(0, 2); }), (Values{0, 1, 2}));
    EXPECT_EQ(drawn([] { return RandomRange(0, 2, 1); }), (Values{0, 2}));
    // The steps of 1 count from the lower bound, and the last may pass the upper: 4.7 is drawn
    // although the range ends at 4.2.
    EXPECT_EQ(drawn([] { return RandomRange(1.7, 4.2); }), (Values{1.7, 2.7, 3.7, 4.7}));
    EXPECT_EQ(drawn([] { return RandomRange(0, -1); }), Values{0});
    EXPECT_EQ(drawn([] { return RandomRange(0, 0, 0); }), Values{0}) << "nothing else is left";
    EXPECT_EQ(drawn([] { return RandomRangeUnique(1, 4, {1, 3}); }), (Values{2, 4}));
    // With both numbers excluded one is still returned, the same in each draw.
    EXPECT_EQ(drawn([] { return RandomRangeUnique(1, 2, {1, 2}); }).size(), 1u);
}

TEST_F(UtilsTest, PicksAndShufflesLoseNothing) {
    using namespace Utils;
    auto picked = PickFromRandomRange(3, 1, 3);
    std::sort(picked.begin(), picked.end());
    EXPECT_EQ(picked, (std::vector<double>{1, 2, 3}));
    EXPECT_EQ(PickFromRandomRange(5, 1, 3, true).size(), 5u);

    // From 0 to 8 there are nine indexes; without 0 and 4 seven are left, as many as are asked
    // for, so the result is known but for its order.
    auto indexes = GetRandomIndexes(8, 7, {0, 4});
    std::sort(indexes.begin(), indexes.end());
    EXPECT_EQ(indexes, (std::vector<unsigned>{1, 2, 3, 5, 6, 7, 8}));

    std::vector<int> list{1, 2, 3, 4, 5};
    // Shuffle takes the elements out of the list it is given, while RandomizeArray works in place.
    std::vector<int> shuffled = Shuffle(list);
    EXPECT_TRUE(list.empty());
    RandomizeArray(shuffled);
    std::sort(shuffled.begin(), shuffled.end());
    EXPECT_EQ(shuffled, (std::vector<int>{1, 2, 3, 4, 5}));
}

TEST_F(UtilsTest, NamesAreSortedAsPeopleExpect) {
    // Runs of digits are compared by value, so 2 comes before 10, and the last name holds a number
    // too large for 32 bits. Capital letters come before small ones, which puts B1 before a1.
    std::vector<std::string> names{"img_2", "a1", "img_10", "B1", "img_1", "img_99999999999999"};
    std::sort(names.begin(), names.end(),
              [](const auto& a, const auto& b) { return Utils::SortAlphaNum(a, b) < 0; });
    EXPECT_EQ(names,
              (std::vector<std::string>{"B1", "a1", "img_1", "img_2", "img_10", "img_99999999999999"}));

    const Value::Map map{{std::int64_t{1}, 0}, {std::int64_t{2}, 0}, {std::int64_t{10}, 0}};
    // Number keys come back in the order of their text, so 10 stands before 2.
    const std::vector<Value::Key> keys{std::int64_t{1}, std::int64_t{10}, std::int64_t{2}};
    EXPECT_EQ(Utils::DictionaryKeys(map), keys);
    EXPECT_EQ(Utils::AddLeadingZero(7, 3), "007");
    EXPECT_EQ(Utils::AddLeadingZero(250, 2), "250");
}

TEST_F(UtilsTest, AnotherPivotMovesNothing) {
    Quad quad(50, 50);
    quad.setPlace(100, 100);
    quad.setScale(2, 3);
    const Rect before = quad.bounds();
    Utils::AlignPivots(quad);
    EXPECT_EQ(quad.pivotX(), 25);
    EXPECT_EQ(quad.x(), 150);
    EXPECT_EQ(quad.y(), 175);
    EXPECT_EQ(quad.bounds(), before);
    quad.setRotation(std::numbers::pi / 2);
    quad.setScaleX(-2);
    const Rect turned = quad.bounds();
    Utils::AlignPivots(quad, "right", "top");
    Utils::AlignPivotsXY(quad, 10, 10);
    EXPECT_NEAR(quad.bounds().x, turned.x, 1e-9);
    EXPECT_NEAR(quad.bounds().bottom(), turned.bottom(), 1e-9);
}

TEST_F(UtilsTest, AnotherParentMovesNothing) {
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
    // The mirrored scale and the pivot away from the corner would show a move that carries over
    // just the place.
    thing->setScale(-1, 2);
    thing->setPivot(3, 3);
    far->addChild(thing);

    const Rect before = thing->boundsIn(app_.loop.stage());
    Utils::ChangeParent(thing, *near);
    EXPECT_EQ(thing->parent(), near.get());
    EXPECT_EQ(thing->boundsIn(app_.loop.stage()), before);
}

TEST_F(UtilsTest, ImagesTakeTheSizesTheyAreGiven) {
    const TexturePtr texture = Texture::from(std::make_shared<Bitmap>(20, 10));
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
    // A mask is cloned along with its image, not shared, and keeps its bounds and its inversion.
    const ImagePtr clone = Utils::CloneImage(*stretched);
    EXPECT_EQ(clone->bounds(), stretched->bounds());
    EXPECT_TRUE(clone->maskInverted());
    EXPECT_NE(clone->mask(), stretched->mask());
    EXPECT_EQ(clone->mask()->bounds(), stretched->mask()->bounds());

    std::vector<TexturePtr> digits(10, texture);
    // Each character becomes a child, the dash too, though the list holds just ten textures. Three
    // widths of 28.125 make 84.375.
    const ContainerPtr number = Utils::Number2Image("2-1", digits);
    EXPECT_EQ(number->childCount(), 3);
    EXPECT_EQ(number->width(), 3 * 28.125);
}

TEST_F(UtilsTest, MovementsHaveNames) {
    const Rect rest{100, 100, 40, 40};
    // After a second grow is at 0.9 of its size, 36 of 40 about the centre at 120. pop has its
    // centre on the old corner at 100, reaches 1.1 after a second and ends with its left edge at
    // 80.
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
        // The kind goes through std::string because two char pointers would be compared by
        // address, not by text.
        EXPECT_EQ(bool(tween), one.kind != std::string("none"));
        for (const Rect& expected : {one.atOnce, one.afterASecond, one.afterTwo}) {
            EXPECT_NEAR(quad->bounds().x, expected.x, 0.1) << one.kind;
            EXPECT_NEAR(quad->bounds().y, expected.y, 0.1) << one.kind;
            EXPECT_NEAR(quad->bounds().width, expected.width, 0.1) << one.kind;
            app_.run(1);
        }
        EXPECT_EQ(bool(tween), one.goesOn) << one.kind;
    }
}

TEST_F(UtilsTest, ALineLeadsFromPointToPoint) {
    const Line line({10, 20}, {40, 60}, 6, 0xff0000);
    const Point end = line.matrix() * Point{0, line.ownBounds().height};
    EXPECT_NEAR(end.x, 40, 1e-9);
    EXPECT_NEAR(end.y, 60, 1e-9);
    // Two equal points give no length and no direction, and such a line hides itself.
    EXPECT_FALSE(Line({1, 1}, {1, 1}, 6, 0).visible());
}

TEST_F(UtilsTest, ATreeIsTakenApart) {
    const auto tree = std::make_shared<Container>(), branch = std::make_shared<Container>();
    const auto leaf = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(4, 4)));
    app_.loop.stage().addChild(tree);
    tree->addChild(branch);
    branch->addChild(leaf);
    Utils::Destroy(app_.loop.stage().children().front(), true);
    EXPECT_EQ(app_.loop.stage().childCount(), 0);
    EXPECT_FALSE(leaf->parent() || branch->parent());
    EXPECT_TRUE(leaf->texture()->released());
    Utils::Destroy(nullptr);
}

TEST_F(UtilsTest, CoinsLandAlsoWhenNobodyWaits) {
    const TexturePtr texture = Texture::from(std::make_shared<Bitmap>(4, 4));
    Stage& stage = app_.loop.stage();
    int landed = 0;
    Scope gone{nullptr};
    Utils::AnimateCoin(app_.scope, texture, stage, 0, 0, 100, 100, [&landed] { ++landed; });
    Utils::AnimateCoin(gone, texture, stage, 0, 0, 100, 100, [&landed] { ++landed; });
    // Ending the scope takes away the callback of the second coin but not its flight, so two coins
    // are on the stage halfway, and landed is 1 when both are gone.
    gone.end();
    app_.run(0.5);
    EXPECT_EQ(stage.childCount(), 2);
    EXPECT_NEAR(stage.childAt(0)->bounds().centre().y, 50, 1);
    app_.run(0.6);
    EXPECT_EQ(stage.childCount(), 0);
    EXPECT_EQ(landed, 1);

    Utils::AnimateCoin(app_.scope, texture, stage, 0, 0, 100, 100, [&landed] { ++landed; });
    // A coin taken away early does not call back, so landed stays 1 even after the time of a
    // flight has passed.
    Utils::removeCoins();
    EXPECT_EQ(stage.childCount(), 0);
    app_.run(2);
    EXPECT_EQ(landed, 1);
}

TEST(Platforms, ElementsOfTheOtherOneGo) {
    for (const bool isIOS : {true, false}) {
        support::TestApp app({.manufacturer = isIOS ? "ios" : "linux"});
        // The value is compared with its case: True is kept on Linux and dropped on iOS, just like
        // false. An element without the attribute stays on both.
        const Xml settings = Xml::parse("<s><a is_ios='true'/><b is_ios='false'/><c is_ios='True'/><d/></s>");
        Utils::RemovePlatformSpecificElements(settings);
        std::string left;
        for (const Xml& child : settings.children()) left += child.name();
        EXPECT_EQ(left, isIOS ? "ad" : "bcd");
    }
}

TEST(SavedFiles, GrowInSteps) {
    // Declared before the app that stores in it, so that it is destroyed after the app.
    support::TemporaryFolder folder;
    support::TestApp app({.storage = folder.path, .cache = folder.path / "cache"});
    const std::vector<std::uint8_t> bytes{1, 2, 3, 4, 5};
    // The offsets 0, 2, 4 and 6 write two bytes, two bytes, the one that is left and none. The
    // last lies past the end and still counts as a success.
    for (std::size_t offset = 0; offset < 7; offset += 2) {
        EXPECT_TRUE(Utils::SaveFile("nails/1", bytes, offset, 2, ".png", Folder::storage));
    }
    EXPECT_EQ(std::filesystem::file_size(folder.path / "nails/1.png"), 5u);
    EXPECT_FALSE(Utils::SaveFile("../x", bytes, 0, 5)) << "a failure is told";
}

}  // namespace
}  // namespace game
