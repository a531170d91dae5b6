#include "framework/features/hub/GameUtils.h"

#include <gtest/gtest.h>

#include "framework/stage/pictures/AtlasLoader.h"
#include "framework/stage/skeletons/SkeletonGroupLoader.h"
#include "framework/stage/widgets/ClipGroup.h"
#include "tests/framework/features/hub/HubApp.h"

namespace game {
namespace {

using support::HubApp;
using Names = std::vector<std::string>;

void Empty(const Xml& hub) {
    for (const Xml& piece : hub.children()) piece.remove();
}

// Loading

TEST(GameUtils, LoadsOneThingAfterAnotherAndTheStartWaitsForTheLast) {
    HubApp app([](const Xml& hub) {
        hub.parent().add(Xml::parse(R"(<parents_control spritesheet_path="choice">
            <popup><answers_area cols_count="2" rows_count="3"/></popup></parents_control>)"));
    });
    const Names order = {"hub/loading",        "sounds",    "choice",  "hub/ten",  "hub/nine", "hub/fruits",
                         "particles/fountain", "hub/coins", "hub/fee", "hub/stars"};
    Assets& assets = app.info->assets();
    const auto isLoaded = [&](const std::string& name) {
        const unsigned sound = app.info->soundMngr().getSoundInfo(app.hub().globalSounds("b"))->index;
        return assets.Asset(name == "sounds" ? sound : assets.FindAssetIndex(name + ".png"))->isLoaded();
    };
    EXPECT_FALSE(app.hub().CoinsAtlas());
    app.hub().AddLoadCompleteListener(app.scope, app.count());
    for (std::size_t i = 0; i < order.size(); ++i) {
        ASSERT_TRUE(app.waitFor([&] { return isLoaded(order[i]); })) << order[i];
        for (std::size_t later = i + 1; later < order.size(); ++later)
            EXPECT_FALSE(isLoaded(order[later])) << order[later] << " is there with " << order[i];
        EXPECT_EQ(app.game->IsGameReady(), i + 1 == order.size()) << order[i];
    }
    app.start();
    EXPECT_EQ(app.calls, 1);
    EXPECT_TRUE(app.info->Globals()["GameUtilsLoaded"].toBool());
    EXPECT_TRUE(app.hub().globalSpritesheets("9")->AtlasTextureFromName("nine"));
    EXPECT_TRUE(app.hub().globalSpritesheets("fruits"));
    EXPECT_TRUE(app.hub().globalParticles("fountain"));
    EXPECT_EQ(app.hub().Clips()->GetClip()->frameCount(), 3);
    EXPECT_TRUE(app.hub().ActivitySelectionPopup());
    EXPECT_TRUE(app.hub().TestKnobs().ExceptionPopupEnabled);

    app.hub().Load(app.scope, app.count());
    EXPECT_EQ(app.calls, 2);
}

TEST(GameUtils, WhatIsMissingOrWrongDoesNotStopTheStart) {
    HubApp app([](const Xml& hub) {
        for (const char* piece : {"loading_animation", "activity_popup"})
            hub.child(piece).set("path", std::string("lost/") + piece);
        hub.child("particles").child("particle").set("path", "lost/particle");
        hub.child("sounds").child("sound").set("file", "lost/sound.mp3");
        hub.child("cost").child("spritesheets").child("spritesheet").set("path", "lost/fruits");
        hub.child("stars_spritesheet").set("prefixes", "bronze_");
    });
    app.start();
    EXPECT_TRUE(app.hub().CoinsAtlas());
    EXPECT_FALSE(app.info->setting().appSettingObject().has("cost_items_fruits")) << "priced when it is back";
    app.hub().AddLoadingAnimation();
    EXPECT_FALSE(app.player.find("loading_page"));
}

TEST(GameUtils, AWrongConfigurationLeavesNoHalfHubBehind) {
    const HubApp::Change mistakes[] = {
        [](const Xml& hub) { hub.child("cost").child("spritesheets").remove(); },
        [](const Xml& hub) { hub.child("spritesheets").child("spritesheet").set("path", "hub/coins"); },
    };
    for (const auto& mistake : mistakes) {
        EXPECT_THROW(HubApp{mistake}, Error);
        EXPECT_FALSE(GameUtils::instance());
        EXPECT_FALSE(GameBase::Exists());
    }
}

TEST(GameUtils, WithoutItsPiecesItDoesNothingAndCallsBackAtOnce) {
    HubApp app(Empty);
    app.start();
    GameUtils& hub = app.hub();
    const int shown = app.loop.stage().childCount();
    hub.AddLoadingAnimation();
    hub.AnimateStars(app.loop.stage());
    hub.PlayBubbleSound();
    hub.PlayCoinsSound();
    hub.PlayCorrectDropSound();
    hub.PlaySounds(app.scope, {"a"}, {}, app.count());
    hub.PlayRandomSound(app.scope, {"a"}, app.count());
    hub.PlayFireworks(app.scope, app.count(), 3);
    hub.PlayBonus(app.scope, app.count());
    hub.LoadAnimations(app.scope, app.count());
    EXPECT_FALSE(hub.ShowWatchVideoFeedbackPopup(app.scope, "x", app.count()));
    EXPECT_FALSE(hub.ShowWatchVideoActivityPopup(app.scope, "x", app.count()));
    EXPECT_FALSE(hub.ShowSpinsAndCoinsShop(app.scope, "coins", app.count()));
    EXPECT_EQ(app.calls, 7);
    EXPECT_EQ(app.playing(), "");
    EXPECT_EQ(app.loop.stage().childCount(), shown);
    EXPECT_FALSE(hub.CoinsAtlas());
    EXPECT_EQ(hub.InitialCoinsValue(), 0u);
}

TEST(GameUtils, UnloadGivesBackEverySheet) {
    HubApp app;
    app.start();
    const long textures = app.loop.statistics().textures;
    app.hub().Unload();
    EXPECT_EQ(app.loop.statistics().textures, textures - 7);
    EXPECT_FALSE(app.hub().CoinsAtlas());
    EXPECT_FALSE(app.hub().LoadingAtlas());
    EXPECT_FALSE(app.hub().globalSpritesheets("9"));
}

// The loading page

TEST(GameUtils, TheLoadingPageStandsInTheMiddle) {
    const struct {
        const char* flip;
        double pictureY, dotsY;
    } cases[] = {{"True", 1400, 1600}, {"true", 1550, 1480}};
    for (const auto& [flip, pictureY, dotsY] : cases) {
        HubApp app([flip = flip](const Xml& hub) { hub.child("loading_animation").set("flip", flip); },
                   {.stageWidth = 1536, .stageHeight = 3000});
        app.start();
        app.hub().AddLoadingAnimation();
        const auto& page = dynamic_cast<Container&>(*app.player.find("loading_page"));
        EXPECT_EQ(page.childAt(0)->bounds(), (Rect{0, 0, 1536, 3000}));
        EXPECT_EQ(page.childAt(1)->bounds(), (Rect{588, pictureY, 400, 200}));
        EXPECT_EQ(page.childAt(2)->bounds(), (Rect{708, dotsY, 120, 40}));
        app.run(1.2);
        EXPECT_EQ(dynamic_cast<Clip&>(*page.childAt(2)).currentFrame(), 2);
    }
}

TEST(GameUtils, ThereIsOneLoadingPageAtMost) {
    HubApp app;
    app.start();
    app.hub().AddLoadingAnimation();
    app.hub().AddLoadingAnimation();
    ASSERT_TRUE(app.player.find("loading_page"));
    app.hub().RemoveLoadingAnimation();
    EXPECT_FALSE(app.player.find("loading_page"));
}

TEST(GameUtils, FiguresLoadOnceBehindThePage) {
    HubApp app;
    app.start();
    app.hub().LoadAnimations(app.scope, app.count());
    EXPECT_TRUE(app.player.find("loading_page"));
    ASSERT_TRUE(app.waitFor([&] { return app.calls == 1; }));
    EXPECT_TRUE(app.hub().Animations()->GetAnimation("bear"));
    app.hub().RemoveLoadingAnimation();
    app.hub().LoadAnimations(app.scope, app.count());
    EXPECT_EQ(app.calls, 2);
    EXPECT_FALSE(app.player.find("loading_page"));
}

// Sounds

TEST(GameUtils, UnknownNamesAreDroppedBeforeTheDelaysArePaired) {
    HubApp app;
    app.start();
    app.hub().PlaySounds(app.scope, {"a", "x", "b"}, {0.5, 1, 2}, app.count());
    Names heard;
    app.run(0.25);
    for (int halfSeconds = 0; halfSeconds < 6; ++halfSeconds) {
        EXPECT_EQ(app.calls, halfSeconds == 5);
        heard.push_back(app.playing());
        app.run(0.5);
    }
    EXPECT_EQ(heard, (Names{"", "fail_1", "", "", "fail_2", ""}));
}

TEST(GameUtils, EachSoundIsItsOwn) {
    HubApp app;
    app.start();
    const std::pair<void (GameUtils::*)(), const char*> cases[] = {
        {&GameUtils::PlayBubbleSound, "short"},         {&GameUtils::PlayCoinsSound, "click"},
        {&GameUtils::PlayCoinsDecreaseSound, "fail_2"}, {&GameUtils::PlayCorrectDropSound, "praise"},
        {&GameUtils::PlayInorrectDropSound, "fail_1"},
    };
    for (const auto& [play, file] : cases) {
        (app.hub().*play)();
        EXPECT_EQ(app.playing(), file);
        app.run(1);
    }
    app.loop.dice = [] { return 0.9; };
    EXPECT_TRUE(app.hub().PlayRandomSound(app.scope, {"a", "b"}, app.count()));
    EXPECT_EQ(app.playing(), "fail_2");
    EXPECT_FALSE(app.hub().PlayRandomSound(app.scope, {"a", "x"}, app.count()));
    EXPECT_EQ(app.calls, 1);
    app.run(1);
    EXPECT_EQ(app.calls, 2);
}

// Bonus games

TEST(GameUtils, ABonusComesAfterItsNumberOfLevelsAndTheGamesTakeTurns) {
    HubApp app;
    app.start();
    GameUtils& hub = app.hub();
    EXPECT_FALSE(hub.CheckAndPlayBonus(app.scope, app.count())) << "\"global\" is not armed";
    EXPECT_EQ(app.calls, 1);

    std::set<std::string> played;
    for (const auto& [dice, levels] : {std::pair{0.0, 3}, {0.99, 5}}) {
        app.loop.dice = [dice = dice] { return dice; };
        hub.ResetBonusParams(3, 5, "7");
        app.calls = 0;
        for (int level = 1; level <= levels; ++level) {
            EXPECT_EQ(hub.CheckNeedForBonus("7"), level == levels);
            EXPECT_EQ(hub.CheckAndPlayBonus(app.scope, app.count(), "7"), level == levels);
        }
        EXPECT_FALSE(hub.CheckNeedForBonus("7")) << "armed again";
        app.run(0.5);
        const std::string name = app.loop.stage().children().back()->name;
        played.insert(name);
        EXPECT_EQ(app.calls, levels - 1);
        app.run(1);
        EXPECT_EQ(app.calls, levels);
        EXPECT_FALSE(app.player.find(name));
    }
    EXPECT_EQ(played, (std::set<std::string>{"first", "second"}));
}

TEST(GameUtils, ASceneCountsItsOwnLevelsToABonusButNotWhileAGiftIsDue) {
    HubApp app([](const Xml& hub) {
        const Xml garden = hub.parent().child("scenes").child("garden_scene");
        garden.add(Xml::parse("<bonus_feedback_frequency min_freq='2' max_freq='2'/>"));
    });
    app.start();
    app.visit(support::TestGame::garden);
    Scene& garden = *app.game->CurrentScene();
    ASSERT_TRUE(app.game->isGiftExpected());
    for (int level = 0; level < 3; ++level) garden.CheckAndPlayBonus(app.scope, app.count());
    EXPECT_EQ(app.calls, 3);
    EXPECT_FALSE(garden.IsBonusExpected());

    app.game->GiveGift(true, false, false);
    ASSERT_TRUE(app.arrive(support::TestGame::gifts));
    app.visit(support::TestGame::garden);
    garden.CheckAndPlayBonus(app.scope, app.count());
    EXPECT_TRUE(garden.IsBonusExpected());
    EXPECT_FALSE(app.game->scene(support::TestGame::word).IsBonusExpected());
    garden.CheckAndPlayBonus(app.scope, app.count());
    EXPECT_EQ(app.calls, 4) << "the bonus plays";
    EXPECT_TRUE(app.waitFor([&] { return app.calls == 5; }));
}

TEST(GameUtils, ABonusEndsUnheardWithItsSceneAndAnUnknownOneAtOnce) {
    HubApp app;
    app.start();
    app.hub().StartActivity(app.scope, app.count(), "second");
    app.run(0.2);
    ASSERT_TRUE(app.player.find("second"));
    app.visit(support::TestGame::garden);
    app.run(2);
    EXPECT_EQ(app.calls, 0);
    app.hub().StartActivity(app.scope, app.count(), "third");
    EXPECT_EQ(app.calls, 1);
}

TEST(GameUtils, ABonusThatFailsToLoadIsOver) {
    HubApp app([](const Xml& hub) {
        hub.child("animation_activities").child("animation_activity").set("path", "lost");
    });
    app.start();
    app.hub().StartActivity(app.scope, app.count(), "first");
    app.run(0.5);
    EXPECT_EQ(app.calls, 1);
}

// Effects

TEST(GameUtils, FireworksLastTheirTimeAndGiveTheirSheetBack) {
    HubApp app;
    app.start();
    app.loop.stage().addChild(std::make_shared<Container>());
    const long textures = app.loop.statistics().textures;
    // Each takes the place of the one before.
    for (int show = 0; show < 6; ++show) app.hub().PlayFireworks(app.scope, app.count(), 3);
    app.run(2.5);
    const auto sky = std::dynamic_pointer_cast<Container>(app.loop.stage().childAt(2));
    ASSERT_EQ(sky->name, "fireworks");
    EXPECT_EQ(sky->childCount(), 3);
    app.run(1);
    EXPECT_FALSE(sky->parent());
    EXPECT_EQ(app.loop.statistics().textures, textures);
    EXPECT_EQ(app.calls, 0);
    app.run(1);
    EXPECT_EQ(app.calls, 1);
}

TEST(GameUtils, StarsBurstOverAnObjectAgainAndAgain) {
    HubApp app;
    app.start();
    app.loop.dice = [] { return 0.9; };
    Quad object(100, 50, 0);
    object.setPlace(300, 400);
    for (int time = 0; time < 2; ++time) {
        app.hub().AnimateStars(object);
        app.run(0.1);
        const DisplayPtr stars = app.player.find("silver_");
        ASSERT_TRUE(stars);
        EXPECT_EQ(stars->bounds(), (Rect{250, 325, 200, 200}));
        EXPECT_FALSE(stars->touchable);
        app.run(0.2);
        EXPECT_FALSE(stars->parent());
    }
}

TEST(GameUtils, TheOverlayStaysUntilTheNextSceneShows) {
    HubApp app;
    app.start();
    const Container& over = app.loop.stage().over();
    app.hub().AddBitmapOverlay();
    app.hub().AddBitmapOverlay();
    EXPECT_EQ(over.childCount(), 1);
    app.visit(support::TestGame::garden);
    EXPECT_EQ(over.childCount(), 0);
}

TEST(GameUtils, FindsTheFirstObjectOfAClassDepthFirst) {
    Container root;
    const auto box = std::make_shared<Container>();
    const auto nested = std::make_shared<Quad>(1, 1, 0);
    box->addChild(nested);
    root.addChild(box);
    root.addChild(std::make_shared<Quad>(1, 1, 0));
    EXPECT_EQ(GameUtils::FindObjectOfType("Qua", &root), nested);
    EXPECT_EQ(GameUtils::FindObjectOfType("Container", &root), box);
    EXPECT_EQ(GameUtils::FindObjectOfType("Container", box.get()), nullptr);
}

}  // namespace
}  // namespace game
