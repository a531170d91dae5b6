/*
 * Checks that a set of needs loads what it was told of, reports one success or one failure, and
 * gives everything back on unloading, whenever that comes. Needs are stated first, then loaded,
 * then used; asking for a sheet after the load throws. The fixture works on a content folder that
 * can be harmed and healed, collects the errors that the loop reports, and counts the loaded
 * assets to see what remains.
 */
#include "framework/stage/needs/Needs.h"

#include <gtest/gtest.h>

#include "engine/life/NextRound.h"
#include "framework/stage/animation/FireworkAnimation.h"
#include "framework/stage/animation/ParticleAnimator.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::HarmedContent;

/// One of each kind.
struct Everything {
    // Has to stay the first member, as the initialisers of the others call it.
    Needs needs;
    NeededSheet sheet = needs.Sheet("toys");
    NeededPicture picture = needs.Picture("alone.png");
    NeededSound sound = needs.Sound("audio/short.mp3"), softer = needs.Sound("audio/short.mp3", 0.5);
    SoundsGroup& group = needs.Sounds(
        Xml::parse(R"(<group folder="audio" prefix="fail_" start_index="1" num_sounds="2" volume="1"/>)"));
    ParticleAnimator& smoke = needs.Particles("particles/smoke");
    SkeletonGroupLoader& figures =
        needs.Figures(Xml::parse(R"(<group><figure id="bear" path="skeletons/bear"/></group>)"));
    AssetsPositionerInfo& layout = needs.Layout(Xml::parse(
        R"(<layout><object name="a" image="ground_1.png"/><object name="b" image="ground_1.png"/></layout>)"));
    NeededFireworks fireworks = needs.Fireworks();

    void Use() {
        const auto layer = std::make_shared<Container>();
        layer->addChild(sheet.MakeClip("lamp_", 2));
        layer->addChild(picture.MakeImage());
        layout.AddAssetsToSprite(*layer);
        smoke.Animate(Loop::current().clock(), layer->childAt(0));
        // One clip, one image, the two objects of the layout and one more that the particle
        // animator adds.
        EXPECT_EQ(layer->childCount(), 5);
        EXPECT_GT(figures.GetAnimation("bear")->childCount(), 0);
        EXPECT_TRUE(sound.Play() && softer.Play() && group.PlayRandomSound());
        layer->dispose();
        needs.Rest();
    }
};

struct NeedsTest : testing::Test {
    NeedsTest() {
        app.loop.crashed.listen(app.scope, [this](const std::string& error) { errors += error + ";"; });
        FireworkAnimation::Create(Xml::parse(R"(
            <firework_animation spriteshet_path="shapes">
                <fireworks_sound file="tick.mp3" volume="1"/><firwork_prefixes/>
            </firework_animation>)"));
    }
    std::string load(Needs& needs) {
        std::string told;
        // The result is empty if neither callback came and longer if more than one did, so
        // comparing it with one word also checks that there was a single answer.
        needs.Load(
            app.scope, [&told] { told += "there"; }, [&told] { told += "failed"; });
        app.run(1);
        return told;
    }
    int loadedFiles() const {
        int count = 0;
        for (unsigned i = 0; i < app.info->assets().numAssets(); ++i)
            count += app.info->assets().Asset(i)->isLoaded();
        return count;
    }

    // Stands before the app, which takes its application folder from here.
    HarmedContent content{support::TestApp::folder()};
    support::TestApp app{{.application = content.folder()}};
    std::string errors;
};

TEST_F(NeedsTest, AllIsGivenBackWheneverItIsUnloaded) {
    Everything all;
    // Each round lets the load run a sixtieth of a second longer before it is unloaded, so it is
    // cut off at ever later points until one gets through. The second Unload must change nothing,
    // and the limit of 60 ends a load that never finishes.
    for (int rounds = 0; !all.needs.isLoaded(); ++rounds) {
        all.needs.Unload();
        all.needs.Unload();
        app.run(0.2);
        ASSERT_EQ(loadedFiles(), 0) << rounds;
        ASSERT_EQ(app.loop.statistics().textures, 0) << rounds;
        ASSERT_LT(rounds, 60);
        all.needs.Load(app.scope, nullptr);
        app.run(rounds / 60.0);
    }
    all.Use();
    EXPECT_THROW(all.needs.Sheet("shapes"), Error) << "too late";
    all.needs.Unload();
    EXPECT_EQ(loadedFiles(), 0);
    EXPECT_FALSE(all.sound.Play());
    EXPECT_THROW(all.sheet.texture("star"), Error);
    EXPECT_EQ(errors, "");
}

TEST_F(NeedsTest, TwoMayNeedTheSameFiles) {
    Everything first, second;
    first.needs.Load(app.scope, [] { FAIL() << "the second load takes over"; });
    EXPECT_EQ(load(first.needs), "there");
    EXPECT_EQ(load(second.needs), "there");
    // The second set needs the same files and has to keep them when the first lets go.
    first.needs.Unload();
    second.Use();
    EXPECT_EQ(errors, "");
}

TEST_F(NeedsTest, AFailureNamesItsFileAndTheNextTryLoadsAnew) {
    Everything all;
    for (const std::string file :
         {"toys.png", "toys.xml", "alone.png", "particles/smoke.pex", "ground_1.png",
          "skeletons/bear_ske.json", "skeletons/bear_tex.json", "skeletons/bear_tex.png"}) {
        for (const auto harm : {HarmedContent::missing, HarmedContent::cut}) {
            content.harm(file, harm);
            EXPECT_EQ(load(all.needs), "failed") << file;
            // Reads and clears the errors in one step, so the next round starts empty and each
            // harm is seen to be reported once.
            EXPECT_EQ(std::exchange(errors, ""), "Missing or damaged: " + file + ";");
            EXPECT_EQ(loadedFiles(), 0) << file;
            content.heal(file);
        }
    }
    EXPECT_EQ(load(all.needs), "there");
    all.Use();
}

/// As a large picture on its way to the graphics side.
void PassRounds(Scope& scope, int rounds, const std::function<void()>& then) {
    // Each call leaves the rest to the next round of the loop, and the last one calls then
    // directly. The scope is kept as a pointer, so it has to outlive the rounds.
    if (rounds == 0) return then();
    engine::inNextRound(scope, [life = &scope, rounds, then] { PassRounds(*life, rounds - 1, then); });
}

TEST_F(NeedsTest, AnErrorElsewhereDisturbsNoLoadThatGoesOn) {
    Needs needs;
    needs.Other([](Scope& scope, const auto& done) { PassRounds(scope, 40, done); }, [] {});
    // Thrown while the 40 rounds are still going on; the error must reach the listener and leave
    // the load alone.
    app.loop.clock().call(app.scope, 0, [] { throw Error("elsewhere"); });
    EXPECT_EQ(load(needs), "there");
    EXPECT_EQ(errors, "elsewhere;");
}

TEST_F(NeedsTest, WhatCannotSoundIsSilentAndKeepsNobodyWaiting) {
    content.harm("audio/short.mp3", HarmedContent::missing);
    Needs needs;
    const NeededSound sounds[] = {needs.Sound("audio/short.mp3"), needs.Sound(Xml())};
    EXPECT_EQ(load(needs), "there");
    int ends = 0;
    // The app does not run between Play and the check, so a silent sound has to tell its end
    // within the call itself.
    for (const NeededSound& sound : sounds) sound.Play(app.scope, [&ends] { ++ends; });
    EXPECT_EQ(ends, 2);
}

}  // namespace
}  // namespace game
