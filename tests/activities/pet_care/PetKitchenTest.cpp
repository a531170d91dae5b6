#include "activities/pet_care/FoodStock.h"
#include "tests/activities/pet_care/PetApp.h"

namespace game::pet_care {
namespace {

struct Kitchen : PetApp {
    explicit Kitchen(const Value::Map& stock = {}, const Setup& setup = {}) : PetApp(setup) {
        if (!stock.empty()) PetStore().set("foodDictionary", stock);
        enter("eat_button", "pet_kitchen");
    }
    void feed(const std::string& food) { player.drag(food, "pet_mouth", 0.2); }
    static int portions(const char* food) { return FoodStock().Portions(food); }
    static int allPortions() {
        const FoodStock stock;
        int sum = 0;
        for (const auto& [food, portions] : stock.foods()) sum += portions;
        return sum;
    }
};

TEST(PetKitchen, AMealIsStoredAtOnceAndAFoodLetGoMeanwhileStaysInTheAir) {
    Kitchen app;
    AnimalStatusManager::getInstance().Update("sheep", "eatCount", 4);
    AnimalStatusManager::getInstance().Update("sheep", "eatLastTime",
                                              app.loop.wallClock() - 1e8);  // yesterday
    app.feed("food_1");
    EXPECT_EQ(app.bar(), 20);
    EXPECT_EQ(app.record().eatCount, 1u);
    EXPECT_EQ(app.portions("food_1"), 0);
    EXPECT_FALSE(app.shown("plate_food_1"));

    app.player.seconds(1.5);
    EXPECT_EQ(app.pet().movement(), "dirty_spicy");
    app.feed("food_3");
    app.player.seconds(2.5);
    EXPECT_EQ(app.pet().movement(), "dirty_idle");
    EXPECT_EQ(app.record().eatCount, 1u);
    EXPECT_TRUE(app.placeOf("food_3").overlaps(app.placeOf("pet_mouth")));

    app.play({"tap food_3", "drag food_5 384,450", "seconds 1.5"});
    EXPECT_EQ(app.record().eatCount, 2u);
    EXPECT_EQ(app.pet().movement(), "dirty_idle");
    app.feed("food_5");
    EXPECT_EQ(app.record().eatCount, 3u) << "it was pulled down to the mouth";
}

TEST(PetKitchen, AFoodThatMissesTheMouthFliesHome) {
    Kitchen app;
    const Rect home = app.placeOf("food_1");
    for (const Point to : {Point{100, 600}, home.centre()}) {  // and once its plate has wobbled
        app.player.drag("food_1", to);
        app.player.seconds(1.2);
        EXPECT_NEAR(app.placeOf("food_1").x, home.x, 0.5);
        EXPECT_NEAR(app.placeOf("food_1").y, home.y, 0.5);
    }
    EXPECT_EQ(app.portions("food_1"), 1);
    EXPECT_EQ(app.pet().movement(), "dirty_idle");

    app.player.drag("food_1", Point{100, home.centre().y});
    app.player.seconds(1);
    EXPECT_NEAR(app.placeOf("plate_food_3").centre().x, 384, 2) << "a swipe is the strip's";

    app.feed("food_3");
    app.play({"seconds 0.4", "drag 440,1060 0,1060", "seconds 1"});
    EXPECT_NEAR(app.placeOf("food_5").centre().x, app.placeOf("plate_food_5").centre().x, 1)
        << "also while the pet chews";
}

TEST(PetKitchen, AFoodStaysInTheHandThatHoldsItWhileTheOtherFeedsThePet) {
    Kitchen app;
    const double plate = app.placeOf("food_3").centre().y;
    app.player.press({750, plate}, 1);
    for (int step = 1; step <= 10; ++step) app.player.move({750, plate - 60 * step}, 1);
    const double held = app.placeOf("food_3").x;
    app.feed("food_1");
    app.player.seconds(1.5);
    EXPECT_NEAR(app.placeOf("food_3").x, held, 1);
    app.player.move({450, plate - 600}, 1);
    EXPECT_NEAR(app.placeOf("food_3").x, held - 300, 1);
}

TEST(PetKitchen, TheLastPlateLeavesNoGapAndOfThreeEachStaysWithAPlus) {
    Kitchen app({{"food_2", 1}, {"food_4", 2}, {"food_7", 1}});
    app.play({"drag 600,1100 200,1100 .1", "seconds .4", "drag 600,1100 200,1100 .1", "seconds .4"});
    for (const char* food : {"food_7", "food_4", "food_4"}) {
        app.feed(food);
        const Point mouth = app.placeOf("pet_mouth").centre();
        app.player.press({mouth.x, mouth.y + 60});  // a quick flick there moves no plate
        app.play({"slide 10 700 0.1", "seconds 0.3", "lift"});
        app.player.seconds(1.5);
    }
    EXPECT_EQ(app.bar(), 60);
    EXPECT_FALSE(app.shown("plate_food_7"));
    const auto plate = std::dynamic_pointer_cast<Container>(app.shown("plate_food_4"));
    for (const DisplayPtr& thing : plate->children()) EXPECT_NE(thing->name, "countSprite");
    EXPECT_NEAR(app.placeOf("plate_food_4").centre().x, 384, 2);
    app.play({"tap plus_food", "wait done_btn 1"});
    EXPECT_EQ(app.events("animal_washer_enter_shop_from"), 1);
}

TEST(PetKitchen, AStoredFoodThatThereIsNoMoreIsLeftOut) {
    Kitchen app({{"food_2", 1}, {"food_99", 1}});
    EXPECT_TRUE(app.shown("plate_food_2"));
    EXPECT_FALSE(app.shown("plate_food_99"));
}

TEST(PetKitchen, APortionIsStoredWithItsPaymentAndOnlyOnce) {
    Kitchen app;
    CoinsCounterState::Instance()->Update(9);
    app.play({"tap fridge_2", "seconds .5", "tap offered_food_2", "seconds 1.5"});
    EXPECT_EQ(app.portions("food_2"), 1);
    app.play({"tap done_btn", "wait plate_food_2 0", "seconds .5", "tap fridge_2", "seconds .5",
              "tap offered_food_8"});
    EXPECT_EQ(app.coins(), 2u);
    EXPECT_EQ(app.portions("food_8"), 1);

    app.enter("back_btn", "pet_room");
    app.player.seconds(1);
    EXPECT_EQ(app.portions("food_8"), 1);
    EXPECT_EQ(dynamic_cast<Container&>(*app.shown("backgroundItems")).childCount(), 2) << "with the counter";

    app.enter("eat_button", "pet_kitchen");
    app.play({"tap fridge_2", "seconds .5", "tap offered_food_8", "seconds 1.5"});
    EXPECT_EQ(app.coins(), 2u);
    EXPECT_EQ(app.portions("food_8"), 1);
}

TEST(PetKitchen, ADoubleTapOnTheFridgeBuysNothingBehindIt) {
    Kitchen app;
    const unsigned coins = app.coins();
    const Point place = app.placeOf("fridge_2").centre();
    for (int half = 0; half < 2; ++half) app.player.tap(place), app.player.rounds(6);
    EXPECT_TRUE(app.placeOf("food_4").contains(place));
    EXPECT_EQ(app.coins(), coins);
}

TEST(PetKitchen, TheOpenShopCoversThePlatesOnATablet) {
    Kitchen app({}, {.device = {.manufacturer = "linux", .stageWidth = 1536, .stageHeight = 2048}});
    const Rect gift = app.placeOf("food_10");
    const Point visible{gift.right() - 20, gift.centre().y};
    ASSERT_GT(visible.x, 0);
    for (const int portions : {4, 5}) {  // behind the open shop, and then without it
        app.play({portions == 4 ? "tap fridge_2" : "tap done_btn", "seconds .5"});
        app.player.tap(visible);
        app.player.seconds(0.5);
        EXPECT_EQ(app.allPortions(), portions);
    }
}

TEST(PetKitchen, TheGiftBoxGivesAFoodForAVideoOrWhereThereAreNone) {
    for (const std::string device : {"android", "linux"}) {
        Kitchen app({}, {.device = {.manufacturer = device}});
        app.play({"drag 200,1100 600,1100 .1", "seconds .5", "tap food_10"});
        if (device == "android") {
            EXPECT_EQ(app.allPortions(), 4);
            app.play({"rounds 2", "ads reward"});
        }
        EXPECT_TRUE(app.waitFor([&app] { return app.allPortions() == 5; }, 1)) << device;
    }
}

TEST(PetKitchen, AGiftStaysThatIsToldWhenTheChildHasLeftAndComeBack) {
    Kitchen app({}, {.device = {.manufacturer = "android"}});
    app.play({"drag 200,1100 600,1100 .1", "seconds .5", "tap food_10", "rounds 2", "ads close"});
    app.play({"tap back_btn"});
    app.reach("pet_room");
    app.enter("eat_button", "pet_kitchen");
    app.loop.ads().rewarded.tell(AdNetwork::Kind::rewardedVideo);
    EXPECT_EQ(app.allPortions(), 5);
    app.feed("food_1");
    EXPECT_EQ(app.allPortions(), 4);
}

}  // namespace
}  // namespace game::pet_care
