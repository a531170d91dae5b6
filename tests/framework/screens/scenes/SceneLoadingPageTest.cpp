/*
 * Switches the loading page on through the app's data and watches when it covers the screen during
 * loads. withPage prepares the data and isCovered looks at the stage, so a test only has to load
 * scenes and ask at the right moments. The page must appear as its mode says, go when a load is
 * given up or finished, and carry a bar that a sequence of scenes moves on.
 */
#include <gtest/gtest.h>

#include "framework/screens/scenes/SceneSequence.h"
#include "framework/stage/widgets/ProgressBar.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

GameApp::Change withPage(const std::string& mode, const std::string& builder) {
    return [=](const Xml& data) {
        const Xml page = data.add("game_utils").add("loading_animation");
        page.set("path", "loading_bar");
        // An empty builder leaves the attribute out altogether.
        if (!builder.empty()) page.set("loading_function", builder);
        data.child("scenes").child("garden_scene").set("enable_loading_page", mode);
    };
}

bool isCovered(GameApp& app) {
    const DisplayPtr page = app.loop.stage().over().childNamed("loading_page");
    // It is not enough that the page exists: what lies in the middle of the 768 by 1280 screen
    // must belong to it, so anything drawn above the page counts as not covered. The null check
    // has to come first.
    return page && app.loop.stage().under({384, 640})->within(*page);
}

TEST(SceneLoadingPage, CoversTheLoadsThatItsModeNames) {
    const std::pair<const char*, const char*> cases[] = {
        {"always", "!!"}, {"on_first_load", "!."}, {"on_not_first_load", ".!"}, {"sometimes", ".."}};
    // Without a builder the garden's mode makes no difference and both moves are covered, hence
    // "!!" in all four cases. With one, each visit follows the mode: on_first_load gives "!.", and
    // an unknown word such as sometimes gives "..".
    for (const char* builder : {"", "ProgressBarLoader"}) {
        for (const auto& [mode, wanted] : cases) {
            GameApp app({}, withPage(mode, builder));
            app.start();
            std::string covered;
            for (int visit = 0; visit < 2; ++visit) {
                bool was = false;
                app.game->LoadScene(TestGame::garden, true);
                app.loop.stage().addChild(std::make_shared<Quad>(768, 1280, 0));  // what still opens
                ASSERT_TRUE(app.waitFor([&] {
                    // The page is gone again on arrival, so it has to be looked for at each check
                    // on the way and remembered.
                    was |= isCovered(app);
                    return app.game->current() == TestGame::garden;
                }));
                covered += was ? '!' : '.';
                EXPECT_FALSE(isCovered(app));
                // Leaves the garden, so that the next round has to load it a second time.
                app.visit(TestGame::word);
            }
            EXPECT_EQ(covered, *builder ? wanted : "!!") << mode << " " << builder;  // the hub's: each move
        }
    }
}

TEST(SceneLoadingPage, GoesWhenALoadIsGivenUpOrOnlyTheLanguageChanged) {
    GameApp app({}, withPage("always", "ProgressBarLoader"));
    app.start();
    support::TestScene& garden = app.game->scene(TestGame::garden);
    garden.Load(app.scope, nullptr);  // a scene with ads loads nothing ahead
    EXPECT_FALSE(isCovered(app));
    garden.Load(app.scope, [] {});
    app.run(1);
    EXPECT_TRUE(isCovered(app));
    // No scene was shown after this load, so Unload has to take the page away.
    garden.Unload(true);
    EXPECT_FALSE(isCovered(app));

    app.visit(TestGame::garden);
    garden.LanguageChanged();
    garden.Load(app.scope, [] {});
    app.run(1);
    EXPECT_TRUE(isCovered(app));
    // After a change of language this call finishes the load in place of AddSceneObjects, so it
    // must remove the page too.
    garden.AddLanguageSceneObjects();
    EXPECT_FALSE(isCovered(app));
}

TEST(SceneLoadingPage, ASequenceMovesTheBarOnForEachOfItsScenes) {
    struct Rooms : SceneSequence {
        using SceneSequence::SceneSequence;
        std::unique_ptr<Scene> InstantiateScene(const Xml& xml, unsigned index) override {
            return CreateScene<Scene>(20 + index, xml, game(), gameInfo());
        }
    };
    // The empty mode is the garden's. The rooms switch the page on in their own XML.
    GameApp app({}, withPage("", "ProgressBarLoader"));
    app.start();
    const auto rooms = CreateScene<Rooms>(
        10u,
        Xml::parse(
            R"(<rooms enable_loading_page="always"><scenes><scene/><scene/><scene/></scenes></rooms>)"),
        *app.game);
    rooms->Load(app.scope, [] {});
    app.run(1);
    // The bar is found through the globals, and the test stops here if there is none, since the
    // lines below use the pointer.
    const auto bar = app.info->Globals()["pbar"].as<ProgressBar>();
    ASSERT_TRUE(bar);
    EXPECT_EQ(bar->value(), 15u);
    EXPECT_NEAR(bar->bounds().centre().x, 384, 1);
    // The two calls together take the bar from 15 to 100.
    rooms->IncrementLoadingProgress(NONE);
    rooms->IncrementLoadingProgress(5);
    EXPECT_EQ(bar->value(), 100u);
    rooms->AddSceneObjects();
    EXPECT_FALSE(isCovered(app));
}

}  // namespace
}  // namespace game
