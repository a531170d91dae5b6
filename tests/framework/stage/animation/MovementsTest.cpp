/*
 * Runs ready-made movements on one 100 by 100 quad and checks its place, size and turn on the way
 * and at the end. The fixture hangs the test's own clock on the loop's, so app.run() drives both,
 * while clock.advance() moves the recipes alone. A recipe belongs to a scope, and ending that
 * scope stops it where it is. The last tests turn to a path walked in percents and to particles
 * that load on demand.
 */
#include <gtest/gtest.h>

#include <numbers>
#include <set>

#include "framework/stage/animation/AnimationColllection.h"
#include "framework/stage/animation/MotionPath.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

struct Movements : testing::Test {
    support::TestApp app;
    Scope scope{nullptr};
    Clock clock;  // a game's own
    std::shared_ptr<Quad> item = std::make_shared<Quad>(100, 100);

    Movements() {
        app.loop.clock().add(app.scope, clock);
        item->setPlace(300, 300);
        app.loop.stage().addChild(item);
    }
};

// The roll lasts 2 s, out in the first and back in the second, so 0.45 + 0.55 + 0.95 = 1.95 s is
// too early for the callback and 2.05 s is not. After the first second the quad has turned once;
// rotation() wraps, so that reads as nearly 0.
TEST_F(Movements, ARollEndsWhereItBegan) {
    bool done = false;
    AnimationColllection::RollForthAndBack(clock, scope, *item, item->x(), [&done] { done = true; });
    app.run(0.45);
    EXPECT_GT(std::abs(item->rotation()), 1) << "on its way round";
    app.run(0.55);
    EXPECT_NEAR(std::abs(item->rotation()), 0, 0.2);  // a whole turn
    app.run(0.95);
    EXPECT_FALSE(done);
    app.run(0.1);
    EXPECT_TRUE(done);
    EXPECT_NEAR(item->x(), 300, 1e-6);
    EXPECT_EQ(item->pivotX(), 0);
    EXPECT_NEAR(item->rotation(), 0, 1e-6);
}

TEST_F(Movements, RecipesTakeTheirTimeAndLeaveTheSize) {
    using namespace AnimationColllection;
    // The rectangles follow from the quad at (300, 300). A pump to 1.2 makes it 120 wide about its
    // middle at 350, so it starts at 290. Crouch and landing keep the lower edge: 320 + 80 = 400,
    // and 950 + 90 = 940 + 100. Half a second into the fall an eighth of the 640 is done, 300 + 80
    // = 380.
    const struct {
        const char* name;
        std::function<void(std::function<void()>)> start;
        double seconds;  // until its callback
        Point place;     // of the middle, in the end
        double moment;   // on its way
        Rect then;       // where it is at that moment, unturned
        // What is left after whole turns. The roll overshoots: at half time it has gone 417.7 for
        // a way of 384, a factor of 1.088, and 0.088 of two turns is about 1.1.
        double turn = 0;
    } cases[] = {
        {"a pump",
         [this](auto done) { PumpOnce(clock, scope, *item, done, 1.2); },
         3,
         {350, 350},
         0.25,
         {290, 290, 120, 120}},
        {"a jump's crouch",
         [this](auto done) { Jump(clock, scope, *item, done); },
         3,
         {350, 350},
         0.5,
         {290, 320, 120, 80}},
        {"a jump's top",
         [this](auto done) { Jump(clock, scope, *item, done); },
         3,
         {350, 350},
         1.3,
         {300, 0, 100, 100}},
        {"a fall of half the stage",
         [this](auto done) { JumpDown(clock, scope, *item, 940, done); },
         2,
         {350, 990},
         0.5,
         {300, 380, 100, 100}},
        {"its landing",
         [this](auto done) { JumpDown(clock, scope, *item, 940, done); },
         2,
         {350, 990},
         1.5,
         {295, 950, 110, 90}},
        {"a roll over half the stage",
         [this](auto done) { RollForth(clock, scope, *item, 684, 3, nullptr, done); },
         1.5,
         {734, 350},
         0.75,
         {717.7, 300, 100, 100},
         1.1},
    };
    for (const auto& [name, start, seconds, place, moment, then, turn] : cases) {
        item->setPivot(0, 0);
        item->setRotation(0);
        item->setPlace(300, 300);
        int done = 0;
        start([&done] { ++done; });
        clock.advance(moment);
        EXPECT_NEAR(item->rotation(), turn, 0.01) << name;
        // A turned quad has wider bounds than its sides. The movement goes on from its own values,
        // so this does not change its end.
        item->setRotation(0);
        const Rect now = item->bounds();
        for (const auto side : {&Rect::x, &Rect::y, &Rect::width, &Rect::height})
            EXPECT_NEAR(now.*side, then.*side, 0.1) << name;
        // Brackets the callback: for the pump, 0.25 + 2.7 = 2.95 s is too early and 3.05 s is past
        // it.
        app.run(seconds - moment - 0.05);
        EXPECT_EQ(done, 0) << name;
        app.run(0.1);
        EXPECT_EQ(done, 1) << name;
        const Rect bounds = item->bounds();
        EXPECT_NEAR(bounds.centre().x, place.x, 1e-6) << name;
        EXPECT_NEAR(bounds.centre().y, place.y, 1e-6) << name;
        EXPECT_NEAR(bounds.width, 100, 1e-6) << name;
    }
}

