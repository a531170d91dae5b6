/*
 * Plays a small test game and checks what a scene puts on the stage, into the asset store and
 * among the playing sounds. Each test builds its own GameApp, so no state passes from one to the
 * next; most then start it and move between screens with visit(). Results are judged from outside:
 * by the order and visibility of the stage's children, by textures and bitmaps kept or released,
 * and by the names and ids a scene reports. Where the game's data has no fitting scene,
 * CreateScene makes one from a piece of XML.
 */
#include <gtest/gtest.h>

#include "framework/screens/scenes/icons/IconBaseControl.h"
#include "framework/stage/pictures/AtlasInfo.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

/// Names of what lies on the stage, from the bottom up.
std::string layers(GameApp& app, const std::map<const DisplayObject*, std::string>& names) {
    std::string all;
    for (const DisplayPtr& child : app.loop.stage().children()) {
        const auto found = names.find(child.get());
        // A child that is not in the map becomes "?", so the expected strings also fix the places
        // of pictures without a name.
        all += (all.empty() ? "" : " ") + (found == names.end() ? "?" : found->second);
    }
    return all;
}

TEST(Scene, StacksItsBackgrounds) {
    GameApp app;
    app.start();
    const Container& stage = app.loop.stage();
    ASSERT_EQ(stage.childCount(), 2);  // the whole picture, then a part from the sheet
    EXPECT_EQ(stage.childAt(0)->width(), 768);
    EXPECT_EQ(stage.childAt(1)->bounds(), (Rect{100, 200, 200, 50}));

    app.visit(TestGame::garden);
    Scene& garden = *app.game->CurrentScene();
    std::map<const DisplayObject*, std::string> names;
    // The keys are raw pointers, so the map holds good only while the garden keeps these same
    // picture objects.
    for (const char* name : {"square", "middle", "top", "bottom"})
        names[garden.GetBackground(name).get()] = name;
    EXPECT_EQ(layers(app, names), "square middle top bottom ? ?");
    EXPECT_EQ(garden.GetBackground("square")->height(), 1280);
    // Reordering takes "bottom" from fourth place to first and "top" from third to last; the other
    // four keep their order among themselves.
    garden.ReorderAssets();
    EXPECT_EQ(layers(app, names), "bottom square middle ? ? top");

    // The day and night pictures are picked by index, so this has to follow the reordering: they
    // stood at 4 and 5 before it and stand at 3 and 4 now.
    const auto night = stage.childAt(3), day = stage.childAt(4);
    EXPECT_NE(night->visible(), day->visible());
    const bool wasNight = night->visible();
    app.info->setting().SwitchLightModeState();
    // The setting is switched first, because the scene chooses between the two pictures by it.
    // Both checks below are needed: one shows that the night picture flipped, the other that its
    // partner flipped too.
    garden.UpdateBackgroundVisibility();
    EXPECT_NE(night->visible(), wasNight);
    EXPECT_NE(night->visible(), day->visible());
}

TEST(Scene, MayLetTouchesThroughItsBackgrounds) {
    GameApp app;
    app.start();
    app.visit(TestGame::garden);
    // Counts afresh on every call, and only the direct children of the stage. The result is
    // signed, so the subtraction below cannot wrap around.
    const auto touchables = [&app] {
        return std::ranges::count_if(app.loop.stage().children(),
                                     [](const DisplayPtr& child) { return child->touchable; });
    };
    const auto before = touchables();
    app.game->CurrentScene()->MarkBackgroundsAsNonTouchable();
    EXPECT_EQ(before - touchables(), 5) << "three plain ones, the day's and the night's";
}

TEST(Scene, LoadsTheThreeFilesOfAFigureWithItsOwn) {
    GameApp app;
    app.start();
    Assets& assets = app.info->assets();
    const SkeletonAsset bear = assets.AddSkeletonAsset("skeletons/bear");
    // The figure joins the scene before the visit, so that the visit's loading includes its three
    // files.
    app.game->scene(TestGame::word).AddSceneSkeletonAsset(bear);
    app.visit(TestGame::word);
    for (const unsigned file : {bear.skeletonJson, bear.textureJson, bear.texturePng})
        EXPECT_TRUE(assets.Asset(file)->isLoaded()) << file;
    EXPECT_EQ(app.loop.stage().childCount(), 2) << "its sheet is no background";
}

