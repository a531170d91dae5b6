/*
 * Plays the farm through its whole cycle of ploughing, sowing, watering and reaping. Small helpers
 * do one step each: Drive pushes a machine along the three rows, Carry holds a tool over every
 * soil, and Cycle chains them in the order in which the game unlocks its buttons. The tests read
 * the result from the rectangles of what is on the stage, from stored counters and from the sounds
 * that are playing. Some tests leave the usual path to try interrupted drags, gifts, a popup and
 * pictures that cannot be found.
 */
#include <gtest/gtest.h>

#include "activities/common/Placing.h"
#include "activities/farm/FarmerActivity.h"
#include "engine/host/Words.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/activities/common/GiftGames.h"
#include "tests/activities/common/StandInPopup.h"
#include "tests/support/HarmedContent.h"

namespace game::farm {
namespace {

using namespace support;

constexpr const char* HINTS = "farmHandHintCounter";

// Throws when nothing of that name is shown, which ends the test at once; callers must be sure
// that it is there.
Rect Shown(std::string_view name) { return AllShown(name).at(0); }

// Counts all three kinds together, because the tests do not depend on which kind grows where. The
// stage is the suffix of the picture names, such as "_1" for a sprout and "_2" for a ripe plant.
std::size_t Plants(const std::string& stage) {
    return AllShown("onion" + stage).size() + AllShown("cabbage" + stage).size() +
           AllShown("radish" + stage).size();
}

void Push(RealApp& app, std::string_view machine, double by) {
    const Point from = Shown(machine).centre();
    app.player.drag(from, Point{from.x + by, from.y}, 0.4);
}

void Drive(RealApp& app, const std::string& button, std::string_view machine) {
    app.play({"tap " + button});
    for (int row = 0; row < 3; ++row) {
        // The machine needs this time to drive into its row before it can be taken.
        app.player.seconds(1.1);
        // The distance is measured anew for each row, so that the right edge of the machine
        // reaches the edge of the stage.
        Push(app, machine, StageWidth() - Shown(machine).right());
        app.player.seconds(1);
    }
}

// Holds the tool down from the first soil to the last and lifts it once at the end. The time at
// each spot decides what happens there: a touch is enough for a seed, while a plant needs about a
// second of water to ripen.
void Carry(RealApp& app, const std::string& button, std::string_view tool, double secondsASpot) {
    app.play({"tap " + button, "seconds 2"});
    app.player.press(Shown(tool).centre());
    for (const Rect& soil : AllShown("soil")) {
        // Gives the game a round to take in the last touch before the tool jumps on.
        app.player.rounds(1);
        app.player.move(soil.centre());
        app.player.seconds(secondsASpot);
    }
    app.play({"lift", "rounds 2"});
}

void PloughAndSow(RealApp& app) {
    Drive(app, "btn_tractor", "tractor_");
    Carry(app, "btn_seeds", "seeds_bag", 0.05);
}

void Cycle(RealApp& app) {
    PloughAndSow(app);
    // A plant takes half a second to sprout and another half to ripen, so 1.05 s covers both.
    Carry(app, "btn_water", "water", 1.05);
    Drive(app, "btn_reap", "vehicle");
}

// True at the start of a cycle: the tractor can be chosen, reaping is still locked and no furrow
// is left.
bool IsFresh() {
    return AllShown("btn_tractor").size() == 1 && AllShown("btn_reap_off").size() == 1 &&
           AllShown("groove").empty();
}

TEST(Farm, SoilsSpreadEvenlyAndThereIsAlwaysOne) {
    EXPECT_EQ(SoilPlaces(768, 1, 60), (std::vector<double>{87, 264, 441, 618}));
    // With room for just one it stands in the middle: (100 - 60) / 2 = 20.
    EXPECT_EQ(SoilPlaces(100, 1, 60), (std::vector<double>{20}));
}

TEST(Farm, TheLoadIsAPyramid) {
    const struct {
        std::array<int, 3> reaped, loaded;
        // A row takes six at most and fewer than the row below it, but at least one: four on four
        // load three, and one on one still loads one. Over an empty row the limit is six again, as
        // the last case shows.
        double topLayerX;
    } CASES[] = {{{4, 4, 4}, {4, 3, 2}, 93}, {{9, 1, 3}, {6, 1, 1}, 93}, {{4, 0, 9}, {4, 0, 6}, 75}};
    for (const auto& [reaped, loaded, topLayerX] : CASES) {
        Load load(200, 127);
        std::array<std::vector<Point>, 3> layers;
        // The rows are filled from the bottom up, since the room in a row depends on the one
        // before it.
        for (std::size_t row = 0; row < 3; ++row) {
            for (int i = 0; i < reaped[row]; ++i)
                if (const auto place = load.Place(row, 18, 20)) layers[row].push_back(*place);
            EXPECT_EQ(std::ssize(layers[row]), loaded[row]);
        }
        EXPECT_DOUBLE_EQ(layers[0].at(0).y, 11);
        EXPECT_DOUBLE_EQ(layers[2].at(0).x, topLayerX);
    }
}

TEST(Farm, TheFirstCycleEndsAtAGiftAndTheSecondBeginsAThird) {
    RealApp app("farmer", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    Cycle(app);
    ASSERT_TRUE(app.waitFor(IsAtGifts, 6));
    // The cycle that ended at a gift leaves this counter at 0; the second one, without a gift,
    // brings it to 1.
    EXPECT_EQ(StoredCount(HINTS), 0);
    app.play({"seconds 1", "back"});
    ASSERT_TRUE(app.waitFor(IsFresh, 3));

    app.play({"seconds 1"});
    GameInfo::Instance().setting().SwitchSoundState();
    // Finger 1 stays down through the whole second cycle, which must work with the other finger
    // all the same.
    app.player.press({540, 850}, 1);  // a palm rests on the field
    Cycle(app);
    app.player.lift(1);
    // With no gift due, the next cycle has to stand ready almost at once.
    EXPECT_TRUE(app.waitFor(IsFresh, 0.1));
    EXPECT_EQ(Plants("_2"), 0u);
    EXPECT_EQ(StoredCount(HINTS), 1);
    EXPECT_EQ(StoredCount("farmWaterArrowCounter"), 2);
    app.play({"tap back"});
    EXPECT_TRUE(app.comesBackToGames(2));
    EXPECT_EQ(app.events("activity_"), 0);
}

TEST(Farm, ItsGiftIsOnItsBoardAfterARestart) { ExpectALastingGift("farmer", Cycle); }

TEST(Farm, TheTractorGoesOnlyRightAndFinishesARowThatIsNearlyDone) {
    EvenRun app("farmer");
    // The first tap hits a locked button and the last one the button of the step that is already
    // running; neither may change anything.
    app.play({"tap btn_seeds_off", "tap btn_tractor", "seconds 1.1", "tap btn_tractor_off"});
    EXPECT_TRUE(AllShown("seeds_bag").empty());
    EXPECT_NEAR(Shown("tractor_").bottom(), 373.8, 0.01);
    Push(app, "tractor_", -30);
    // A push to the left has no effect, so the tractor still stands at its starting place.
    EXPECT_EQ(Shown("tractor_").x, 40);
    Push(app, "tractor_", 470);
    app.play({"leave", "return", "seconds 2"});
    // 40 + 470 = 510, kept through leaving and returning. That is not yet far enough for the row
    // to finish by itself.
    EXPECT_NEAR(Shown("tractor_").x, 510, 0.01);
    EXPECT_EQ(AllShown("groove").size(), 13u);
    EXPECT_EQ(app.sounding("tractor"), 1);

    // At 532 the row counts as nearly done: the tractor completes it alone and moves on to the
    // next one, 505.8 - 373.8 = 132 lower.
    Push(app, "tractor_", 22);
    app.player.seconds(2.1);
    EXPECT_NEAR(Shown("tractor_").bottom(), 505.8, 0.01);
    EXPECT_EQ(AllShown("groove").size(), 21u);
    app.game<FarmerActivity>().StopAnimation();
    EXPECT_EQ(app.sounding("tractor"), 0);
}

TEST(Farm, APlantGrowsOnlyUnderTheCanWhichFallsSilentWhenItIsRipe) {
    EvenRun app("farmer");
    PloughAndSow(app);
    EXPECT_EQ(app.sounding("tractor"), 0);
    const Point spot = Shown("soil").centre();
    app.play({"tap btn_water", "seconds 1"});
    app.player.drag(Shown("water").centre(), Point{300, 1000}, 0);  // caught on its way out
    app.player.seconds(1);
    // Caught while it was still moving in, the can must stay where it was let go and not travel on
    // to its usual place.
    EXPECT_GT(Shown("water").y, 800);

    const auto carryTo = [&app](Point place) { app.player.drag(Shown("water").centre(), place, 0); };
    const std::size_t sprouts = Plants("_1");
    carryTo(spot);
    app.player.seconds(0.5);
    EXPECT_EQ(Plants("_1"), sprouts + 1);
    EXPECT_EQ(app.sounding("water_drop"), 1);
    carryTo({300, 1000});
    // Five seconds elsewhere ripen nothing, yet the half second already given still counts:
    // another half second completes the plant.
    app.player.seconds(5);
    EXPECT_EQ(Plants("_2"), 0u);
    EXPECT_EQ(app.sounding("water_drop"), 0);
    carryTo(spot);
    app.player.seconds(0.5);
    ASSERT_EQ(Plants("_2"), 1u);
    for (const char* ripe : {"onion_2", "cabbage_2", "radish_2"}) {
        for (const Rect& plant : AllShown(ripe)) {
            EXPECT_NEAR(plant.centre().x, spot.x, 0.01);
            EXPECT_NEAR(plant.bottom(), 380, 0.01);
        }
    }
    // The can is still over the spot, but the plant there is ripe and takes no more water.
    EXPECT_EQ(app.sounding("water_drop"), 0);
}

TEST(Farm, AQuickPushLeavesNoPlantStanding) {
    EvenRun app("farmer");
    PloughAndSow(app);
    Carry(app, "btn_water", "water", 1.05);
    const std::size_t ripe = Plants("_2");
    ASSERT_GT(ripe, 3u);
    app.play({"tap btn_reap", "seconds 1.1"});
    const Point from = Shown("vehicle").centre();
    // A drag of no duration jumps across the row in one move, so the plants between must be reaped
    // without being touched one by one. One row of three is emptied: of 12 ripe plants 8 are left.
    app.player.drag(from, Point{StageWidth() - 1, from.y}, 0);
    EXPECT_EQ(Plants("_2"), ripe * 2 / 3);
}

TEST(Farm, WithoutASeedOrAReapedPlantItsStepLeadsBackToTheCardsWithOneMessage) {
    const HarmedContent content(engine::builtContent());
    for (const std::string picture : {"seed", "radish_3"}) {
        SCOPED_TRACE(picture);
        // Renaming the picture in the list makes the lookup for it fail. The seed is needed when
        // sowing starts, the reaped radish when watering starts, hence the different buttons
        // below.
        content.rename("activities/farm/farmer.xml", "name=\"" + picture + "\"", "name=\"-\"");
        RealApp app("farmer", {.device = {.manufacturer = "ios", .application = content.folder()}});
        Drive(app, "btn_tractor", "tractor_");
        if (picture != "seed") Carry(app, "btn_seeds", "seeds_bag", 0.05);
        app.play({picture == "seed" ? "tap btn_seeds" : "tap btn_water"});
        EXPECT_TRUE(app.comesBackToGames(3));
        EXPECT_EQ(app.takeErrors().size(), 1u);
    }
}

TEST(Farm, WithAPopupAndOneCycleAPlayItCompletesWhenThePopupIsDone) {
    // Declared before the app, because the activity keeps a pointer to it until the app is gone.
    StandInPopup popup;
    RealApp app("farmer", {.changeEntry = [](const Xml& entry) { entry.set("endless_activity", "yes"); },
                           .moreTypes = {{"farmer", [&popup](const Xml& xml) {
                                              return std::make_unique<FarmerActivity>(xml, &popup);
                                          }}}});
    GameBase::CurrentGame().GiveGift(true, false);  // so that none is due
    ASSERT_TRUE(app.waitFor(IsAtGifts, 3));
    app.play({"seconds 1", "back"});
    ASSERT_TRUE(app.waitFor(IsFresh, 3));
    app.play({"seconds 1"});

    Cycle(app);
    ASSERT_TRUE(app.waitFor([&popup] { return bool(popup.finish); }, 1));
    EXPECT_TRUE(popup.flag);
    // Empties the slot before the call, so that the popup no longer holds the callback while the
    // activity finishes.
    std::exchange(popup.finish, nullptr)();
    EXPECT_TRUE(app.comesBackToGames(2));
    EXPECT_EQ(StoredCount(HINTS), 0);
}

TEST(Farm, TheAwardsButtonOpensTheAwardsAndBackLeadsPastTheFarm) {
    RealApp app("farmer");
    // A reference to the live value, so the check below sees what the awards button wrote.
    Value& animated = GameInfo::Instance().Globals()[GlobalVariables::ANIMATED_STICKERS_GIFT_MODE_ENABLED];
    animated = "true";
    app.play({"tap awards"});
    ASSERT_TRUE(app.waitFor(IsAtGifts, 3));
    EXPECT_EQ(animated.toText(), "false");
    app.play({"seconds 1", "back"});
    EXPECT_TRUE(app.comesBackToGames(3));
}

}  // namespace
}  // namespace game::farm