// Turns are the way in quarters of the stage's width, rounded away from zero: 1.1 quarters make 2
// turns, -0.4 makes -1. The odd starting points matter because from + way - from may miss 192 by a
// rounding error, which must not make two turns of one.
TEST_F(Movements, ARollTurnsOnceForEachQuarterOfTheStageItBegins) {
    for (double from = 10.1; from < 400; from += 7.3) {
        for (const auto& [quarters, turns] :
             {std::pair{1., 1}, {2., 2}, {1.1, 2}, {0.4, 1}, {-1., -1}, {-0.4, -1}}) {
            const double way = quarters * app.loop.stage().stageWidth() / 4;
            item->setPivot(0, 0);
            item->setPlace(from, 300);
            item->setRotation(0);
            AnimationColllection::RollForth(clock, scope.anew(), *item, from + way, 10);
            clock.advance(0.05);
            // During the roll the pivot is in the middle, so x() is 50 more than the left side.
            // Rotation divided by the part of the way done gives the whole angle whatever the
            // easing, provided the step is too short for the angle to wrap.
            const double done = (item->x() - 50 - from) / way;
            EXPECT_NEAR(item->rotation() / done, turns * 2 * std::numbers::pi, 1e-6)
                << from << " " << quarters;
        }
    }
}

// Pairs each recipe with each, itself included, the second starting 0.1 s into the first. Both
// callbacks must come, and the size must return to the one before the first, not to the
// half-changed one the second found. y is not compared, since a fall changes it.
TEST_F(Movements, WhatBeginsAnewBeforeItsEndLeavesTheObjectAsItWas) {
    using namespace AnimationColllection;
    const std::pair<const char*, std::function<void(Done)>> recipes[] = {
        {"a jump", [this](Done done) { Jump(clock, scope, *item, done); }},
        {"a fall", [this](Done done) { JumpDown(clock, scope, *item, 500, done); }},
        {"a roll", [this](Done done) { RollForthAndBack(clock, scope, *item, item->x(), done); }},
        {"a pump", [this](Done done) { PumpOnce(clock, scope, *item, done); }},
    };
    for (const auto& [name, start] : recipes) {
        for (const auto& [laterName, startLater] : recipes) {
            const std::string both = std::string(name) + ", and " + laterName + " on its way";
            item->setPivot(0, 0);
            item->setPlace(300, 300);
            clock.tween(scope, *item, 0.3).alpha(0.5);  // disturbs none of them
            int ends = 0;
            start([&ends] { ++ends; });
            app.run(0.1);
            EXPECT_FALSE(item->bounds() == (Rect{300, 300, 100, 100})) << name;
            startLater([&ends] { ++ends; });
            app.run(4);
            EXPECT_EQ(ends, 2) << both;
            EXPECT_NEAR(item->rotation(), 0, 1e-9) << both;
            const Rect bounds = item->bounds();
            EXPECT_NEAR(bounds.x, 300, 1e-6) << both;
            EXPECT_NEAR(bounds.width, 100, 1e-6) << both;
            EXPECT_NEAR(bounds.height, 100, 1e-6) << both;
        }
    }
}

