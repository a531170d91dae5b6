/*
 * Moves one quad on the stage in three ways, by a roll, along a path and as the place of a
 * particle effect. The tests let the app run for a given time, look shortly before and after the
 * expected end, and check that nothing is left displaced or left over.
 */
#include <gtest/gtest.h>

#include <set>

#include "framework/animation/AnimationColllection.h"
#include "framework/animation/MotionPath.h"
#include "framework/animation/ParticleAnimator.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

struct Movements : testing::Test {
    support::TestApp app;
    Scope scope{nullptr};
    std::shared_ptr<Quad> item = std::make_shared<Quad>(100, 100);

    Movements() {
        item->setPlace(300, 300);
        app.loop.stage().addChild(item);
    }
};

TEST_F(Movements, ARollEndsWhereItBegan) {
    bool done = false;
    AnimationColllection::RollForthAndBack(scope, *item, item->x(), [&done] { done = true; });
    // The roll takes two seconds: it is not done at 1.95 and done at 2.05. Afterwards place, pivot
    // and rotation must be as they were.
    app.run(1);
    EXPECT_NEAR(std::abs(item->rotation()), 0, 0.2);  // a whole turn
    app.run(0.95);
    EXPECT_FALSE(done);
    app.run(0.1);
    EXPECT_TRUE(done);
    EXPECT_NEAR(item->x(), 300, 1e-6);
    EXPECT_EQ(item->pivotX(), 0);
    EXPECT_NEAR(item->rotation(), 0, 1e-6);
}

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
    // A stopped walk leaves the item where it is and does not report arrival. Starting again takes
    // the full five seconds, after which arrived is 1.
    path.StopMotion();
    const double stopped = item->x();
    app.run(1);
    EXPECT_EQ(item->x(), stopped);
    places.clear();
    path.StartMotion();
    app.run(5.1);
    EXPECT_EQ(arrived, 1);
    EXPECT_EQ(Point(item->x(), item->y()), Point(500, 900));
    // 0 to 100 percent are 101 steps, so there can be no more different places than that, however
    // many rounds the walk takes.
    EXPECT_LE(places.size(), 101u);
    EXPECT_GT(places.size(), 90u);
}

TEST_F(Movements, ParticlesLoadAtTheirFirstUse) {
    const auto smoke = ParticleAnimator::GenerateParticle("particles/smoke");
    const auto other = ParticleAnimator::GenerateParticle("particles/smoke");
    smoke->Animate(item);
    // Animate() asks for the files, so the system is there only after some rounds. It then stands
    // at the item's centre, 300 + 100 / 2 = 350.
    EXPECT_EQ(smoke->ParticleSystem(), nullptr);
    app.run(0.5);
    ASSERT_TRUE(smoke->ParticleSystem());
    EXPECT_GT(smoke->ParticleSystem()->count(), 0);
    EXPECT_EQ(Point(smoke->ParticleSystem()->x(), smoke->ParticleSystem()->y()), Point(350, 350));

    const auto before = smoke->ParticleSystem();
    other->Unload();  // releases the files of both
    // The files were released through the other object, so this use has to load them again and
    // makes a new system.
    smoke->Animate(item);
    app.run(0.5);
    EXPECT_NE(smoke->ParticleSystem(), before);
    smoke->Unload();
    EXPECT_EQ(app.loop.stage().childCount(), 1);
}

}  // namespace
}  // namespace game
