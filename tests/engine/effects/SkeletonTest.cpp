#include "engine/effects/Skeleton.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/host/Loop.h"

namespace engine {

namespace {

/// A man of two bones: a body 20 wide and 40 high, and on its top an arm that points to the right.
struct SkeletonTest : testing::Test {
    Loop loop{{}};
    Scope life{nullptr};
    AtlasPtr pictures = std::make_shared<Atlas>(Texture::from(std::make_shared<Bitmap>(100, 100, 0xffffffff)),
                                                Value::fromJson(R"({"SubTexture": [
            {"name": "body", "x": 0, "y": 0, "width": 20, "height": 40},
            {"name": "arm", "x": 20, "y": 0, "width": 30, "height": 4},
            {"name": "glove", "x": 60, "y": 0, "width": 30, "height": 10}]})"));

    static SkeletonDataPtr data(const std::string& movements) {
        return std::make_shared<SkeletonData>(Value::fromJson(R"({
            "bones": [{"name": "body"}, {"name": "arm", "parent": "body", "y": -40},
                      {"name": "hand", "parent": "arm", "x": 30, "ownSize": true}],
            "slots": [{"name": "body", "pivot": [0.5, 1]}, {"name": "arm", "pivot": [0, 0.5]},
                      {"name": "hand", "picture": "", "pivot": [0, 0.5]}],
            "movements": {)" + movements + "}}"));
    }
    SkeletonPtr shown(const std::string& movements) {
        const auto figure = std::make_shared<Skeleton>(data(movements), pictures);
        loop.stage().addChild(figure);
        return figure;
    }
    void seconds(double time) {
        for (int i = 0; i < std::lround(time * 60); ++i) loop.round();
    }
};

void expectRect(const Rect& found, const Rect& wanted) {
    EXPECT_NEAR(found.x, wanted.x, 0.01);
    EXPECT_NEAR(found.y, wanted.y, 0.01);
    EXPECT_NEAR(found.width, wanted.width, 0.01);
    EXPECT_NEAR(found.height, wanted.height, 0.01);
}

}  // namespace

TEST_F(SkeletonTest, StandsAtRestWithEachPictureOnItsBone) {
    const auto figure = shown("");
    expectRect(figure->picture("body")->boundsIn(*figure), {-10, -40, 20, 40});
    expectRect(figure->picture("arm")->boundsIn(*figure), {0, -42, 30, 4});
    expectRect(figure->bounds(), {-10, -42, 40, 42});
    EXPECT_EQ(figure->slotNames(), (std::vector<std::string>{"body", "arm", "hand"}));
}

TEST_F(SkeletonTest, AMovementTakesTheWaysOfOthersAndItsOwnWin) {
    const auto figure = shown(R"(
        "gloved": {"slots": {"hand": {"picture": ["glove"]}}},
        "lift": {"seconds": 1, "bones": {"arm": {"turn": [0, 90]}, "body": {"x": [0, 50]}}},
        "both": {"with": ["lift", "gloved"], "bones": {"body": {"x": [0, 10]}}})");
    EXPECT_EQ(figure->play("both", 1)->totalTime, 1);
    seconds(1);
    expectRect(figure->picture("hand")->boundsIn(*figure), {5, -10, 10, 30});
    EXPECT_THROW(data(R"("both": {"with": ["lift"]})"), Error);
}

TEST_F(SkeletonTest, PlaysSomeTimesWhileItIsOnTheStageAndTellsItsEndOnce) {
    const auto figure = shown(R"("lift": {"seconds": 1, "bones": {"arm": {"turn": [0, 90]}}})");
    std::string told;
    figure->completed.listen(life, [&told](Skeleton& one) { told += one.playing() ? "plays " : "stands "; });
    const auto playing = figure->play("lift", 2);
    EXPECT_EQ(playing->totalTime, 1);
    seconds(0.5);
    const double slant = std::sqrt(0.5);  // half way up
    expectRect(figure->picture("arm")->boundsIn(*figure),
               {-2 * slant, -40 - 2 * slant, 34 * slant, 34 * slant});
    figure->removeFromParent();
    seconds(5);
    loop.stage().addChild(figure);
    seconds(1.4);
    EXPECT_TRUE(playing->isPlaying);
    EXPECT_EQ(told, "");
    seconds(0.2);
    EXPECT_FALSE(playing->isPlaying);
    EXPECT_EQ(told, "stands ");
    expectRect(figure->picture("arm")->boundsIn(*figure), {-2, -40, 4, 30});  // as at the movement's end

    figure->completed.listen(life, [](Skeleton& one) { one.play("lift", 0, 2); });
    figure->play("lift", 1);
    seconds(9);
    EXPECT_TRUE(figure->playing());
    EXPECT_EQ(told, "stands stands ");
}

