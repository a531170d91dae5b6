/*
 * Moves the game between the scenes of a small test game and checks where it ends and in which
 * order the scenes load, show, listen and unload. A request only starts a move; the loop must run
 * before it ends, which is why most requests are followed by arrive, visit or waitFor. The test
 * scenes write notes about what happens to them and have switches that make them fail in different
 * ways. Later tests mix the requests at random and repeat a tour to see whether anything piles up.
 */
#include <gtest/gtest.h>

#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;
using support::TestScene;
using Notes = std::vector<std::string>;

TEST(Moves, TheStartBuildsOneSceneAFrame) {
    GameApp app;
    Notes notes;
    for (int frame = 1; frame <= 6; ++frame) {
        // One round is one frame. The notes are taken after each, so the number in front tells in
        // which frame a slot was built.
        app.loop.round();
        for (const std::string& note : app.game->takeNotes()) {
            notes.push_back(std::to_string(frame) + ": " + note);
        }
    }
    EXPECT_EQ(notes, (Notes{"1: hook", "2: slot 0", "3: slot 1", "4: slot 2", "5: slot 3", "6: slot 4"}));
    EXPECT_FALSE(app.game->IsGameReady());
    ASSERT_TRUE(app.waitFor([&] { return app.game->IsGameReady(); }));
    EXPECT_EQ(app.game->takeNotes(), (Notes{"start loads", "start uploads"}));
    // Ready means only that the start scene is loaded; it does not show before ActivateStartScene.
    EXPECT_FALSE(app.game->CurrentScene());

    app.game->ActivateStartScene();
    app.game->ActivateStartScene();  // the second call does nothing
    EXPECT_EQ(app.game->takeNotes(), (Notes{"start shows", "start listens"}));
    EXPECT_GT(app.loop.stage().childCount(), 0);
}

TEST(Moves, TheOldScreenStaysUntilTheNewOneIsReady) {
    GameApp app;
    app.start();
    app.game->LoadNextScene();
    EXPECT_FALSE(app.game->scene(TestGame::start).listens);
    EXPECT_TRUE(app.game->CurrentScene()->IsSceneActive());
    EXPECT_GT(app.loop.stage().childCount(), 0);
    ASSERT_TRUE(app.arrive(TestGame::garden));
    // The old scene goes deaf as the move begins, so no second tap gets through, but it goes only
    // once the garden has uploaded. It is deaf a second time as it is taken down, so
    // RemoveEventsListners must bear a repeated call.
    EXPECT_EQ(app.game->takeNotes(), (Notes{"start is deaf", "start gives up extras", "garden loads",
                                            "garden uploads", "start is deaf", "start goes",
                                            "start unloads safely", "garden shows", "garden listens"}));

    app.game->LoadCurrScene();  // to itself: nothing is unloaded
    ASSERT_TRUE(app.waitFor([&] { return !app.game->IsMovePending(); }));
    EXPECT_EQ(app.game->takeNotes(),
              (Notes{"garden is deaf", "garden gives up extras", "garden loads", "garden uploads",
                     "garden is deaf", "garden goes", "garden shows", "garden listens"}));
}

TEST(Moves, TheStartScreenWaitsForWhatOthersLoadAhead) {
    GameApp app;
    // The slots are built one a frame, so the loop has to run before the word scene can be given
    // its startup time.
    app.run(0.5);
    app.game->scene(TestGame::word).startupSeconds = 1.02;
    app.start();  // half a second of it passes here
    app.game->LoadNextScene();
    app.run(0.45);  // asked at 0, 0.2 and, with 0.52 s to wait for, in vain at 0.5
    EXPECT_TRUE(app.game->scene(TestGame::start).listens);
    app.run(0.4);
    EXPECT_EQ(app.game->takeNotes(), Notes{});
    // The pauses between the questions grow from 0.2 to 0.3 s and on. The load ahead is over soon
    // after 0.5 s, yet the next question comes only after the 0.85 s run so far and before 0.95 s.
    app.run(0.1);
    EXPECT_FALSE(app.game->scene(TestGame::start).listens);
    EXPECT_TRUE(app.arrive(TestGame::garden));
}

