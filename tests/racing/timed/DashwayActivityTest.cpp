#include "racing/timed/DashwayActivity.h"

#include "racing/GameScore.h"
#include "racing/timed/Rules.h"
#include "tests/activities/common/EvenRun.h"

namespace game::timed {
namespace {

using support::RealApp;

constexpr const char* CARD = "dashway_activity";

GameScore Score() { return GameScore::Instance(); }
double PageTime() { return Score().TotalTimeToCompleteStageHeight(); }
const Drive& DriveOf(const RealApp& app) { return app.game<DashwayActivity>().drive(); }
unsigned CoinsShown(const RealApp& app) {
    return unsignedFrom(std::dynamic_pointer_cast<NumberSprite>(app.shown("coins_number"))->text());
}

/// A round of a child who keeps out of the way, and else goes for the coin.
void Steer(RealApp& app) {
    const Image& car = *DriveOf(app).car();
    const auto isInLane = [&car](const DisplayObject& other) { return std::abs(other.x() - car.x()) < 1; };
    const ImagePtr blocker = DriveOf(app).blocker();
    const DisplayPtr coin = app.shown("coin_anim_1");
    const bool isNear = blocker && blocker->y() > 0;
    if (isNear ? isInLane(*blocker) : coin && coin->visible() && !isInLane(*coin))
        app.player.tap(Point{384, 600});
    else
        app.player.rounds(1);
}

void DriveToACoin(RealApp& app) {
    app.play({"tap play_bt"});
    const unsigned before = CoinsShown(app);
    for (int round = 0; round < 2400 && CoinsShown(app) == before; ++round) Steer(app);
    ASSERT_EQ(CoinsShown(app), before + 1);
}

void Buy(RealApp& app, const std::string& car) {
    app.play({"tap car_shop", "wait " + car, "tap " + car, "seconds 0.6"});
}

TEST(TimedRules, TheEndOfADriveSetsTheNextSpeed) {
    const struct {
        double before;
        int second;
        double after;
    } crashes[] = {{1.9, 0, 2.2},  {2.0, 0, 2.2},   {2.2, 0, 2.2},
                   {1.0, 15, 1.2}, {1.58, 46, 1.5}, {0.6, 30, 0.7}};
    for (const auto& crash : crashes) EXPECT_DOUBLE_EQ(AfterCrash(crash.before, crash.second), crash.after);
    for (const auto& [before, after] : {std::pair{0.7, 0.5}, {0.6, 0.6}, {0.75, 0.55}, {2.2, 2.0}})
        EXPECT_NEAR(AfterFinish(before), after, 1e-9);
}

TEST(TimedRace, AChildBuysACarAndCrashes) {
    RealApp app(CARD);
    Score().SetTotalNumOfCoins(599);
    Buy(app, "car_07");
    EXPECT_EQ(DriveOf(app).car()->name, "1") << "a coin too few";
    EXPECT_EQ(app.shown("coins_number")->parent()->children().back()->name, "coins_number") << "on its board";

    Score().SetTotalNumOfCoins(600);
    Buy(app, "car_07");
    EXPECT_EQ(Score().TotalNumOfCoins(), 0u);
    EXPECT_EQ(app.shown("7"), DriveOf(app).car());
    EXPECT_FALSE(app.shown("1"));
    EXPECT_EQ(Score().UnlockedCarsIndexes().size(), 4u);
    EXPECT_EQ(Score().UnlockedVeciclesIndexes().size(), 1u) << "the garage has its own";
    for (const char* open : {"car_03", "car_07"}) Buy(app, open);  // listed as a text, and as a number
    EXPECT_EQ(Score().SelectedCar(), 6u);
    Buy(app, "car_02");
    EXPECT_EQ(Score().SelectedCar(), 1u);

    Score().SetTotalTimeToCompleteStageHeight(1);
    app.loop.dice = [] { return 0.75; };  // a toy in the left lane
    app.play({"tap play_bt", "wait exp_ 14"});
    const double x = DriveOf(app).car()->x();
    EXPECT_EQ(app.shown("exp_")->x(), x) << "it bursts where the car is";
    app.play({"tap 384 300", "seconds 0.5"});
    EXPECT_EQ(DriveOf(app).car()->x(), x);
    EXPECT_TRUE(app.comesBackToGames(3));
    EXPECT_DOUBLE_EQ(PageTime(), 1.2);
    EXPECT_EQ(app.events("dashway_activity stage_height_time_completion_fail"), 1);
    EXPECT_EQ(app.events("dashway_activity game_over_timer_in_sec"), 1);
}

TEST(TimedRace, WhoDodgesFor45SecondsFinishes) {
    RealApp app(CARD, {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    EXPECT_NEAR(app.shown("back_bt")->bounds().y, 0, 1);
    app.play({"tap play_bt", "seconds 0.9", "leave", "clock 60", "return"});
    const double began = app.loop.milliseconds();
    const auto driven = [&] { return (app.loop.milliseconds() - began) / 1000; };
    while (!app.shown("finish_line") && driven() < 50) Steer(app);
    EXPECT_NEAR(driven(), 45, 0.1);
    while (PageTime() == 2.2 && driven() < 50) Steer(app);
    EXPECT_NEAR(PageTime(), 2, 1e-9);

    const unsigned coins = CoinsShown(app);
    EXPECT_GT(coins, 3u);
    EXPECT_EQ(Score().TotalNumOfCoins(), coins);
    EXPECT_TRUE(app.comesBackToGames(4));
    EXPECT_EQ(Score().TotalNumOfCoins(), coins);
    EXPECT_EQ(app.events("dashway_activity stage_height_time_completion_success"), 1);
}

TEST(TimedRace, CoinsOfADriveThatIsBrokenOffAreKeptOnce) {
    RealApp app(CARD);
    auto& race = app.game<DashwayActivity>();
    DriveToACoin(app);
    EXPECT_EQ(Score().TotalNumOfCoins(), 1u) << "at once";
    race.StopAnimation();
    EXPECT_EQ(Score().TotalNumOfCoins(), 1u);

    Scope host{nullptr};
    race.StartAnimation(host);
    DriveToACoin(app);
    race.StopAnimation();
    EXPECT_EQ(Score().TotalNumOfCoins(), 2u);
    EXPECT_EQ(PageTime(), 2.2);
}

TEST(TimedRace, TheGaugeSetsTheRoadsStepAndOpensWhereItStood) {
    support::EvenRun app(CARD);
    for (int tap = 0; tap < 5; ++tap) app.play({"tap speed_up"});
    EXPECT_NEAR(PageTime(), 0.84, 1e-9);
    app.play({"tap speed_down"});
    app.replay();
    EXPECT_EQ(std::dynamic_pointer_cast<Clip>(app.shown("speed_mc"))->currentFrame(), 3);

    app.play({"tap play_bt", "wait coin_anim_1"});
    const DisplayPtr coin = app.shown("coin_anim_1");
    const double y = coin->y();
    app.player.rounds(10);
    EXPECT_NEAR(coin->y() - y, 10 * 1280 / (60 * 1.18), 1e-6);
}

TEST(TimedRace, ATapBetweenTheLanesDoesNothing) {
    RealApp app(CARD);
    app.play({"tap play_bt", "tap 100 300", "seconds 0.1", "tap 100 300", "seconds 0.5"});
    EXPECT_EQ(DriveOf(app).car()->x(), 477);
    EXPECT_EQ(DriveOf(app).car()->rotation(), 0);
}

TEST(TimedRace, ACarWithoutAPictureIsTheFirstAndAFreeVersionAsksNoPrice) {
    support::EvenRun app(CARD, {.changeEntry = [](const Xml& entry) { entry.set("free_version", "true"); }});
    Score().SetSelectedCar(12);
    app.replay();
    EXPECT_EQ(DriveOf(app).car()->name, "1");
    EXPECT_EQ(Score().SelectedCar(), 12u);
    Buy(app, "car_12");
    EXPECT_EQ(DriveOf(app).car()->name, "12");
}

}  // namespace
}  // namespace game::timed
