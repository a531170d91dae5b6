/*
 * Checks when the play button of the start screen begins to listen and when a review is asked for.
 * The first test goes through the screen by real moves between scenes; the second calls the
 * scene's steps itself, in the order load, add objects, add listeners, so that it can hold the
 * promotion back in between.
 */
#include "framework/screens/standard/StartScene.h"

#include <gtest/gtest.h>

#include "tests/support/ChoiceApp.h"
#include "tests/support/PromotingApp.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

TEST(StartScene, ListensAtOnceAndAsksForAReviewFromTheSecondVisit) {
    support::ChoiceApp<StartScene> app(
        "<start_scene><play_control file='alone.png' x='300' y='600' width='100' height='100'/>"
        "<icons_control><home_button file='alone.png' width='90' height='90'/></icons_control></start_scene>",
        {.manufacturer = "android"},
        [](const Xml& data) { data.add(Xml::parse("<game_utils><in_app_rate/></game_utils>")); });
    for (int visit = 1; visit <= 3; ++visit) {
        app.enter();
        int reviews = 0;
        for (const std::string& line : app.loop.journal().take()) reviews += line.starts_with("review");
        EXPECT_EQ(reviews, visit > 1) << visit;
        // Nothing runs between the entry and this tap, so the button has to listen from the start.
        app.player.tap("play_control");
        app.arrive(support::ChoiceGame::after);
        EXPECT_FALSE(app.shown("play_control"));
        // Goes two scenes back, past the start screen, so that the next entry is a new visit.
        app.game->LoadPreviousScene(2);
        app.arrive(support::ChoiceGame::before);
    }
}

TEST(StartScene, WaitsOnceForThePromotionFromTheThirdStartOn) {
    support::TemporaryFolder storage;
    support::PromotingFolder folder;
    // The apps share one storage folder, so each counts as a further start of the same
    // installation.
    for (int start = 1; start <= 3; ++start) {
        support::PromotingApp app(folder, {.device = {.manufacturer = "android", .storage = storage.path}});
        app.game->next = support::TestGame::empty;  // the play button leads nowhere
        const auto scene = CreateScene<StartScene>(
            9u,
            Xml::parse(
                "<start_scene><play_control file='alone.png' width='100' height='100'/></start_scene>"),
            *app.game, *app.info);
        const auto show = [&] {
            bool isReady = false;
            scene->Load(app.scope, [&isReady] { isReady = true; });
            ASSERT_TRUE(app.waitFor([&isReady] { return isReady; }));
            app.popup().Unload();  // as if it took long
            scene->AddSceneObjects();
            scene->AddEventsListners();
        };
        // Presses within the 100 x 100 button, with a round of the loop after the press and after
        // the lift, and tells whether the play event was the one reported.
        const auto playsAtATap = [&] {
            app.loop.press(50, 50), app.loop.round();
            app.loop.lift(), app.loop.round();
            return app.told("event button ") == "id=play";
        };
        show();
        // Only the third start has to wait: taps do nothing while the promotion is not loaded, and
        // work soon after its assets have arrived.
        if (start == 3) {
            app.run(1);
            EXPECT_FALSE(playsAtATap());
            app.popup().LoadCriticalAssets(
                app.scope, [&app] { app.popup().LoadRemainingAssets(); }, true);
            app.run(0.4);
        }
        EXPECT_TRUE(playsAtATap()) << start;

        scene->RemoveEventsListners();
        scene->RemoveSceneObjects();
        // The same scene is shown again with the promotion unloaded once more. It plays at once
        // even in the third start, as the waiting is done once only.
        show();
        EXPECT_TRUE(playsAtATap()) << start;
    }
}

}  // namespace
}  // namespace game
