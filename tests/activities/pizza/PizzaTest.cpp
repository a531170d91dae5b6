#include <gtest/gtest.h>

#include "activities/pizza/Spots.h"
#include "engine/host/Words.h"
#include "framework/screens/scenes/GameBase.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/activities/common/GiftGames.h"
#include "tests/activities/common/GuideTask.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/TestApp.h"

namespace game::pizza {
namespace {

using support::EvenRun;
using support::RealApp;

Container& PizzaIn(RealApp& app) { return static_cast<Container&>(*app.shown("full_pizza")); }

std::vector<DisplayPtr> Sauce(RealApp& app, bool shown) {
    std::vector<DisplayPtr> spots;
    for (const DisplayPtr& child : PizzaIn(app).children())
        if (child->name.starts_with("tomato_sauce_") && child->name != "tomato_sauce_tool" &&
            child->visible() == shown)
            spots.push_back(child);
    return spots;
}

/// With a finger on the nozzle.
void TakeBottle(RealApp& app, int dough) {
    app.play({"seconds 1.6", "tap pizza_dough_" + std::to_string(dough), "seconds 3.1"});
    app.player.press(app.shown("tomato_sauce_tool")->toGlobal({166, 185}));
    app.player.rounds(1);
}

void SpreadAll(RealApp& app) {
    for (const DisplayPtr& spot : Sauce(app, false)) {
        app.player.move(spot->bounds().centre());
        app.player.rounds(1);
    }
    app.player.lift();
    app.play({"wait fwd", "seconds 2.4"});
}

TEST(Pizza, ASpotCarriesOneToppingAndOneCheese) {
    const struct {
        bool hasCheese, hasTopping, takesTopping, takesCheese;
    } CASES[] = {{false, false, true, true},
                 {true, false, true, false},
                 {false, true, false, true},
                 {true, true, false, false}};
    const Rect box{0, 0, 85, 85};
    for (const auto& [hasCheese, hasTopping, takesTopping, takesCheese] : CASES) {
        Spot spots[] = {{box, hasCheese, hasTopping}};
        EXPECT_EQ(SpotFor(spots, box, false) != nullptr, takesTopping) << hasCheese << hasTopping;
        EXPECT_EQ(SpotFor(spots, box, true) != nullptr, takesCheese) << hasCheese << hasTopping;
    }
}

TEST(Pizza, AToppingLandsWhereItCoversMostIfThatIsEnough) {
    Spot spots[] = {{{0, 0, 100, 100}}, {{60, 0, 100, 100}}};
    const struct {
        double x;
        const Spot* chosen;
    } CASES[] = {{-66, nullptr}, {-64, &spots[0]}, {30, &spots[0]}, {31, &spots[1]}, {400, nullptr}};
    for (const auto& [x, chosen] : CASES) EXPECT_EQ(SpotFor(spots, {x, 0, 100, 100}, false), chosen) << x;
}

TEST(Pizza, SauceShowsOnlyUnderTheNozzleAndEveryDoughCanBeCovered) {
    EvenRun app("pizza");
    for (const auto& [dough, spots] : {std::pair{1, 36u}, {2, 27u}, {3, 36u}, {4, 27u}}) {
        TakeBottle(app, dough);
        EXPECT_EQ(Sauce(app, false).size(), spots);
        const Point end = Sauce(app, false).back()->bounds().centre();
        app.player.move(end);
        app.player.rounds(1);
        EXPECT_FALSE(Sauce(app, true).empty());
        for (const DisplayPtr& spot : Sauce(app, true)) EXPECT_TRUE(spot->bounds().grown(17).contains(end));
        EXPECT_FALSE(app.shown("plate_1"));
        SpreadAll(app);
        app.replay();
    }
}

TEST(Pizza, CheeseLiesBeneathAndWhatMissesFliesBack) {
    EvenRun app("pizza");
    TakeBottle(app, 1);
    SpreadAll(app);
    Container& pizza = PizzaIn(app);
    const int bare = pizza.childCount();
    const long living = DisplayObject::living();
    app.play({"drag plate_3 20,640", "seconds 0.4"});
    EXPECT_EQ(DisplayObject::living(), living);

    app.play({"drag plate_2 tomato_sauce_14", "drag plate_1 tomato_sauce_14"});
    ASSERT_EQ(pizza.childCount(), bare + 2);
    const DisplayPtr tomato = pizza.childNamed("plate_2"), cheese = pizza.childNamed("plate_1");
    EXPECT_LT(pizza.indexOf(*cheese), pizza.indexOf(*tomato));
    EXPECT_EQ(tomato->bounds(), cheese->bounds());
    EXPECT_NEAR(tomato->bounds().centre().x, app.shown("tomato_sauce_14")->bounds().centre().x, 0.01);
}

TEST(Pizza, ItBakesInSightForSixSecondsAndTheOvenEndsWithTheRun) {
    EvenRun app("pizza");
    TakeBottle(app, 2);
    SpreadAll(app);
    app.play({"tap fwd", "wait timer_animation"});
    const double opened = app.now();
    app.playUntil(opened + 7.8);
    const Container& pizza = PizzaIn(app);
    EXPECT_EQ(pizza.x(), 0);
    EXPECT_LT(pizza.parent()->indexOf(*app.shown("background")), pizza.parent()->indexOf(pizza));
    EXPECT_GT(pizza.parent()->indexOf(*app.shown("coal_3")), pizza.parent()->indexOf(pizza));
    EXPECT_FALSE(app.shown("back"));
    EXPECT_EQ(app.sounding("bell"), 0);
    EXPECT_EQ(app.sounding("bbq"), 1);
    app.playUntil(opened + 8.2);
    EXPECT_EQ(app.sounding("bell"), 1);
    EXPECT_EQ(app.sounding("bbq"), 0);

    app.replay();
    TakeBottle(app, 2);
    SpreadAll(app);
    app.play({"tap fwd", "wait timer_animation", "seconds 1"});
    app.replay();
    EXPECT_EQ(app.sounding("bbq"), 0);
    EXPECT_FALSE(app.shown("coal_3"));
}

void MakeAndEat(RealApp& app) {
    const Scene* kitchen = GameBase::CurrentGame().CurrentScene();
    const auto hasLeft = [kitchen] { return GameBase::CurrentGame().CurrentScene() != kitchen; };
    TakeBottle(app, 3);
    SpreadAll(app);
    const int bare = PizzaIn(app).childCount();
    for (int plate = 1; plate <= 6; ++plate)
        app.player.drag("plate_" + std::to_string(plate), "tomato_sauce_" + std::to_string(5 * plate), 0.1);
    EXPECT_EQ(PizzaIn(app).childCount(), bare + 6);
    app.play({"tap fwd", "wait coal_3"});
    EXPECT_NEAR(app.shown("coal_3")->bounds().bottom(), app.loop.stage().stageHeight(), 1);
    app.play({"wait finger"});
    for (int bite = 1; bite < 6; ++bite) app.play({"tap full_pizza"});
    EXPECT_FALSE(app.shown("finger"));
    EXPECT_FALSE(app.waitFor(hasLeft, 3.5));
    app.play({"tap full_pizza"});
    EXPECT_TRUE(app.waitFor(hasLeft, 4));
}

TEST(Pizza, OnATallPhoneOneIsEatenInSixBitesWithAGiftOrWithout) {
    RealApp app("pizza", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    GameBase& game = GameBase::CurrentGame();
    ASSERT_TRUE(game.isGiftExpected());
    MakeAndEat(app);
    EXPECT_TRUE(support::IsAtGifts());

    app.open("pizza");
    ASSERT_FALSE(game.isGiftExpected());
    MakeAndEat(app);
    EXPECT_TRUE(app.comesBackToGames(2));
    EXPECT_EQ(app.events("activity_completion"), 2);
    EXPECT_EQ(app.events("activity_exit"), 0);
}

TEST(Pizza, AnEatenOneFulfilsTheGuidesTask) {
    RealApp app("", {.change = support::OnlyGuideTask("pizza")});
    support::FollowGuide(app, "task_pizza");
    MakeAndEat(app);
    support::TakeGift(app);
    app.play({"tap back_button"});
    EXPECT_TRUE(support::IsPraised(app));
}

TEST(Pizza, ItsGiftIsOnItsBoardAfterARestart) { support::ExpectALastingGift("pizza", MakeAndEat); }

TEST(Pizza, TwoFingersCarryTwoToppingsAndWhatIsInTheAirStaysOutOfTheOven) {
    EvenRun app("pizza");
    TakeBottle(app, 1);
    SpreadAll(app);
    const auto carry = [&app](const char* plate, const char* spot, int finger) {
        app.player.press(app.shown(plate)->bounds().centre(), finger);
        app.player.rounds(1);
        app.player.move(app.shown(spot)->bounds().centre(), finger);
        app.player.rounds(1);
    };
    const int bare = PizzaIn(app).childCount();
    carry("plate_2", "tomato_sauce_0", 1);
    carry("plate_3", "tomato_sauce_35", 2);
    app.player.lift(1);
    app.player.lift(2);
    app.player.rounds(1);
    EXPECT_EQ(PizzaIn(app).childCount(), bare + 2);

    carry("plate_4", "tomato_sauce_14", 1);
    app.play({"tap fwd"});
    app.player.lift(1);
    app.play({"wait timer_animation"});
    EXPECT_FALSE(app.shown("plate_4"));
}

TEST(Pizza, WithABannerThePlatesStayClearOfItAndTheBitesFitTheDough) {
    RealApp app("pizza", {.changeEntry = [](const Xml& entry) { entry.add("ad_banner"); }});
    const auto banner = [] { return GameInfo::gloablGameInfo().adWrapper()->CurrentBannerHeight(); };
    TakeBottle(app, 2);
    SpreadAll(app);
    ASSERT_GT(banner(), 0u);
    EXPECT_LE(app.shown("plate_1")->bounds().bottom(), 1280 - banner());
    app.play({"tap fwd", "wait timer_animation"});
    EXPECT_EQ(banner(), 0u);
    app.play({"wait finger", "tap full_pizza"});
    EXPECT_GT(banner(), 0u);
    EXPECT_NEAR(PizzaIn(app).mask()->width(), app.shown("dough_animation")->width(), 0.01);
}

/// The oven has no back button.
void ExpectTheOvenToEndTheVisit(RealApp& app) {
    TakeBottle(app, 2);
    SpreadAll(app);
    app.play({"tap fwd"});
    EXPECT_TRUE(app.comesBackToGames(6));
    EXPECT_FALSE(app.takeErrors().empty());
}

TEST(Pizza, AnOvenThatCannotLoadEndsTheVisit) {
    const support::HarmedContent content(engine::builtContent());
    content.harm("activity_pizza/backgrounds/oven_background_1.png", support::HarmedContent::missing);
    RealApp app("pizza", {.device = {.manufacturer = "linux", .application = content.folder()}});
    ExpectTheOvenToEndTheVisit(app);
}

TEST(Pizza, AnOvenOfTheElementsOwnThatHasNoCoalsEndsTheVisit) {
    RealApp app("pizza", {.changeEntry = [](const Xml& entry) { entry.add("oven_positioner"); }});
    ExpectTheOvenToEndTheVisit(app);
}

TEST(Pizza, AWideKitchenWorksToo) {
    RealApp app("pizza",
                {.device = {.manufacturer = "linux", .stageWidth = 1280, .stageHeight = 768},
                 .change = [](const Xml& data) { data.set("width", "1280"), data.set("height", "768"); }});
    MakeAndEat(app);
}

}  // namespace
}  // namespace game::pizza