TEST(Moves, TheWayBackIsTheWayThere) {
    // Short names for the table below. Those after start count up by one, so they must stand in
    // the order of TestGame's slots.
    enum { start = TestGame::start, garden, word, gifts };
    const struct {
        const char* move;
        std::function<void(TestGame&)> go;
        unsigned arrives;
    } steps[] = {
        {"on", [](auto& game) { game.LoadNextScene(); }, garden},
        {"to a given scene", [](auto& game) { game.LoadScene(word, true); }, word},
        {"back", [](auto& game) { game.LoadPreviousScene(); }, garden},
        {"on to itself: not twice on the way", [](auto& game) { game.LoadNextScene(); }, garden},
        {"aside", [](auto& game) { game.LoadScene(gifts, false); }, gifts},
        {"back from aside: past the scene that led there", [](auto& game) { game.LoadPreviousScene(); },
         start},
        {"back from the first scene: it stays", [](auto& game) { game.LoadPreviousScene(5); }, start},
        {"on", [](auto& game) { game.LoadNextScene(); }, garden},
        {"on", [](auto& game) { game.LoadScene(word, true); }, word},
        {"on", [](auto& game) { game.LoadScene(gifts, true); }, gifts},
        {"two back by the flag, whatever is asked",
         [](auto& game) {
             // The way is start, garden, word, gifts. Three steps would end at start; the flag
             // makes it two, which is the garden.
             GameInfo::Instance().Globals()["DoubleBack"] = true;
             game.LoadPreviousScene(3);
         },
         garden},
        {"on", [](auto& game) { game.LoadScene(word, true); }, word},
        {"home", [](auto& game) { game.LoadHomeScene(); }, start},
        {"home again", [](auto& game) { game.LoadHomeScene(); }, start},
        {"to a play scene that was not visited",
         [](auto& game) {
             game.play = word;
             // After going home only start lies behind, and the step that follows checks that back
             // from the play scene leads there.
             game.LoadPlayScene();
         },
         word},
        {"back", [](auto& game) { game.LoadPreviousScene(); }, start},
    };
    GameApp app;
    app.start();
    // The steps share one game and each relies on the way left by those before it, so they cannot
    // be reordered or left out singly.
    for (const auto& step : steps) {
        step.go(*app.game);
        ASSERT_TRUE(app.arrive(step.arrives)) << step.move << ": at " << app.game->current();
        ASSERT_TRUE(app.game->scene(step.arrives).listens) << step.move;
        ASSERT_EQ(app.loop.stage().childCount() > 0, true) << step.move;
    }
    // The move that obeyed the flag also cleared it, or every later step back would have been a
    // double one.
    EXPECT_EQ(GameInfo::Instance().Globals()["DoubleBack"], Value(false));
}

TEST(Moves, OneAtATime) {
    GameApp app;
    app.start();
    GameInfo::Instance().Globals()["DoubleBack"] = true;
    app.game->LoadNextScene();
    app.game->LoadPreviousScene();  // ignored, but the flag is spent
    app.game->LoadHomeScene();
    app.game->LoadScene(TestGame::word, true);
    EXPECT_EQ(GameInfo::Instance().Globals()["DoubleBack"], Value(false));
    // The first request wins. Those made during the move are dropped.
    ASSERT_TRUE(app.arrive(TestGame::garden));
    app.game->LoadPreviousScene();
    ASSERT_TRUE(app.arrive(TestGame::start));
}

TEST(Moves, AnEmptySlotIsRefused) {
    GameApp app;
    app.start();
    app.game->next = app.game->play = TestGame::empty;
    app.game->scene(TestGame::start).RemoveEventsListners();  // as the icon did that asks for the move
    app.game->LoadNextScene();
    // A refused move has to give the present scene its listeners back, otherwise the player would
    // be left on a deaf screen.
    EXPECT_TRUE(app.game->scene(TestGame::start).listens);
    app.game->LoadPlayScene();
    // LoadNextScene and LoadPlayScene put up with an empty slot, but LoadScene throws, for an
    // empty slot as well as for a number beyond the last one.
    EXPECT_THROW(app.game->LoadScene(TestGame::empty, true), Error);
    EXPECT_THROW(app.game->LoadScene(77, true), Error);
    // No refusal may leave a move pending, since that would block the good request below.
    EXPECT_FALSE(app.game->IsMovePending());
    app.game->next = TestGame::garden;
    app.game->LoadNextScene();
    EXPECT_TRUE(app.arrive(TestGame::garden));
}

