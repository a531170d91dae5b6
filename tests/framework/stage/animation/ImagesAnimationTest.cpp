/*
 * Checks a film made of single image files, of which only a window around the present image is
 * kept loaded. The fixture creates the film, waits for its first load and starts it on a clock of
 * its own. The film's clock and the app's loop move separately, so a test can let time pass
 * without any load coming to an end. Results are read as the name of the image on screen, a string
 * with a letter for each image's load state, and counts of playing sounds.
 */
#include <gtest/gtest.h>

#include "framework/stage/animation/ImagesAnimationGroup.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

constexpr unsigned CYCLIC =
    ImagesAnimation::CYCLIC_LOAD_ATTRIBUTE | ImagesAnimation::CYCLIC_ANIMATION_ATTRIBUTE;

class ImagesAnimationTest : public testing::Test {
protected:
    /// The folder has 20 images.
    void start(int images, unsigned attributes, const std::string& sound = "") {
        // Read before the film is made, because its images are registered from this number on and
        // held() finds them by it.
        firstAsset = app.info->assets().numAssets();
        count = images;
        film.emplace(
            Xml::parse("<images_animation folder='film' file_extention='.png' is_partial_load='true' "
                       "animation_delay='0.1' width='101' height='50' num_images='" +
                       std::to_string(images) + "'>" + sound + "</images_animation>"),
            GlobalGameInfo::Instance(), 1.5, attributes);
        int loaded = 0;
        app.info->soundMngr().LoadGlobalSounds(app.scope, [&loaded] { ++loaded; });
        film->Load(app.scope, [&loaded] { ++loaded; });
        // Two loads have to end, the global sounds and the film's first images.
        ASSERT_TRUE(app.waitFor([&] { return loaded == 2; }));
        film->StartAnimation(
            clock, app.scope, [this] { ++completions; }, 10, 20);
    }
    // One step is the time of one image. The clock moves first, and the loop then gives the loads
    // it has asked for time to end.
    void tick(int times = 1) {
        for (int i = 0; i < times; ++i) {
            clock.advance(0.1);
            app.run(0.1);  // the loads end
        }
    }
    // Empty when there is no image or when it is not on the stage.
    std::string shown() const {
        const DisplayPtr image = film->AnimationSprite()->childAt(0);
        return image && image->stage() ? image->name : "";
    }
    /// A letter for each image: x is loaded.
    std::string held() const {
        std::string images;
        for (int i = 0; i < count; ++i)
            images += app.info->assets().Asset(firstAsset + i)->isLoaded() ? 'x' : '.';
        return images;
    }
    int playing(std::string_view file) {
        int channels = 0;
        for (const auto& [path, channel] : app.loop.sounds().playing()) channels += path.ends_with(file);
        return channels;
    }

    support::TestApp app;
    Clock clock;
    std::optional<ImagesAnimation> film;
    unsigned firstAsset = 0;
    int count = 0, completions = 0;
};

// The window is eight images, beginning with the one on screen. At image 13 it holds 13 to 19 and,
// for the next cycle, 0. After 1 + 12 + 27 = 40 steps two cycles of 20 are done. The size is 101 x
// 50 times 1.5, with 151.5 cut to 151.
TEST_F(ImagesAnimationTest, HoldsAWindowThatWrapsIntoTheNextCycle) {
    start(20, CYCLIC);
    EXPECT_EQ(held(), "xxxxxxxx............");
    EXPECT_EQ(film->AnimationSprite()->bounds(), (Rect{10, 20, 151, 75}));
    tick();
    EXPECT_EQ(held(), ".xxxxxxxx...........");
    tick(12);
    EXPECT_EQ(shown(), "13");
    EXPECT_EQ(held(), "x............xxxxxxx");
    tick(27);
    EXPECT_EQ(shown(), "0");
    EXPECT_EQ(completions, 2);
    film->StopAnimation();
    film->Unload();
    EXPECT_EQ(held(), std::string(20, '.'));
}

TEST_F(ImagesAnimationTest, WaitsForALateImageWithTheLastOneOnScreen) {
    start(20, 0);
    // Time for thirty images passes, but only 0 to 7 are loaded, so the film stands at 7. It stays
    // loaded as the one on screen while 8 to 15 are fetched, which makes nine.
    for (int i = 0; i < 30; ++i) clock.advance(0.1);  // no round, so no load ends
    app.run(0.2);
    EXPECT_EQ(shown(), "7");
    EXPECT_EQ(held(), ".......xxxxxxxxx....");
    tick();
    EXPECT_EQ(shown(), "8");
}