TEST(Scene, OpensWithoutAMissingPicture) {
    // The callback edits the game's data while the app is being built, here adding a background
    // whose file does not exist.
    GameApp app({}, [](const Xml& data) {
        const Xml lost =
            data.child("scenes").child("word_scene").child("backgrounds").add("partial_background");
        lost.set("file", "nowhere.png");
        lost.set("name", "lost");
    });
    app.start();
    app.visit(TestGame::word);
    // Two is what this scene shows without the extra entry. The lost name gives an empty pointer
    // and not an exception, so callers have to test for it.
    EXPECT_EQ(app.loop.stage().childCount(), 2);
    EXPECT_FALSE(app.game->CurrentScene()->GetBackground("lost"));
}

TEST(Scene, PlaysItsBackgroundSoundsOnceAtATime) {
    GameApp app;
    app.start();
    // With the music stopped, the list of playing sounds holds only what the scene starts.
    app.info->musicMngr().Stop();
    app.visit(TestGame::garden);
    // Loading the garden again right after the visit would leave two sounds waiting if the first
    // visit's one were not dropped; the counts of one below rule that out.
    app.game->LoadCurrScene();
    ASSERT_TRUE(app.arrive(TestGame::garden));
    // The sound is due about two seconds after arrival: silence at 1.9, one sound at 2.1, and
    // still just one at 4.1.
    app.run(1.9);
    EXPECT_EQ(app.loop.sounds().playing().size(), 0u);
    app.run(0.2);
    EXPECT_EQ(app.loop.sounds().playing().size(), 1u);
    app.run(2);
    EXPECT_EQ(app.loop.sounds().playing().size(), 1u);
    app.visit(TestGame::word);
    // Three seconds is longer than the sound's delay, so one still waiting from the garden would
    // be heard here.
    app.run(3);
    EXPECT_EQ(app.loop.sounds().playing().size(), 0u);
}

TEST(Scene, SpeaksAnotherLanguageInTheSamePlaces) {
    GameApp app;
    app.start();
    app.visit(TestGame::word);
    Scene& scene = *app.game->CurrentScene();
    const Stage& stage = app.loop.stage();
    const auto english = scene.GetBackground("hello")->texture();
    ASSERT_EQ(stage.childAt(0), scene.GetBackground("hello"));

    // The steps of a language change in order: stop listening, switch the setting, let the scene
    // and then the game drop what belongs to the old language, reload, and add the new objects
    // once the reload has reported back. The stage is empty in between.
    scene.RemoveEventsListners();
    app.info->setting().SwitchLanguage("de");
    scene.LanguageChanged();
    app.game->LanguageChanged();
    EXPECT_EQ(stage.childCount(), 0);
    bool isReloaded = false;
    app.game->ReloadScene(scene, app.scope, [&] { isReloaded = true; });
    EXPECT_FALSE(app.game->BackButtonHandler());
    app.game->LoadPreviousScene();  // ignored meanwhile
    ASSERT_TRUE(app.waitFor([&] { return isReloaded; }));
    scene.AddLanguageSceneObjects();

    // The same scene is still current, which shows that neither the back key nor the call for the
    // previous scene got through during the reload.
    EXPECT_EQ(app.game->CurrentScene(), &scene);
    ASSERT_EQ(stage.childCount(), 2);
    EXPECT_EQ(stage.childAt(0), scene.GetBackground("hello"));
    EXPECT_EQ(stage.childAt(1), scene.GetBackground("hello_again"));
    EXPECT_NE(scene.GetBackground("hello")->texture(), english);
}

TEST(Scene, KeepsDecodedSheetsAndReleasesTextures) {
    GameApp app;
    app.start();
    Scene& garden = app.game->scene(TestGame::garden);
    // The asset is fetched before the garden is ever visited, to show that its sheet is decoded by
    // then.
    const AssetPtr sheet = garden.Asset(garden.AtlasSceneAssetId("shapes"));
    EXPECT_TRUE(sheet->bitmapData());  // ahead of the first visit
    app.visit(TestGame::garden);
    const TexturePtr texture = garden.Atlas("shapes")->sheet();
    app.visit(TestGame::start);
    // Leaving a scene gives up the texture but keeps the decoded bitmap, so the two must be
    // checked apart.
    EXPECT_TRUE(texture->released());
    EXPECT_TRUE(sheet->bitmapData());
    EXPECT_FALSE(garden.isLoaded());
    EXPECT_FALSE(garden.Atlas("nothing"));
}

