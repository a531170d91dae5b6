/*
 * Follows skeleton figures from a group's XML to playing sprites. A group loads the files behind
 * its ids, hands out one current figure per id and makes a new one on request. Groups with the
 * same files share them, so textures are counted to see when the last user lets go. The last test
 * checks that a scene's figures live as long as the scene is shown.
 */
#include "framework/stage/skeletons/SkeletonGroupLoader.h"

#include <gtest/gtest.h>

#include "tests/support/TestGame.h"

namespace game {

using support::TestApp;
using support::TestGame;

namespace {

// Two ids share one path, to show that figures are kept per id and files per path. The third has
// no files.
const char* const FIGURES =
    "<dragon_animations><animation id='a' path='skeletons/bear'/><animation id='b' path='skeletons/bear'/>"
    "<animation id='lost' path='skeletons/nobody'/></dragon_animations>";

}  // namespace

TEST(SkeletonGroupLoader, HandsOutFiguresThatPlay) {
    TestApp app;
    SkeletonGroupLoader group(Xml::parse(FIGURES));
    int loaded = 0;
    group.IterativeLoad(app.scope, 1, [&loaded] { ++loaded; });
    ASSERT_TRUE(app.waitFor([&] { return loaded > 0; }));
    app.run(0.5);
    // The app runs on after the first call to show that the callback comes once for the whole
    // group, not once per figure.
    EXPECT_EQ(loaded, 1);

    const SkeletonSpritePtr bear = group.GetAnimation("a");
    EXPECT_EQ(group.GetAnimation("a"), bear);
    EXPECT_NE(group.GetAnimation("b"), bear);
    // True asks for a new figure, which then takes the place of the old one for later calls. The
    // old one stays usable and plays further down.
    const SkeletonSpritePtr twin = group.GetAnimation("a", true);
    EXPECT_NE(twin, bear);
    EXPECT_EQ(group.GetAnimation("a"), twin);  // the one that was made last
    twin->dispose();
    // A disposed figure is not handed out again: the group makes a fresh one with its parts in
    // place.
    EXPECT_GT(group.GetAnimation("a")->childCount(), 0);

    const auto sheet = std::make_shared<Atlas>(Texture::from(std::make_shared<Bitmap>(9, 9)),
                                               Xml::parse("<a><b name='head' width='9' height='9'/></a>"));
    group.Loader("b")->SharedAtlas(sheet);
    // Figure "b" exists already, so a new one has to be made to take its pictures from the shared
    // atlas.
    EXPECT_EQ(group.GetAnimation("b", true)->GetDisplay("head")->texture(), sheet->texture("head"));

    app.loop.stage().addChild(bear);
    int first = 0, second = 0;
    bear->AnimationOnComplete(app.scope, [&first] { ++first; });
    // The second callback replaces the first, so only "second" counts the end of this animation.
    bear->AnimationOnComplete(app.scope, [&second] { ++second; });
    const auto state = bear->PlayAnimation("wave", 1, 2);
    EXPECT_DOUBLE_EQ(state->totalTime, 0.8);
    // The animation lasts 0.8 s in all: it still plays after 0.7 s and has ended after 0.9 s.
    app.run(0.7);
    EXPECT_TRUE(state->isPlaying);
    app.run(0.2);
    EXPECT_FALSE(state->isPlaying);
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 1);

    // One whose files are missing breaks nobody who waits for it.
    const SkeletonSpritePtr lost = group.GetAnimation("lost");
    app.loop.stage().addChild(lost);
    lost->AnimationOnComplete(app.scope, [&first] { ++first; });
    lost->PlayAnimation("wave", 1);
    app.run(0.1);
    // A figure without files reports completion almost at once, whereas an unknown id throws.
    EXPECT_EQ(first, 1);
    EXPECT_THROW(group.GetAnimation("nobody"), Error);
}

TEST(SkeletonGroupLoader, GroupsShareTheirFilesUntilTheLastLetsGo) {
    TestApp app;
    const Xml figures = Xml::parse(FIGURES);
    auto group = std::make_unique<SkeletonGroupLoader>(figures);
    bool loaded = false;
    group->Load(app.scope, [&loaded] { loaded = true; });
    ASSERT_TRUE(app.waitFor([&] { return loaded; }));
    const long textures = Texture::count();
    // The new group is built before the assignment destroys the old one. The files therefore
    // always have a user, the texture count stays the same, and figures are full without another
    // load.
    group = std::make_unique<SkeletonGroupLoader>(figures);
    EXPECT_GT(group->GetAnimation("a")->childCount(), 0);
    EXPECT_EQ(Texture::count(), textures);
    group->Unload();
    // One texture goes, not two, because "a" and "b" use the same files.
    EXPECT_EQ(Texture::count(), textures - 1);

    // Asked for too early, a figure comes empty and fills itself.
    const SkeletonSpritePtr early = group->GetAnimation("a");
    EXPECT_EQ(early->childCount(), 0);
    early->PlayAnimation("walk");
    EXPECT_TRUE(app.waitFor([&] { return early->childCount() > 0; }));
    // The animation asked for while the figure was empty is remembered and runs once the parts
    // have come.
    EXPECT_TRUE(early->playing());
}

TEST(SkeletonGroupLoader, AScenesFiguresComeAndGoWithIt) {
    support::GameApp app;
    app.start();
    Scene& garden = app.game->scene(TestGame::garden);
    EXPECT_EQ(app.game->CurrentScene()->GetSkeletonAnimation("gardener"), nullptr);
    app.visit(TestGame::garden);
    // The texture is kept beyond the scene's visit, so that its release can be seen after leaving.
    const TexturePtr head = garden.GetSkeletonAnimation("gardener")->GetDisplay("head")->texture();
    EXPECT_FALSE(head->released());
    EXPECT_EQ(garden.GetSkeletonLoader("gardener")->id(), "gardener");
    EXPECT_EQ(garden.GetSkeletonLoader("nobody"), nullptr);
    app.visit(TestGame::start);
    EXPECT_TRUE(head->released());
}

}  // namespace game