TEST_F(Movements, SomeRecipesGoOnUntilTheirScopeEnds) {
    using namespace AnimationColllection;
    ExitScreen(clock, scope, *item, 2, true);  // 468 of 768 to go: 1.22 s
    // One lap is the stage plus the quad's own width, 868 at 384 a second, or 2.26 s, so the
    // second look finds it at the same point of its next entry.
    for (const double seconds : {1.3, 2.26}) {
        app.run(seconds);
        EXPECT_LT(item->x(), 0);  // comes in from the left
    }
    scope.end();
    const double x = item->x();
    PumpForever(clock, scope, *item, 1.2, 0.5);
    PumpTwice(clock, scope, *item);  // leaves one alone that moves already
    for (const double scale : {1.2, 1.0, 1.2}) {
        app.run(0.5);
        EXPECT_NEAR(item->scaleX(), scale, 0.02);
        EXPECT_EQ(item->scaleX(), item->scaleY());
    }
    EXPECT_NEAR(item->bounds().centre().x, x + 50, 1e-6);

    scope.end();
    item->setScale(1);
    item->setScaleY(2);
    PumpForever(clock, scope, *item, 1.2, 0.5);
    app.run(0.5);
    EXPECT_NEAR(item->scaleX(), 1.2, 0.02);
    EXPECT_NEAR(item->scaleY(), 2 * item->scaleX(), 1e-6) << "a stretched one keeps its shape";

    scope.end();
    item->setScale(1);
    PumpTwice(clock, scope, *item);
    app.run(0.25);
    EXPECT_NEAR(item->scaleY(), 1 / 1.3, 0.02);
    app.run(0.8);
    EXPECT_EQ(item->scaleY(), 1);
}

// A start after a stop walks the path from its beginning: more than 90 places would not fit into
// the 60 percent left after 2 of 5 seconds. Whole percents allow at most 101 places, 0 to 100.
TEST_F(Movements, APathIsWalkedInWholePercents) {
    std::set<double> places;
    int arrived = 0;
    MotionPath path(
        app.loop.clock(), item, {500, 900}, {700, 300}, 5, [&arrived] { ++arrived; },
        [&](const DisplayPtr& object, double progress) {
            places.insert(object->x());
            EXPECT_LE(progress, 1);
        });
    path.StartMotion();
    app.run(2);
    path.StopMotion();
    const double stopped = item->x();
    app.run(1);
    EXPECT_EQ(item->x(), stopped);
    places.clear();
    path.StartMotion();
    app.run(5.1);
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ((Point{item->x(), item->y()}), (Point{500, 900}));
    EXPECT_LE(places.size(), 101u);
    EXPECT_GT(places.size(), 90u);

    // Declared before it is made, as the handler captures the variable by reference. Both ends are
    // (0, 0), so an x of 7 can come from the handler alone.
    std::unique_ptr<MotionPath> own;
    own = std::make_unique<MotionPath>(app.loop.clock(), item, Point{0, 0}, Point{0, 0}, 0.1,
                                       [&own](const DisplayPtr& object) {
                                           own = nullptr;  // a handler may drop its path
                                           object->setX(7);
                                       });
    own->StartMotion();
    app.run(0.2);
    EXPECT_EQ(item->x(), 7);
}

TEST_F(Movements, ParticlesLoadAtTheirFirstUse) {
    const auto smoke = ParticleAnimator::GenerateParticle("particles/smoke");
    const auto other = ParticleAnimator::GenerateParticle("particles/smoke");
    smoke->Animate(clock, item);
    EXPECT_EQ(smoke->ParticleSystem(), nullptr);
    app.run(0.5);
    ASSERT_TRUE(smoke->ParticleSystem());
    EXPECT_GT(smoke->ParticleSystem()->count(), 0);
    EXPECT_EQ((Point{smoke->ParticleSystem()->x(), smoke->ParticleSystem()->y()}), (Point{350, 350}));

    const auto before = smoke->ParticleSystem();
    before->setScale(1.5);
    other->Unload();  // releases the files of both
    smoke->Animate(clock, item);
    app.run(0.5);
    // The files were released under the old system, so Animate() builds a new one, with the game's
    // scale and not the 1.5 set above.
    EXPECT_NE(smoke->ParticleSystem(), before);
    EXPECT_EQ(smoke->ParticleSystem()->scale(), app.info->scale());
    smoke->Unload();
    EXPECT_EQ(app.loop.stage().childCount(), 1);
}

}  // namespace
}  // namespace game
