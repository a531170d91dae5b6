/*
 * Puts rows of icons on the garden of a test game, clicks or taps them, and checks what they do to
 * the game, its settings and its journal. The fixture's fields describe the device and the data;
 * open() builds a new app from them and visits the garden, so they must be set before it is
 * called. After that icon() finds a control by name and events() hands over what the journal has
 * gathered. The later tests change the language on a running screen, where the scene is reloaded
 * and the icons are replaced, so icons are looked up again after each change.
 */
#include <gtest/gtest.h>

#include "framework/screens/scenes/icons/GenericIcons.h"
#include "framework/screens/scenes/icons/IconsControls.h"
#include "framework/screens/scenes/icons/LanguageControl.h"
#include "framework/screens/scenes/icons/ResizedIconControl.h"
#include "tests/support/TestGame.h"

namespace game {
namespace {

using support::GameApp;
using support::TestGame;

/// The tests' app with an icon bar on its garden.
struct Icons : testing::Test {
    std::string bar;
    // This and the next two lines are read by open() alone; changing them afterwards has no effect
    // on an app already running.
    std::string manufacturer = "android";
    std::string englishFlag = "flags/en.png";
    bool hasGate = false, isOnTwoScreens = false;
    std::unique_ptr<GameApp> app;

    // The icons text continues the opening tag of the row: first its attributes, if there are any,
    // then ">", then the buttons. The stage keeps the 768 by 1280 shape, so a width of 1080 gives
    // a height of 1800.
    TestGame& open(const std::string& icons, double width = 768) {
        // The old app is destroyed before the next is built, so two never exist together.
        // References taken from an earlier open() are dead from here on.
        app = nullptr;
        app = std::make_unique<GameApp>(
            engine::Device{
                .manufacturer = manufacturer, .stageWidth = width, .stageHeight = width * 1280 / 768},
            [&](const Xml& data) {
                data.child("languages").child("language").set("file", englishFlag);
                if (hasGate)
                    data.add(Xml::parse(
                        "<parents_control spritesheet_path='choice'>"
                        "<popup spritesheet_path='choice' image_asset_id='gate'>"
                        "<answers_area width='90' height='90' cols_count='2' rows_count='3'/></popup>"
                        "</parents_control>"));
                const Xml scenes = data.child("scenes");
                const Xml row = Xml::parse("<icons_control " + icons + "</icons_control>");
                scenes.child("garden_scene").add(row);
                if (isOnTwoScreens) scenes.child("word_scene").add(row);
            });
        app->start();
        app->visit(TestGame::garden);
        // Throws away what start and arrival wrote, so events() begins with what the test itself
        // does.
        app->loop.journal().take();
        return *app->game;
    }
    // Always looks in the garden, whichever scene is current, and asks anew each time.
    IconBaseControl& icon(const std::string& name) {
        return *app->game->scene(TestGame::garden).GetControl(name);
    }
    // Taking the journal empties it: a second call returns only newer lines. Tests that make
    // several checks on the same events therefore keep the string.
    std::string events() {
        std::string all;
        for (const std::string& line : app->loop.journal().take()) all += line + "\n";
        return all;
    }
};

std::string Button(const std::string& name, int width) {
    return "<" + name + " file='alone.png' width='" + std::to_string(width) + "' height='50'/>";
}

TEST_F(Icons, SpreadAcrossTheStage) {
    // A single button is centred: (1080 - 200) / 2 = 440. Several run from padding to padding with
    // equal gaps: 1000 - 2 * 50 - 400 leaves 500, so the gaps are 250 and the second stands at 50
    // + 100 + 250 = 400. In the last row the buttons need 1200 of 980, so each gap is -110 and
    // they overlap: 10, 300, 590.
    struct {
        double stage;
        std::string attributes;
        std::vector<int> widths, expected;
    } const cases[] = {
        {1080, "padding='20'", {200}, {440}},
        {1000, "padding='50'", {100, 200, 100}, {50, 400, 850}},
        {1000, "padding='10'", {400, 400, 400}, {10, 300, 590}},
    };
    const std::vector<std::string> names = {"home_button", "replay_button", "next_game_button"};
    for (const auto& [stage, attributes, widths, expected] : cases) {
        std::string icons = "is_dynamic='x' " + attributes + ">";
        // Design units as wide as stage pixels: 768 of them.
        for (std::size_t i = 0; i < widths.size(); ++i)
            icons += "<" + names[i] + " file='alone.png' width='" + textFrom(widths[i] * 768 / stage) +
                     "' height='50'/>";
        open(icons, stage);
        for (std::size_t i = 0; i < widths.size(); ++i)
            EXPECT_NEAR(icon(names[i]).x(), expected[i], 2) << stage << " " << names[i];
    }
}

TEST_F(Icons, ABackButtonLeadsBackByTapAndByKey) {
    TestGame& game = open(">" + Button("back_button", 90));
    EXPECT_EQ(icon("back_button").icon()->name, "back_button");
    icon("back_button").ButtonClicked();
    const std::string tapped = events();
    EXPECT_NE(tapped.find("back"), std::string::npos);
    EXPECT_NE(tapped.find("exit_without_completion id=garden"), std::string::npos) << tapped;
    // The click has to be reported before the exit it causes.
    EXPECT_LT(tapped.find("button"), tapped.find("exit_without_completion"));
    EXPECT_TRUE(game.IsMovePending());
    ASSERT_TRUE(app->arrive(TestGame::start));

    app->visit(TestGame::garden);
    // The handler returns false although the key does lead back: the game has dealt with the key
    // itself.
    EXPECT_FALSE(game.BackButtonHandler());
    EXPECT_TRUE(app->arrive(TestGame::start));
}

TEST_F(Icons, SimpleButtonsTellAndAct) {
    const auto state = [this] { return static_cast<int>(app->info->gameState); };
    // Each row holds an element, a text its click must leave in the journal, and a check of its
    // effect. The checks reach the app through the fixture, so they see the one opened for their
    // own row. Sharing has no effect inside the game, so its check is simply true.
    const struct {
        const char *element, *event;
        std::function<bool()> acted;
    } cases[] = {
        {"home_button", "home", [&] { return app->arrive(TestGame::start); }},
        {"replay_button", "replay", [&] { return state() == GameInfo::REPLAY_GAME; }},
        {"next_game_button", "next_game", [&] { return state() == GameInfo::RANDOM_GAME; }},
        {"play_control", "play", [&] { return app->arrive(TestGame::word); }},
        {"activity_selection", "activity_selection", [&] { return app->arrive(TestGame::word); }},
        {"light_mode_control", "mode=day", [&] { return app->info->setting().isLightModeOn(); }},
        {"share", "Look: https://example.org/toys", [] { return true; }},
    };
    for (const auto& [element, event, acted] : cases) {
        // One tag carries the attributes for all the elements; each button reads those it knows.
        open("><" + std::string(element) +
             " file='alone.png' on_file='flags/en.png' off_file='flags/de.png' "
             "title='Look: ' width='90' height='90'/>");
        // Two ways to the word scene are prepared: the game's next scene for the play button, and
        // the two globals for the activity selection. They are set for every row, which does the
        // others no harm.
        app->game->next = TestGame::word;
        app->info->Globals()["ActivitySelectionSceneAvailable"] = true;
        app->info->Globals()["ActivitySelectionSceneId"] = int(TestGame::word);
        icon(element).ButtonClicked();
        // The journal is taken before the effect is checked, because acted() may run the app on to
        // another screen and add more lines.
        const std::string told = events();
        EXPECT_NE(told.find(event), std::string::npos) << element << ": " << told;
        EXPECT_TRUE(acted()) << element;
    }
}

TEST_F(Icons, GrownUpsRateTheAppWhereThereIsAGate) {
    const std::string rate = ">" + Button("rate_us", 90);
    // The button pulses as long as the clock holds a tween for its icon.
    const auto pulses = [this] { return app->loop.clock().hasTweens(*icon("rate_us").icon()); };
    open(rate);
    EXPECT_TRUE(pulses());
    icon("rate_us").ButtonClicked();
    EXPECT_NE(events().find("org.example.toys"), std::string::npos);
    // Once the button has been used, it no longer pulses when the screen is visited again.
    app->visit(TestGame::word);
    app->visit(TestGame::garden);
    EXPECT_FALSE(pulses());

    manufacturer = "ios";
    hasGate = true;
    open(rate);
    const Point place = icon("rate_us").icon()->bounds().centre();
    // Keeps a finger on the button for the given time and returns what was reported. With the
    // gate, 2.5 seconds are too short and 3.1 are enough.
    const auto hold = [&](double seconds) {
        app->loop.press(place.x, place.y);
        app->run(seconds);
        app->loop.lift();
        app->run(0.1);
        return events();
    };
    EXPECT_EQ(hold(2.5).find("rate_us"), std::string::npos);
    EXPECT_NE(hold(3.1).find("rate_us"), std::string::npos);

    app->loop.press(place.x, place.y);
    app->run(1);
    // Leaving the screen must end the hold. The finger stays down for four seconds in all, longer
    // than the gate asks for, and still nothing may be reported.
    app->game->LoadPreviousScene();  // with the finger down
    app->run(3);
    EXPECT_EQ(events().find("rate_us"), std::string::npos);
}

TEST_F(Icons, WhatLeadsNowhereLeavesTheScreenAlive) {
    TestGame& game = open(">" + Button("settings", 90));
    icon("settings").ButtonClicked();  // the app has no screen for them
    EXPECT_FALSE(game.IsMovePending());
    // A scene stops listening when a move begins; if it stayed deaf after a move that leads
    // nowhere, the screen would be stuck.
    EXPECT_TRUE(game.scene(TestGame::garden).listens);

    app->visit(TestGame::start);
    // The row in the data belongs to the garden, so the start scene gets a home button through
    // controls built by hand.
    IconsControls home(Xml::parse("<scene><icons_control><home_button/></icons_control></scene>"),
                       game.scene(TestGame::start));
    home.GetControl("home_button")->ButtonClicked();  // at home
    EXPECT_TRUE(game.scene(TestGame::start).listens);
    // An unknown element stops the app from being built. This stands last because open() destroys
    // the app that the game reference points into.
    EXPECT_THROW(open(">" + Button("teapot", 90)), Error);
}

TEST_F(Icons, SwitchesShowTheirSetting) {
    open(
        "><music on_file='flags/en.png' off_file='flags/de.png' width='90' height='90'/>"
        "<generic_toggle_icon spritesheet_id='shapes' on_name='bar' off_name='square' sticky='true' "
        "width='90' height='90'/>");
    const auto picture = [&](const char* name) {
        return std::dynamic_pointer_cast<Image>(icon(name).icon())->texture();
    };
    // The music is on at the start, so this is the picture for "on", and two clicks must bring the
    // very same texture back.
    const TexturePtr on = picture("music");
    icon("music").ButtonClicked();
    EXPECT_FALSE(app->info->setting().isMusicOn());
    EXPECT_TRUE(app->loop.sounds().playing().size() <= 1);  // the click alone
    EXPECT_NE(picture("music"), on);
    icon("music").ButtonClicked();
    EXPECT_EQ(picture("music"), on);

    const TexturePtr off = picture("generic_toggle_icon");
    icon("generic_toggle_icon").ButtonClicked();
    const TexturePtr toggled = picture("generic_toggle_icon");
    EXPECT_NE(toggled, off);
    // A sticky switch goes on and stays on: the second click leaves the picture as the first one
    // made it.
    icon("generic_toggle_icon").ButtonClicked();
    EXPECT_EQ(picture("generic_toggle_icon"), toggled);
}

TEST_F(Icons, AScreensOwnButtonsRunItsHandlers) {
    open(
        "><generic_icon_control control_unique_name='bell' spritesheet_id='shapes' name='bar'/>"
        "<generic_toggle_icon spritesheet_id='shapes' on_name='bar' off_name='square' "
        "x='300' width='90' height='90'/>");
    auto& bell = dynamic_cast<GenericIconControl&>(icon("bell"));
    auto& lamp = dynamic_cast<GenericToggleIcon&>(icon("generic_toggle_icon"));
    // Without a handler the click does nothing and is not even reported.
    bell.ButtonClicked();
    EXPECT_EQ(events().find("button"), std::string::npos);
    std::string ran;
    bell.ClickHandler = [&ran] { ran += "bell "; };
    // The handler belongs to switching on only, so of the three taps below the first and the third
    // run it and the second does not.
    lamp.ToggleOnHandler = [&ran] { ran += "lamp "; };
    bell.ButtonClicked();
    const Point at = lamp.icon()->bounds().centre();
    for (int i = 0; i < 3; ++i) {  // on, off, on, as quickly as a child taps a toy
        app->loop.press(at.x, at.y), app->run(0.1);
        app->loop.lift(), app->run(0.1);
    }
    EXPECT_EQ(ran, "bell lamp lamp ");
    const std::string told = events();
    EXPECT_NE(told.find("id=bell"), std::string::npos) << told;
    EXPECT_NE(told.find("id=generic_toggle_icon"), std::string::npos) << told;
}

TEST_F(Icons, ALanguageChangesOnTheRunningScreen) {
    TestGame& game = open("><language x='600' width='120' height='80'/>");
    ASSERT_TRUE(app->waitFor([&] { return app->info->Globals()["GameUtilsLoaded"].toBool(); }));
    const DisplayPtr english = icon("language").icon();
    // Choosing the present language again is no change: the scene goes on listening and no click
    // is reported.
    dynamic_cast<LanguageControl&>(icon("language")).ChangeLanguage("en");
    EXPECT_TRUE(game.scene(TestGame::garden).listens);  // nothing changes
    EXPECT_EQ(events().find("button_language"), std::string::npos);
    icon("language").ButtonClicked();
    EXPECT_EQ(app->info->setting().language().language, "de");
    EXPECT_FALSE(game.BackButtonHandler());  // not while it reloads
    // The scene listens again only when its reload is over, which makes this the sign to wait for.
    ASSERT_TRUE(app->waitFor([&] { return game.scene(TestGame::garden).listens; }));
    // The reload replaces the icon, so it has to be fetched again. The old one must be off the
    // stage, or two flags would lie on top of each other.
    const DisplayPtr german = icon("language").icon();
    ASSERT_TRUE(german);
    EXPECT_NE(german, english);
    EXPECT_EQ(german->stage(), &app->loop.stage());
    EXPECT_EQ(english->stage(), nullptr);
    EXPECT_NEAR(german->bounds().x, 600, 1);
    EXPECT_NE(events().find("button_language"), std::string::npos);
}

TEST_F(Icons, EachScreenShowsTheFlagOfThePresentLanguage) {
    isOnTwoScreens = true;
    TestGame& game = open("><language x='600' width='120' height='80'/>");
    ASSERT_TRUE(app->waitFor([&] { return app->info->Globals()["GameUtilsLoaded"].toBool(); }));
    // The word scene comes twice: on its second visit the language has been changed in the garden
    // meanwhile, and it must not show the flag it had when it was left.
    for (const unsigned screen : {TestGame::word, TestGame::garden, TestGame::word}) {
        app->visit(screen);
        const auto flag = [&] {
            const DisplayPtr icon = game.scene(screen).GetControl("language")->icon();
            return std::dynamic_pointer_cast<Image>(icon);
        };
        // It is not enough that some flag is there: it must be on the stage, its texture must not
        // be released, and it must be the very texture of the present language's flag asset.
        const auto isPresent = [&] {
            const unsigned present = app->info->setting().language().flagAssetIndex;
            return flag() && flag()->stage() && !flag()->texture()->released() &&
                   flag()->texture() == app->info->assets().Asset(present)->texture();
        };
        EXPECT_TRUE(isPresent()) << screen;
        game.scene(screen).GetControl("language")->ButtonClicked();
        ASSERT_TRUE(app->waitFor([&] { return game.scene(screen).listens; }));
        EXPECT_TRUE(isPresent()) << screen;
    }
}

TEST_F(Icons, AnotherFlagStandsWhereOneIsMissing) {
    englishFlag = "flags/none.png";
    TestGame& game = open("><language x='600' width='120' height='80'/>");
    // Any flag will do here, as long as it is on the stage and can still be drawn.
    const auto hasFlag = [&] {
        const auto flag = std::dynamic_pointer_cast<Image>(icon("language").icon());
        return flag && flag->stage() && !flag->texture()->released();
    };
    EXPECT_TRUE(app->waitFor(hasFlag));
    ASSERT_TRUE(app->waitFor([&] { return app->info->Globals()["GameUtilsLoaded"].toBool(); }));
    // Each language differs from the one before, beginning with the English the app starts in, so
    // every step causes a real reload. English comes up twice, to meet the missing file again from
    // two sides.
    for (const char* language : {"de", "en", "en_gb", "en"}) {
        dynamic_cast<LanguageControl&>(icon("language")).ChangeLanguage(language);
        ASSERT_TRUE(app->waitFor([&] { return game.scene(TestGame::garden).listens; }));
        EXPECT_TRUE(app->waitFor(hasFlag)) << language;
    }
    app->visit(TestGame::word);
    app->visit(TestGame::garden);
    EXPECT_TRUE(app->waitFor(hasFlag));
}

TEST_F(Icons, AButtonWithAWordSpeaksTheNewLanguageInItsPlace) {
    // The buttons take their word from a file, from a switch's two files and from a sheet, since
    // each kind has to be renewed by the language change.
    TestGame& game = open(
        "is_dynamic='x' padding='20'><home_button file='hello.png' y='300' width='100' height='60'/>"
        "<replay_button file='hello.png' y='300' width='100' height='60'/>"
        "<light_mode_control on_file='hello.png' off_file='hello.png' width='100' height='60'/>"
        "<next_game_button spritesheet_id='words' name='hello' y='300' width='100' height='60'/>"
        "<language y='300' width='120' height='80'/>");
    const auto names = {"home_button", "replay_button", "light_mode_control", "next_game_button"};
    const auto word = [&](const char* name) { return std::dynamic_pointer_cast<Image>(icon(name).icon()); };
    const Rect place = word("replay_button")->bounds();
    // The button has no x of its own, so a place this far right shows that the row has been
    // spread.
    EXPECT_GT(place.x, 150);
    std::map<std::string, TexturePtr> english;
    for (const char* name : names) english[name] = word(name)->texture();
    icon("language").ButtonClicked();
    ASSERT_TRUE(app->waitFor([&] { return game.scene(TestGame::garden).listens; }));
    for (const char* name : names) {
        EXPECT_TRUE(word(name)->stage()) << name;
        EXPECT_FALSE(word(name)->texture()->released()) << name;
        EXPECT_NE(word(name)->texture(), english[name]) << name;
    }
    const TexturePtr sheet = game.scene(TestGame::garden).Atlas("words")->sheet();
    // A picture cut from a sheet must belong to the sheet loaded for the new language, not to the
    // old one.
    EXPECT_EQ(word("next_game_button")->texture()->sheet(), sheet);
    app->visit(TestGame::word);
    // Leaving the garden releases the new sheet, and the English part must be gone as well.
    EXPECT_TRUE(sheet->released() && english["next_game_button"]->released());
    app->visit(TestGame::garden);
    EXPECT_EQ(word("replay_button")->bounds(), place);
    // The tap goes to the place noted before the language change, so the button must not only be
    // drawn there but also be touched there.
    app->loop.press(place.centre().x, place.centre().y), app->loop.round();
    app->loop.lift(), app->loop.round();
    EXPECT_EQ(app->info->gameState, GameInfo::REPLAY_GAME);
}

TEST_F(Icons, APulseMayPause) {
    open(">" + Button("home_button", 90));
    Scene& garden = app->game->scene(TestGame::garden);
    struct Pulsing : ResizedIconControl {
        using ResizedIconControl::ResizedIconControl;
    };
    const Xml xml = Xml::parse("<pulse spritesheet_id='shapes' name='square' width='100' height='100'/>");
    // The checks fall at 1.9, 3.0, 5.2, 11.9 and 12.6 seconds. The icon waits at 0.5 until 2,
    // pulses for three seconds until 5, and rests at the size it has reached until 12, ten seconds
    // after the pulse began. Then it shrinks from there without a jump.
    Pulsing pulsing(xml, garden, {.from = 0.5, .to = 1, .total = 10, .startDelay = 2, .time = 3});
    // The pulse is not in the garden's own row, so it is put on the stage and taken off again by
    // hand.
    pulsing.AddSceneObject();
    const auto scaleAfter = [&](double seconds) {
        app->run(seconds);
        return pulsing.icon()->scale();
    };
    EXPECT_EQ(scaleAfter(1.9), 0.5);
    EXPECT_NEAR(scaleAfter(1.1), 1, 0.02);
    const double paused = scaleAfter(2.2);
    EXPECT_NEAR(paused, 1, 0.02);
    EXPECT_EQ(scaleAfter(6.7), paused);
    EXPECT_LT(scaleAfter(0.7), paused - 0.1) << "it goes on from there";
    pulsing.RemoveSceneObject();
    EXPECT_THROW(pulsing.InitAnimationParameters(10, 2, 0.5), Error);
}

}  // namespace
}  // namespace game
