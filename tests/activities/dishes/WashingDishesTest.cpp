#include <gtest/gtest.h>

#include <set>

#include "activities/dishes/Layouts.h"
#include "engine/display/Filter.h"
#include "tests/activities/common/GuideTask.h"
#include "tests/activities/dishes/Kitchen.h"

namespace game::dishes {
namespace {

TEST(DishesStory, TheChoiceOpensWhenBothHaveSpoken) {
    Kitchen app;  // half a second into the story
    app.player.seconds(5);
    EXPECT_FALSE(app.shown("mom_cloud"));
    app.player.seconds(5.1);
    EXPECT_TRUE(app.shown("mom_cloud"));
    EXPECT_FALSE(app.shown("child_cloud") || app.shown("hand_wash"));
    app.player.seconds(0.3);
    EXPECT_TRUE(app.shown("hand_wash"));
    EXPECT_FALSE(app.isSounding("typewriter"));
}

TEST(DishesStory, ATapSkipsItAndTheExitQuestionOnlyInterruptsIt) {
    Kitchen app;
    app.play({"back", "seconds 12", "tap cancel", "seconds 0.5"});
    EXPECT_FALSE(app.shown("hand_wash"));
    EXPECT_TRUE(app.isSounding("typewriter"));
    app.play({"tap 400 1000"});
    EXPECT_TRUE(app.shown("hand_wash"));
    EXPECT_FALSE(app.isSounding("typewriter"));
    app.player.seconds(6);
    EXPECT_FALSE(app.shown("child_cloud") || app.shown("mom_cloud"));
}

TEST(DishesStory, TheBackButtonLeadsOutOfTheStoryAndOutOfTheChoice) {
    Kitchen app("android");
    app.play({"tap home_page", "seconds 1", "tap cancel", "seconds 0.5"});
    EXPECT_FALSE(app.shown("hand_wash"));
    app.play({"tap 400 1000", "wait hand_wash", "tap home_page", "seconds 1", "tap ok"});
    EXPECT_TRUE(app.comesBackToGames());
    app.open("washing_dishes");  // now there is a banner
    EXPECT_GT(app.place("Character").y, app.place("coins_counter").bottom());
}

TEST(DishesStory, AWayWithAPriceIsBoughtFirstAndThatIsNoPartOfTheResult) {
    Kitchen app({.device = {.manufacturer = "linux"}, .changeEntry = [](const Xml& entry) {
                     entry.add(
                         Xml::parse(R"(<costs><asset name="dish_washer" type="coins" price="40"/></costs>)"));
                 }});
    app.choose("dish_washer");
    EXPECT_EQ(app.balance(), 60u);
    EXPECT_FALSE(app.shown("dishes_1"));
    app.play({"tap dish_washer", "seconds 1.1"});
    app.load();
    for (int i = 0; i < 3; ++i) app.dropBrought();
    EXPECT_EQ(app.number("coins"), "1");
}

TEST(DishesByHand, MovesOverTheDishCleanItAndTheTapWaitsForTheSponge) {
    Kitchen app;
    app.choose("hand_wash");
    app.player.press(app.place("spong").centre());
    for (const double x : {700, 720, 700}) app.player.move({x, 1100});
    app.rub(179);
    EXPECT_FALSE(app.shown("pointer"));
    app.rub(1);
    EXPECT_TRUE(app.shown("pointer"));
    EXPECT_EQ(app.shown("dirty")->alpha(), 0);
    EXPECT_FALSE(app.shown("tap_handle"));
    app.player.lift();
    EXPECT_TRUE(app.shown("tap_handle"));
    EXPECT_FALSE(app.shown("spong"));
}

TEST(DishesByHand, AnotherAppsTwelfthDishFoamsToo) { EXPECT_TRUE(SoapLayout(12).child("object")); }

TEST(DishesByHand, RinsingTakesAsLongInSlowRounds) {
    Kitchen app;
    app.choose("hand_wash");
    for (const double round : {1.0 / 60, 1.0 / 20}) {
        app.scrub();
        app.play({"tap tap_handle"});
        EXPECT_TRUE(app.isSounding("water_drops"));
        double seconds = 0;
        for (; seconds < 5 && !app.shown("pointer"); seconds += round) app.loop.round(round);
        EXPECT_NEAR(seconds, 3.2, round + 0.02);
        EXPECT_EQ(app.shown("soap")->alpha(), 0);
        app.play({"tap tap_handle", "seconds 1.1"});
        EXPECT_FALSE(app.isSounding("water_drops"));
        app.handOver();
    }
}

TEST(DishesByHand, SevenDishesLeadToTheBubblesAndTheResultCountsEveryCoin) {
    Kitchen app;
    app.choose("hand_wash");
    for (int dish = 0; dish < 7; ++dish) {
        app.wash();
        const DisplayPtr hand = app.shown("hint_hand");
        EXPECT_EQ(hand != nullptr, dish < 2) << dish;  // until one was handed over
        EXPECT_TRUE(!hand || app.place("clean").contains({hand->x(), hand->bounds().y})) << "its fingertip";
        dish == 0 ? app.dropClean() : app.handOver();
    }
    app.popBubbles();
    EXPECT_EQ(app.number("success") + app.number("fail"), "61");
    app.player.seconds(2);
    EXPECT_GE(app.balance(), 116u);
    EXPECT_EQ(app.number("coins"), std::to_string(app.balance() - 100));
    app.play({"tap ok"});
    ASSERT_TRUE(app.comesBackToGames());

    app.open("washing_dishes");
    app.choose("hand_wash");
    const unsigned dishes = dynamic_cast<ProgressBar&>(*app.shown("progress_bar")).maxValue();
    EXPECT_TRUE(dishes >= 7 && dishes <= 11) << dishes;
}

TEST(DishesByHand, OnATabletADishMayBeLaidOnTheWaitingHandsWrist) {
    Kitchen app({.device = {.manufacturer = "linux", .stageWidth = 1536, .stageHeight = 2048}});
    app.choose("hand_wash");
    for (unsigned handed = 1; handed <= 7; ++handed) {  // also a mug, which is narrower than the hand
        app.wash();
        const Rect dish = app.place("clean");
        app.player.drag("dirty", Point{1536 - dish.width / 2, dish.centre().y}, 0.1);
        app.player.seconds(2.1);
        ASSERT_EQ(app.tally().successDishes, handed) << dish.width;
    }
}

TEST(DishesByHand, TheGuideLeadsToThemAndPraisesTheWork) {
    Kitchen app({.device = {.manufacturer = "linux"}, .change = support::OnlyGuideTask("washing_dishes")});
    support::FollowGuide(app, "task_dishes");
    app.washAllByHand();
    app.play({"tap ok"});
    EXPECT_TRUE(support::IsPraised(app));
}

TEST(DishesByHand, AVideoBuysALifeAndTheLastDishMayTakeIt) {
    Kitchen app("android");
    app.choose("hand_wash");
    for (int dish = 0; dish < 3; ++dish) app.wash(), app.dropClean();
    EXPECT_EQ(app.events("washing_dishes_failure"), 1);
    app.play({"tap add_life", "rounds 2", "ads reward", "ads close", "seconds 1.5"});
    EXPECT_EQ(app.lives(), 1);
    for (int dish = 3; dish < 6; ++dish) app.wash(), app.handOver();
    app.wash(), app.dropClean();
    EXPECT_FALSE(app.shown("coin_bubbles"));
    EXPECT_EQ(app.events("washing_dishes_success"), 1);
    EXPECT_EQ(app.events("activity_completion"), 2);
    app.leave();
}

TEST(Dishes, AFallingDishCannotBeCaught) {
    for (const std::string way : {"hand_wash", "dish_washer"}) {
        Kitchen app;
        app.choose(way);
        if (way == "hand_wash") app.wash();
        const std::string dish = way == "hand_wash" ? "dirty" : "brought_dish";
        app.player.drag(dish, Point{200, 400}, 0.1);
        app.player.seconds(0.2);
        app.player.drag(app.place(dish).centre(), Point{200, 400}, 0.1);
        app.player.seconds(3);
        EXPECT_EQ(app.lives(), 2) << way;
        EXPECT_EQ(app.tally().failedDishes, 1u) << way;
    }
}

TEST(Dishes, AnInterruptedDragGivesTheDishBackToTheHand) {
    for (const bool isByHand : {true, false}) {
        Kitchen app;
        app.choose(isByHand ? "hand_wash" : "dish_washer");
        if (isByHand) app.wash();
        const std::string dish = isByHand ? "dirty" : "brought_dish";
        const Rect offered = app.place(dish);
        const auto interruptBy = [&](std::initializer_list<std::string> commands) {
            SCOPED_TRACE(dish + ", " + *commands.begin());
            app.player.press(offered.centre());
            app.play({"move 200 400", "seconds 0.5"});
            app.play(commands);
            app.player.seconds(2.2);
            EXPECT_EQ(app.lives(), 3);
            EXPECT_LT(std::abs(app.place(dish).x - offered.x) + std::abs(app.place(dish).y - offered.y),
                      0.01);
        };
        interruptBy({"leave", "return", "lift"});
        interruptBy({"press 75 75 1", "lift 1", "seconds 1", "lift", "tap cancel"});  // the home button
        isByHand ? app.handOver() : app.load();
        EXPECT_EQ(app.tally().successDishes, 1u) << dish;
    }
}

TEST(Dishes, TwoFingersChooseOneWayAndTheSecondDropsNoDish) {
    Kitchen app;
    app.play({"tap 400 1000", "seconds 0.5"});
    const Point machine = app.place("dish_washer").centre(), sink = app.place("hand_wash").centre();
    app.player.press(machine, 0), app.player.press(sink, 1);
    app.loop.lift(0), app.loop.lift(1);  // in one round
    app.player.seconds(1.1);
    ASSERT_TRUE(app.shown("brought_dish"));
    EXPECT_FALSE(app.shown("spong"));

    app.player.press({700, 1200}, 2);  // a palm
    const Rect target = app.inRack(app.broughtName())->bounds();
    app.player.press(app.place("brought_dish").centre(), 3);
    app.player.move({200, 400}, 3);
    app.player.press(app.place("brought_dish").centre(), 4), app.player.lift(4);
    app.player.move({target.right(), target.bottom()}, 3), app.player.lift(3);
    EXPECT_EQ(app.tally().successDishes, 1u);
}

TEST(Dishes, OnlyAWonGameFulfilsTheGuidesTask) {
    Kitchen app("", {.change = support::OnlyGuideTask("washing_dishes")});
    for (const bool wins : {false, true}) {
        app.play({"ads none", "games", "wait task_dishes 70", "seconds 2", "tap task_dishes", "wait story"});
        app.player.seconds(1);
        app.choose("dish_washer");
        for (int dish = 0; dish < (wins ? 12 : 3); ++dish) wins ? app.load() : app.dropBrought();
        if (wins) app.play({"seconds 1", "tap start_dishes", "wait coin_bubbles"});
        app.leave();
        EXPECT_EQ(app.events("character_bubble_task task=completed"), wins ? 1 : 0);
    }
}

TEST(DishWasher, TwelveDishesGoBehindTheirRacksAndTheButtonWaitsForTheDoor) {
    Kitchen app;
    app.choose("dish_washer");
    std::set<std::string> seen;
    for (unsigned dish = 1; dish <= 12; ++dish) {
        const std::string name = app.broughtName();
        seen.insert(name);
        EXPECT_GE(app.place("brought_dish").height, 109.9) << "a finger can grasp it";
        const Rect slot = app.inRack(name)->bounds();
        EXPECT_TRUE(app.inRack(name)->filter()->next());
        app.carryTo(name);
        const DisplayPtr placed = app.inRack(name);
        EXPECT_FALSE(placed->filter());
        EXPECT_EQ(placed->bounds(), slot);
        const DisplayPtr rack = app.shown(slot.overlaps(app.place("dishes_1")) ? "dishes_1" : "dishes_2");
        EXPECT_LT(rack->parent()->indexOf(*placed), rack->parent()->indexOf(*rack));
        app.player.seconds(0.8);
        EXPECT_FALSE(app.shown("brought_dish"));
        app.player.seconds(dish < 12 ? 1.4 : 0.3);
        EXPECT_EQ(app.balance(), 100 + dish);
    }
    EXPECT_EQ(seen.size(), 12u);
    app.player.tap(app.place("start_dishes").centre());
    EXPECT_FALSE(app.shown("coin_bubbles"));
    app.play({"seconds 1", "tap start_dishes"});
    app.popBubbles();
    EXPECT_EQ(app.number("success"), "12");
}

TEST(DishWasher, AnothersPlaceBreaksADishAndTheLastOneMayTakeTheLastLife) {
    Kitchen app;
    app.choose("dish_washer");
    const std::string first = app.broughtName();
    const bool isUpper = app.inRack(first)->bounds().overlaps(app.place("dishes_1"));
    app.carryTo(isUpper ? "machine_dirty_1" : "machine_dirty_4");
    app.player.seconds(2.2);
    app.dropBrought();
    for (int dish = 0; dish < 9; ++dish) app.load();
    EXPECT_FALSE(app.inRack(first));
    app.dropBrought();
    EXPECT_EQ(app.lives(), 0);
    app.play({"tap start_dishes"});
    EXPECT_TRUE(app.shown("coin_bubbles"));
}

TEST(DishWasher, ALostGameCanBeLeftOnAPhoneAndTheNextHasThreeLives) {
    Kitchen app("android");
    app.choose("dish_washer");
    for (int dish = 0; dish < 3; ++dish) app.dropBrought();
    app.play({"tap add_life", "rounds 2", "ads reward", "ads close", "seconds 1.5"});
    app.dropBrought();
    EXPECT_EQ(app.number("fail"), "4");
    app.play({"tap exit"});
    ASSERT_TRUE(app.comesBackToGames());
    app.open("washing_dishes");
    app.choose("hand_wash");
    EXPECT_EQ(app.lives(), 3);
    EXPECT_EQ(app.tally().failedDishes, 0u);
}

TEST(DishWasher, ACoinInTheAirIsPaidOnceWhenTheChildLeaves) {
    Kitchen app;
    app.choose("dish_washer");
    app.carryTo(app.broughtName());
    app.play({"back", "wait ok", "tap ok"});
    ASSERT_TRUE(app.comesBackToGames());
    EXPECT_EQ(app.balance(), 101u);
    app.player.seconds(2);
    EXPECT_EQ(app.balance(), 101u);
}

TEST(DishWasher, ABubblesCoinsArePaidTooAndNoResultFollows) {
    Kitchen app("android");
    app.choose("dish_washer");
    for (int dish = 0; dish < 12; ++dish) app.load();
    app.play({"seconds 1", "tap start_dishes"});
    ASSERT_TRUE(app.waitFor([&] { return app.popBubble(); }));
    app.play({"back", "wait ok"});
    ASSERT_EQ(app.balance(), 112u);
    app.play({"tap ok"});
    ASSERT_TRUE(app.comesBackToGames());
    const unsigned paid = app.balance();
    EXPECT_TRUE(paid >= 113 && paid <= 115) << paid;
    app.player.seconds(3);
    EXPECT_EQ(app.balance(), paid);
    EXPECT_EQ(app.events("activity_completion"), 0);
}

}  // namespace
}  // namespace game::dishes