TEST_F(ImagesAnimationTest, EndsOnceAndKeepsItsLastImageOnlyWhenToldTo) {
    for (const bool keeps : {false, true}) {
        completions = 0;
        start(5, keeps ? ImagesAnimation::KEEP_LAST_IMAGE_ATTRIBUTE : 0);
        tick(4);
        EXPECT_EQ(completions, 0);
        // Five images fit into the window of eight, so none is dropped on the way.
        EXPECT_EQ(held(), "xxxxx") << "a short one stays whole";
        tick(10);
        EXPECT_EQ(completions, 1);
        EXPECT_EQ(shown(), keeps ? "4" : "");
    }
}

// The film asks for 22 images of which 20 exist. The last two still take their time, with 19 left
// on screen, so the cycle ends after 22 steps and step 23 shows image 1.
TEST_F(ImagesAnimationTest, SkipsImagesThatAreMissing) {
    start(22, CYCLIC);
    tick(21);
    EXPECT_EQ(shown(), "19");
    tick(2);
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(shown(), "1");
}

TEST_F(ImagesAnimationTest, ASoundComesAfterItsImageInEveryCycle) {
    start(4, CYCLIC, "<sound file='audio/long.mp3' volume='1' sound_image_index='1'/>");
    // Image 1 comes with the first step, its sound with the second. In the next cycle that is step
    // 4 + 2 = 6, when the long sound of the first is still playing, so two are heard.
    tick();
    EXPECT_EQ(playing("long.mp3"), 0);
    tick();
    EXPECT_EQ(playing("long.mp3"), 1);
    tick(4);
    EXPECT_EQ(playing("long.mp3"), 2);
}

TEST_F(ImagesAnimationTest, APeriodicSoundTakesThePlaceOfTheMusicUntilTheStop) {
    start(4, CYCLIC, "<sound file='audio/short.mp3' volume='1' is_periodic='true' stop_music='true'/>");
    app.info->musicMngr().Play();
    // Three cycles pass, yet the sound plays only once at a time.
    tick(12);
    EXPECT_EQ(playing("short.mp3"), 1);
    EXPECT_EQ(playing("music.mp3"), 0);
    film->StopAnimation();
    EXPECT_EQ(playing("short.mp3"), 0);
    EXPECT_EQ(playing("music.mp3"), 1);
}

TEST_F(ImagesAnimationTest, AGroupBeginsWithItsSecondFilmAndRefusesACycleThatDoesNotLoad) {
    const Xml xml = Xml::parse(
        "<group><images_animation width='1'/><images_animation width='2'/>"
        "<images_animation width='3'/></group>");
    ImagesAnimationGroup group(xml, GlobalGameInfo::Instance(), 1);
    // The choice goes round in order but starts at the second film, and comes back to it after the
    // first.
    for (const double width : {2, 3, 1, 2}) EXPECT_EQ(group.SelectAnimation()->width(), width);
    EXPECT_FALSE(group.dim());
    xml.set("is_cyclic_animation", "true");
    EXPECT_THROW(ImagesAnimationGroup(xml, GlobalGameInfo::Instance(), 1), Error);
}

// Unloading gives back the three textures while the decoded picture stays. The second showing has
// to create the textures anew from it.
TEST_F(ImagesAnimationTest, MayKeepItsFilesAndDropOnlyTheTextures) {
    firstAsset = app.info->assets().numAssets();
    film.emplace(Xml::parse("<images_animation folder='film' file_extention='.png' num_images='3' "
                            "unload_images_only='true' width='101' height='50'/>"),
                 GlobalGameInfo::Instance(), 1, 0);
    const long textures = app.loop.statistics().textures;
    for (int showing = 1; showing <= 2; ++showing) {
        film->Load(app.scope, [this] { ++completions; });
        ASSERT_TRUE(app.waitFor([&] { return completions == showing; }));
        EXPECT_EQ(app.loop.statistics().textures, textures + 3);
        film->Unload();
        EXPECT_EQ(app.loop.statistics().textures, textures);
        EXPECT_TRUE(app.info->assets().Asset(firstAsset)->bitmapData());
    }
}

}  // namespace
}  // namespace game