TEST(Scene, KnowsItsNames) {
    GameApp app;
    app.run(0.3);
    EXPECT_EQ(app.game->scene(TestGame::start).name(), "start_scene");
    EXPECT_EQ(app.game->scene(TestGame::start).analyticsReportName(), "start");
    Scene& scene = app.game->scene(TestGame::start);
    scene.SetName("rooms_scene_sequence");
    // The report name ends where "_scene" begins, even in the middle: "rooms_scene_sequence" gives
    // "rooms", just as "start_scene" gives "start".
    EXPECT_EQ(scene.analyticsReportName(), "rooms");
    // An id of NONE is refused with an Error, while a missing name is not: empty XML gets a
    // stand-by name.
    EXPECT_THROW(CreateScene<support::TestScene>(NONE, Xml(), *app.game, *app.info), Error);
    EXPECT_EQ(CreateScene<support::TestScene>(9u, Xml(), *app.game, *app.info)->name(), "no_name_scene");
}

TEST(Scene, MayKeepItsSoundsApart) {
    GameApp app;
    app.run(0.3);
    // Builds a scene with id 9 and returns the id its sounds are kept under. Only the attributes
    // given at creation count.
    const auto soundsOf = [&app](unsigned attributes, unsigned virtualId) {
        const auto scene =
            CreateScene<Scene>(9u, Xml::make("a_scene"), *app.game, *app.info, attributes, virtualId);
        scene->SetAttributes(Scene::ATTRIBUTE_USE_VIRTUAL_ID);  // too late to matter
        return scene->virtualSceneId();
    };
    // Without the badges attribute the scene's own id 9 is used. With it the id becomes 9 + 100 =
    // 109, unless a virtual id is given, here 50, which then wins.
    EXPECT_EQ(soundsOf(Scene::ATTRIBUTE_PARENTS_CONTROL_REQUIRED, 0), 9u);
    EXPECT_EQ(soundsOf(Scene::ATTRIBUTE_STORE_BADGES_REQUIRED, 0), 109u);
    EXPECT_EQ(soundsOf(Scene::ATTRIBUTE_STORE_BADGES_REQUIRED, 50), 50u);
}

TEST(Scene, ItsPlayButtonHasASoundOfItsOwnWhereverThatIsKept) {
    const Xml xml = Xml::parse(
        "<a_scene><icons_control><play_control file='alone.png' width='90' height='90'>"
        "<click_sound file='audio/short.mp3' volume='1'/></play_control></icons_control></a_scene>");
    // Runs once with the sounds under the scene's own id and once under a virtual one; the click
    // sound must be found either way. Each round has a new app, so nothing loaded by the first can
    // help the second.
    for (const unsigned attributes : {0u, Scene::ATTRIBUTE_USE_VIRTUAL_ID}) {
        GameApp app;
        app.start();
        const auto scene = CreateScene<Scene>(9u, xml, *app.game, *app.info, attributes);
        scene->Load(app.scope, [] {});
        app.run(0.5);
        scene->GetControl("play_control")->ButtonClicked();
        // The newest sound is last in the list, so back() is the click and not the music started
        // earlier.
        EXPECT_TRUE(app.loop.sounds().playing().back().first.ends_with("short.mp3")) << attributes;
    }
}

TEST(SceneSheet, APersistentOneStaysDecoded) {
    support::GameApp app;
    app.start();
    const auto scene = CreateScene<support::TestScene>(
        10u,
        Xml::parse("<room><spritesheets><spritesheet id='a' path='shapes' persistent_bitmap='true'/>"
                   "</spritesheets></room>"),
        *app.game, *app.info);
    bool isReady = false;
    // The sheets are requested from within the callback of Load, so they start only after the
    // scene's own loading is done.
    scene->Load(app.scope, [&] { scene->LoadAtlasesAsync(app.scope, [&isReady] { isReady = true; }); });
    ASSERT_TRUE(app.waitFor([&isReady] { return isReady; }));
    const std::shared_ptr<const Bitmap> picture =
        app.info->assets().Asset(scene->GetAtlasLoader("a")->atlasAssetId())->bitmapData();
    const auto pixels = picture->pixels();
    picture->rest();  // as the graphics side asks of every picture
    // This block is as large as the picture. Had rest() freed the pixels, the block would probably
    // take their memory and a new decoding would land elsewhere, so an unchanged address means
    // that they were never freed.
    const std::vector<std::uint32_t> takesWhatWasFreed(pixels.size());
    EXPECT_EQ(picture->pixels().data(), pixels.data());
}

}  // namespace
}  // namespace game