TEST(Moves, ASceneThatCannotShowIsLeftAtOnce) {
    GameApp app;
    // Lets the loop build the slots first, because the word scene must exist before it can be
    // marked as broken.
    app.run(0.2);
    app.game->scene(TestGame::word).isBroken = true;
    app.start();
    app.visit(TestGame::garden);
    // With false the garden is not put on the way back, and still it is the scene to return to.
    for (const bool pushScene : {true, false}) {
        app.game->LoadScene(TestGame::word, pushScene);
        EXPECT_TRUE(app.arrive(TestGame::garden));
        EXPECT_TRUE(app.game->scene(TestGame::garden).listens);
    }
    // The two failed visits left no trace on the way: one press leads from the garden to start.
    EXPECT_FALSE(app.game->BackButtonHandler());
    EXPECT_TRUE(app.arrive(TestGame::start));
}

TEST(Moves, ErrorsOfTheOldSceneDoNotHoldTheChildThere) {
    GameApp app;
    app.loop.crashed.listen(app.scope, [] {});
    app.start();
    app.visit(TestGame::garden);
    app.game->scene(TestGame::garden).isStuck = true;
    // From here on each frame of the stage throws, and the move must come to its end all the same.
    app.loop.stage().frame.listen(app.scope, [] { throw Error("in every round"); });
    app.visit(TestGame::word);
    EXPECT_TRUE(app.game->scene(TestGame::word).listens);
}

TEST(Moves, AnErrorAmidALoadEndsTheMove) {
    GameApp app;
    int errors = 0;
    app.loop.crashed.listen(app.scope, [&errors] { ++errors; });
    app.start();
    app.visit(TestGame::garden);
    TestScene &garden = app.game->scene(TestGame::garden), &word = app.game->scene(TestGame::word);
    bool called = false;
    // Set before the move and due at 1 s, inside the 1.1 s run below. It shows that giving up the
    // load does not cancel the calls that were already waiting.
    app.loop.clock().call(app.scope, 1, [&called] { called = true; });
    word.stumbles = true;
    app.game->LoadScene(TestGame::word, true);
    app.run(1.1);
    EXPECT_FALSE(app.game->IsMovePending());
    EXPECT_TRUE(garden.listens);
    EXPECT_TRUE(called) << "what the present scene waits for still comes";
    // The failed load is reported once and not tried again in each round.
    EXPECT_EQ(errors, 1);

    word.stumbles = false;
    app.visit(TestGame::word);
    word.stumbles = true;  // in its new language
    // This time the failing scene is the one on the screen, so the game cannot stay there and goes
    // back to the garden.
    app.game->ReloadScene(word, app.scope, nullptr);
    EXPECT_TRUE(app.arrive(TestGame::garden));
    EXPECT_TRUE(garden.listens);
}

TEST(Moves, ASceneThatCannotLoadLeavesThePresentOneInUse) {
    GameApp app;
    app.start();
    app.game->scene(TestGame::word).isLost = true;
    app.visit(TestGame::garden);
    // A lost scene throws straight at the caller, whereas one that stumbles fails later in the
    // loop and is heard through crashed.
    EXPECT_THROW(app.game->LoadScene(TestGame::word, true), Error);
    EXPECT_FALSE(app.game->IsMovePending());
    EXPECT_TRUE(app.game->scene(TestGame::garden).listens);
    app.game->LoadPreviousScene();
    EXPECT_TRUE(app.arrive(TestGame::start)) << "the lost scene is not on the way back";
}

