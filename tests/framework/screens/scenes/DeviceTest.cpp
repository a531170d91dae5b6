/*
 * Plays the device's part: presses the back key in the various states of the game and puts the app
 * to sleep and wakes it. The ad service is replaced by one that appends words to a string owned by
 * the test, so the order of its calls can be compared as text. The sounds that play, the scenes'
 * notes and the loop's journal show the rest.
 */
#include <gtest/gtest.h>

#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

/// Writes down what the game tells the ad service of the device.
struct NotingAds : NoAds {
    explicit NotingAds(std::string& told_) : told(told_) {}
    void DestoryBannerAd() override { told += "no banner "; }
    void Suspend() override { told += "sleep "; }
    void Resume() override { told += "wake "; }
    std::string& told;
};

AppInput noting(std::string& told) {
    AppInput input;
    input.adWrapperClass = [&told](const auto&, auto&, auto&) { return std::make_unique<NotingAds>(told); };
    return input;
}

TEST(BackKey, GoesBackOrLeaves) {
    // Declared before the app and so destroyed after it, because the ads keep a reference to this
    // string.
    std::string adsWereTold;
    GameApp app({.manufacturer = "android"}, {}, noting(adsWereTold));
    EXPECT_TRUE(app.game->BackButtonHandler());  // nothing is on the screen yet
    app.start();
    TestGame& game = *app.game;

    game.LoadNextScene();
    EXPECT_FALSE(game.BackButtonHandler());  // during a move
    ASSERT_TRUE(app.arrive(TestGame::garden));
    game.LoadScene(TestGame::word, true);
    ASSERT_TRUE(app.arrive(TestGame::word));

    game.HWClickEnabled = false;
    EXPECT_FALSE(game.BackButtonHandler());
    EXPECT_FALSE(game.IsMovePending());
    game.HWClickEnabled = true;

    game.scene(TestGame::word).takesBackKey = true;
    EXPECT_FALSE(game.BackButtonHandler());
    EXPECT_FALSE(game.IsMovePending());
    game.scene(TestGame::word).takesBackKey = false;

    // The way here was start, garden, word, so two steps back pass the garden and end at start.
    game.scene(TestGame::word).backSteps = 2;
    EXPECT_FALSE(game.BackButtonHandler());
    ASSERT_TRUE(app.arrive(TestGame::start));

    EXPECT_FALSE(app.loop.sounds().playing().empty());
    // On the first scene there is nothing to go back to, so the handler answers true, and by then
    // the sounds have stopped and the banner is gone.
    EXPECT_TRUE(game.BackButtonHandler());
    EXPECT_TRUE(app.loop.sounds().playing().empty());
    EXPECT_EQ(adsWereTold, "no banner ");
    const std::vector<std::string> journal = app.loop.journal().take();
    // The six are the press before the start, the one during the move, the one while
    // HWClickEnabled is false, the one the scene took, the two steps back and the last one.
    EXPECT_EQ(std::ranges::count(journal, "event button id=hw_back"), 6) << "every press, also an idle one";
}

TEST(Game, SleepsAndWakesWithTheApp) {
    std::string adsWereTold;
    GameApp app({}, {}, noting(adsWereTold));
    app.start();
    app.game->AppDeactiveHandler();
    EXPECT_TRUE(app.loop.sounds().playing().empty());
    app.game->AppActiveHandler();
    EXPECT_EQ(app.loop.sounds().playing().size(), 1u);  // the music
    EXPECT_EQ(app.game->takeNotes(), (std::vector<std::string>{"start sleeps", "start wakes"}));
    EXPECT_EQ(adsWereTold, "sleep wake ");

    // With the music state switched, the same sleep and waking must not start the music again.
    app.info->musicMngr().UpdateMusicState(app.info->setting().SwitchMusicState());
    app.game->AppDeactiveHandler();
    app.game->AppActiveHandler();
    EXPECT_TRUE(app.loop.sounds().playing().empty());
}

}  // namespace
}  // namespace game
