/*
 * Sends the start scene through three rounds of entering, tapping play at once and coming back,
 * and counts the rating requests that the loop's journal holds for each round.
 */
#include "framework/scenes/StartScene.h"

#include <gtest/gtest.h>

#include "tests/support/ChoiceApp.h"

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
        // take runs once a visit, so the wanted counts are 0, 1 and 1. The comparison is with a
        // bool, so two requests in one visit would fail as well.
        for (const std::string& line : app.loop.journal().take()) reviews += line.starts_with("review");
        EXPECT_EQ(reviews, visit > 1) << visit;
        app.player.tap("play_control");
        app.arrive(support::ChoiceGame::after);
        EXPECT_FALSE(app.shown("play_control"));
        app.game->LoadPreviousScene(2);
        app.arrive(support::ChoiceGame::before);
    }
}

}  // namespace
}  // namespace game