TEST(Moves, AnyOrderEndsOnAScreenThatListens) {
    GameApp app;
    std::string error;
    app.loop.crashed.listen(app.scope, [&error](const std::string& message) { error = message; });
    app.start();
    TestGame& game = *app.game;
    // Gives a whole number from 0 to sides - 1, for a random() that stays below 1.
    const auto dice = [&app](unsigned sides) { return static_cast<unsigned>(app.loop.random() * sides); };
    const auto changeLanguage = [&] {
        // During a move the current scene is about to go, so the language is changed only at rest.
        if (game.IsMovePending()) return;
        Scene& scene = *game.CurrentScene();
        // The scene is deaf while its texts are replaced and listens again only in the callback,
        // after its new objects were added.
        scene.RemoveEventsListners();
        app.info->setting().SwitchLanguage();
        scene.LanguageChanged();
        game.LanguageChanged();
        game.ReloadScene(scene, app.scope, [&scene] {
            scene.AddLanguageSceneObjects();
            scene.AddEventsListners();
        });
    };
    // Each action may come in any state, also during a move, so none of them checks first whether
    // the game is at rest except the change of language.
    const std::function<void()> actions[] = {
        [&] { game.next = dice(5), game.LoadNextScene(); },
        [&] { game.LoadPreviousScene(dice(4)); },
        [&] { game.LoadHomeScene(); },
        [&] { game.play = dice(4), game.LoadPlayScene(); },
        [&] { game.LoadScene(dice(4), dice(2)); },
        [&] { game.LoadCurrScene(); },
        [&] { game.BackButtonHandler(); },
        [&] { game.GiveGift(dice(2), dice(2)); },
        [&] { app.info->Globals()["DoubleBack"] = true; },
        [&] { app.loop.leave(), app.loop.comeBack(); },
        changeLanguage,
    };
    unsigned visits = 0;
    for (int round = 0; round < 300; ++round) {
        for (unsigned i = dice(6); i > 0; --i) {
            actions[dice(std::size(actions))]();
            // Runs 0 to 3 frames, at most 0.05 s, so that the next action often meets a move that
            // is still under way.
            app.run(dice(4) / 60.0);
        }
        ASSERT_TRUE(app.waitFor([&] { return !game.IsMovePending(); })) << round;
        app.run(0.1);
        ASSERT_EQ(error, "") << round;
        ASSERT_GT(app.loop.stage().childCount(), 0) << round;
        for (unsigned slot = 0; slot < 4; ++slot) {
            // Exactly one of the four scenes may listen and be active, and it must be the current
            // one. This catches an old scene that was left open as well as a new one that stayed
            // deaf.
            ASSERT_EQ(game.scene(slot).listens, slot == game.current()) << round << ": " << slot;
            ASSERT_EQ(game.scene(slot).IsSceneActive(), slot == game.current()) << round << ": " << slot;
        }
        visits += game.current() != TestGame::start;
    }
    // Guards the test itself: if nearly all 300 rounds ended at start, the checks above would pass
    // without having tried much.
    EXPECT_GT(visits, 50u);
}

TEST(Moves, TwentyVisitsLeaveNothingBehind) {
    GameApp app;
    app.start();
    const auto tour = [&] {
        for (unsigned slot : {TestGame::word, TestGame::gifts, TestGame::start, TestGame::garden}) {
            app.visit(slot);
            app.run(2.5);  // long enough for the garden's birds
            // The notes would otherwise grow with each tour.
            app.game->notes.clear();
        }
    };
    // Two tours come first, so that whatever is made once and then kept is already there when the
    // counting begins. Each tour ends in the garden, so both counts are taken on the same screen.
    tour();
    tour();
    const Loop::Statistics before = app.loop.statistics();
    for (int i = 0; i < 20; ++i) tour();
    const Loop::Statistics after = app.loop.statistics();
    // One load for each of the 2 + 20 tours.
    EXPECT_EQ(app.game->scene(TestGame::garden).currentLoad(), 22u);
    // Makes sure that the comparisons below are not just 0 with 0.
    EXPECT_GT(before.displayObjects, 0);
    EXPECT_GT(before.textures, 0);
    EXPECT_GT(before.kept, 0);
    EXPECT_EQ(after.displayObjects, before.displayObjects);
    EXPECT_EQ(after.textures, before.textures);
    EXPECT_EQ(after.kept, before.kept);
}

TEST(EarlyMove, IsIgnoredBeforeTheFirstScreen) {
    support::GameApp app;
    ASSERT_TRUE(app.waitFor([&app] { return app.game->IsGameReady(); }));
    app.game->LoadScene(support::TestGame::garden, true);
    // Gives a move that was wrongly accepted the time to happen before current is checked.
    app.run(0.5);
    EXPECT_EQ(app.game->current(), NONE);
    app.start();
    EXPECT_EQ(app.game->current(), support::TestGame::start);
}

}  // namespace
}  // namespace game