TEST_F(SkeletonTest, WhatItDoesNotKnowIsOverInTheNextRound) {
    const auto figure = shown("");
    const auto empty = std::make_shared<Skeleton>();
    loop.stage().addChild(empty);
    for (const SkeletonPtr& one : {figure, empty}) {
        int ended = 0;
        one->completed.listen(life, [&ended] { ++ended; });
        one->play("dance", 1);
        EXPECT_EQ(ended, 0);
        loop.round();
        EXPECT_EQ(ended, 1);
        one->completed.dropAll();
    }
    // One that is filled late goes on with what it was asked for.
    empty->play();
    empty->fill(data(R"("nod": {"seconds": 2, "bones": {"body": {"y": [5, 5]}}})"), pictures);
    EXPECT_TRUE(empty->playing());
    expectRect(empty->picture("body")->boundsIn(*empty), {-10, -35, 20, 40});
}

TEST_F(SkeletonTest, WhatIsSetOnAPictureFromOutsideHolds) {
    const auto figure = shown(R"("blink": {"seconds": 1, "slots": {
        "arm": {"picture": ["arm", "glove"], "alpha": [0, 1, 0]}, "body": {"picture": ["body", "glove"]}}})");
    figure->play("blink");
    const ImagePtr arm = figure->picture("arm"), body = figure->picture("body"),
                   hand = figure->picture("hand");
    seconds(0.6);
    EXPECT_EQ(arm->texture(), pictures->texture("glove"));
    EXPECT_GT(arm->parent()->alpha(), 0.5);
    const TexturePtr own = Texture::from(std::make_shared<Bitmap>(8, 8));
    body->setTexture(own);
    hand->setTexture(own);
    arm->setAlpha(0.25);
    arm->setVisible(false);
    figure->play("blink");
    seconds(0.2);
    EXPECT_EQ(arm->texture(), pictures->texture("arm"));
    EXPECT_EQ(body->texture(), own);
    EXPECT_EQ(arm->alpha(), 0.25);
    EXPECT_FALSE(arm->visible());
    expectRect(hand->boundsIn(*figure), {30, -44, 8, 8});  // a picture in an empty place
}

TEST_F(SkeletonTest, AnArmIsStretchedAndAimedAtAPlace) {
    const auto figure = shown(R"("wave": {"seconds": 1, "bones": {"arm": {"turn": [0, 50, 0]}}})");
    figure->play("wave");
    figure->setPlace(100, 100);
    figure->aim("arm", Point{0, 60});
    Scope scope{nullptr};
    loop.clock().tween(scope, 1).number(
        1, 3, [figure](double length) { figure->setOffset("arm", {.scaleX = length}); });
    seconds(1.1);
    expectRect(figure->picture("arm")->boundsIn(*figure), {-2, -40, 4, 90});  // straight down
    const Matrix hand = figure->boneMatrix("hand");
    EXPECT_NEAR(hand.ty, 50, 0.01);
    EXPECT_NEAR(std::hypot(hand.a, hand.b), 1, 0.01);  // keeps its own size
    figure->aim("arm", std::nullopt);
    figure->setOffset("arm", {});
    figure->play("wave");
    expectRect(figure->picture("arm")->boundsIn(*figure), {0, -42, 30, 4});
}

TEST_F(SkeletonTest, AFileThatCanMeanNothingIsNamedInTheError) {
    const auto fault = [](const std::string& json) -> std::string {
        try {
            SkeletonData data(Value::fromJson(json));
            return "";
        } catch (const Error& error) {
            return error.what();
        }
    };
    EXPECT_EQ(fault(R"({"bones": [{"name": "a", "parent": "b"}]})"), "A figure has no bone b");
    EXPECT_EQ(fault(R"({"slots": [{"name": "a"}]})"), "A figure has no bone a");
    EXPECT_EQ(fault(R"({"movements": {"go": {"bones": {"leg": {"turn": [1]}}}}})"),
              "Movement go: leg, turn: A figure has no bone leg");
    EXPECT_EQ(fault(R"({"usual": "go"})"), "A figure has no movement go");
}

TEST(CurveTest, GoesSmoothlyThroughItsKeysAndNeverBeyond) {
    const Curve wave({{0, 0}, {1, 10}, {2, 10}, {3, 0}, {4, -10}, {5, 0}});
    double last = 0;
    for (double time = 0; time <= 5; time += 0.01) {
        const double value = wave.at(time);
        EXPECT_LE(std::abs(value), 10.0001);
        EXPECT_NEAR(value, last, 0.2);
        last = value;
    }
    EXPECT_EQ(wave.at(1), 10);
    EXPECT_EQ(wave.at(1.5), 10);
    EXPECT_EQ(wave.at(7), 0);
    EXPECT_NEAR(Curve({{0, 0}, {2, 360}}).at(0.5), 90, 1e-9);  // a wheel turns steadily
}

}  // namespace engine
