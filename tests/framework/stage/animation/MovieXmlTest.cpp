/*
 * Checks clips and images built from a film's XML description and its sprite sheets. load() runs
 * the loop until the files have arrived, which has to happen before anything is created. Unload()
 * takes what was made off the stage and stops it, and another load() makes the same object usable
 * again.
 */
#include "framework/stage/animation/MovieXml.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

struct Movies : testing::Test {
    void load(MovieXml& movies) {
        bool loaded = false;
        movies.Load(app.scope, [&loaded] { loaded = true; });
        ASSERT_TRUE(app.waitFor([&loaded] { return loaded; }));
    }

    // Twice the design's width of 768 but just its height of 1280, which shows the factor that
    // counts: y 20 becomes 40 and height 60 becomes 120.
    support::TestApp app{{.stageWidth = 1536, .stageHeight = 1280}};
};

TEST_F(Movies, AClipGoesThroughAllSheetsInTheirOrder) {
    MovieXml movies(
        Xml::parse("<film path='film' num_spritesheets='2' prefix='film_' fps='5' x='10' y='20' width='50' "
                   "height='60'/>"));
    load(movies);
    EXPECT_EQ(movies.CreateImage("poster")->width(), 40);
    EXPECT_EQ(movies.CreateImage("nothing"), nullptr);

    const ClipPtr whole = movies.CreateMovie();
    EXPECT_EQ(whole->frameCount(), 5);
    EXPECT_EQ(whole->frameTexture(1)->width(), 20);
    EXPECT_EQ(whole->frameTexture(2)->width(), 30);
    EXPECT_EQ(whole->framesPerSecond(), 5);
    EXPECT_EQ(whole->y(), 40);  // by the factor across
    EXPECT_EQ(whole->height(), 120);

    const ClipPtr part = movies.CreateMovie("film_a", 12);
    EXPECT_EQ(part->frameCount(), 3);
    EXPECT_EQ(part->framesPerSecond(), 12);
}

TEST_F(Movies, WhatItMadeOutlivesALoadButNotAnUnload) {
    MovieXml movies(Xml::parse("<film path='film1' fps='5'/>"));
    for (int visit = 0; visit < 2; ++visit) {
        load(movies);
        const ClipPtr clip = movies.CreateMovie();
        const ImagePtr poster = movies.CreateImage("poster");
        app.loop.stage().addChild(clip);
        app.loop.stage().addChild(poster);
        load(movies);
        EXPECT_TRUE(clip->parent() && clip->playing());
        movies.Unload();
        EXPECT_FALSE(clip->parent() || clip->playing() || poster->parent());
        EXPECT_EQ(movies.CreateImage("poster"), nullptr);
    }
}

TEST_F(Movies, ItsSoundComesWithItsFrame) {
    constexpr unsigned SCENE = 7;
    MovieXml movies(Xml::parse("<film path='film1' fps='5'>"
                               "<sound file='audio/praise.mp3' volume='1' sound_image_index='2'/></film>"),
                    SCENE);
    app.info->soundMngr().LoadSounds(app.scope, SCENE);
    load(movies);
    // The clip runs on the clock without being on the stage. At 5 frames a second frame 2 begins
    // at 0.4 s, between the looks at 0.35 and 0.45.
    app.loop.clock().add(app.scope, *movies.CreateMovie());
    app.run(0.35);
    EXPECT_EQ(app.loop.sounds().playing().size(), 0);
    app.run(0.1);
    EXPECT_EQ(app.loop.sounds().playing().size(), 1);
}

}  // namespace
}  // namespace game
