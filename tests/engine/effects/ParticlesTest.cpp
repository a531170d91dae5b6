#include "engine/effects/Particles.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/host/Loop.h"

namespace engine {

namespace {

Xml effect(const std::string& more) {
    return Xml::parse(
        "<particleEmitterConfig><maxParticles value='10'/><particleLifeSpan value='1'/>"
        "<startParticleSize value='20'/><finishParticleSize value='20'/>"
        "<startColor red='1' green='1' blue='1' alpha='1'/>"
        "<finishColor red='1' green='1' blue='1' alpha='0'/>" +
        more + "</particleEmitterConfig>");
}

struct ParticlesTest : testing::Test {
    Loop loop{{}};
    TexturePtr dot = Texture::from(std::make_shared<Bitmap>(10, 10, 0xffffffff));
    Scope life{nullptr};

    std::shared_ptr<Particles> shown(const std::string& more) {
        const auto particles = std::make_shared<Particles>(effect(more), dot);
        loop.stage().addChild(particles);
        loop.clock().add(life, *particles);
        return particles;
    }
    void seconds(double time) {
        for (int i = 0; i < std::lround(time * 60); ++i) loop.round();
    }
};

}  // namespace

TEST_F(ParticlesTest, ThrownOnesFlyTheirWayAndEndWithTheirLives) {
    const auto particles = shown("<speed value='60'/><angle value='90'/>");
    int finished = 0;
    particles->finished.listen(life, [&finished] { ++finished; });  // the test outlives the loop
    particles->start(0.5);
    seconds(0.5);
    EXPECT_NEAR(particles->count(), 5, 1);
    const Rect all = particles->ownBounds();
    EXPECT_NEAR(all.x, -10, 0.01);
    EXPECT_GT(all.bottom(), 30);
    EXPECT_LT(all.bottom(), 41);
    EXPECT_EQ(loop.stage().under({0, 20}).get(), &loop.stage()) << "a finger goes through them";
    seconds(0.2);
    EXPECT_FALSE(particles->emitting());
    EXPECT_EQ(finished, 0);
    seconds(0.9);
    EXPECT_EQ(particles->count(), 0);
    EXPECT_EQ(finished, 1);
}

TEST_F(ParticlesTest, RadialOnesKeepTheRadiusThatCodeGives) {
    const auto particles =
        shown("<emitterType value='1'/><angleVariance value='180'/><maxRadius value='10'/>");
    particles->maxRadius = particles->minRadius = {100, 0};
    particles->start();
    seconds(3);
    EXPECT_TRUE(particles->emitting());
    EXPECT_NEAR(particles->count(), 10, 1);
    const Rect all = particles->ownBounds();
    EXPECT_GE(all.x, -110.01);
    EXPECT_LE(all.right(), 110.01);
    EXPECT_GT(all.width, 100);
}

TEST_F(ParticlesTest, StartsAgainAndIsClearedWhileItRuns) {
    const auto particles = shown("<speed value='60'/>");
    particles->start(0);  // still one round's worth
    EXPECT_TRUE(particles->emitting());
    particles->start();
    seconds(1);
    particles->clear();
    EXPECT_EQ(particles->count(), 0);
    seconds(0.5);
    EXPECT_GT(particles->count(), 2);
    particles->dispose();
    EXPECT_FALSE(particles->onClock());
    EXPECT_EQ(particles->count(), 0);
}

}  // namespace engine
