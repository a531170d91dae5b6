#include "activities/spinner/SpinnerActivity.h"

#include <cmath>
#include <numbers>
#include <set>

#include "framework/stage/widgets/ToggleButtonCounter.h"
#include "tests/support/RealApp.h"

using namespace game;
using namespace game::spinner;

namespace {

struct WheelApp : support::RealApp {
    explicit WheelApp(const char* device = "android")
        : RealApp("spinner", {.device = {.manufacturer = device}}) {}

    const Wheel& wheel() const { return game<SpinnerActivity>().wheel(); }
    static unsigned coins() { return CoinsCounterState::Instance()->Value(); }
    static unsigned spins() { return Spins().count(); }
    void hold(int count) {
        Spins().Add(count - static_cast<int>(spins()));
        game<SpinnerActivity>().RefreshCounter();
    }
    void turn() {
        play({"tap play"});
        ASSERT_TRUE(wheel().isTurning());
        ASSERT_TRUE(waitFor([this] { return !wheel().isTurning(); }, 10.1));
    }
    /// Clockwise from the right, seen from the axle.
    double degreesOf(const std::string& name) {
        const Point axle = shown("wheel")->toGlobal({}), at = shown(name)->boundsIn(loop.stage()).centre();
        return std::atan2(at.y - axle.y, at.x - axle.x) * 180 / std::numbers::pi;
    }
    std::string countdown() const { return std::static_pointer_cast<Countdown>(shown("countdown"))->text(); }
    bool hears(const std::string& sound) {
        out.str("");
        play({"sounds"});
        return out.str().find(sound) != std::string::npos;
    }
};

}  // namespace

TEST(WheelPrizes, FollowTheirChancesToTheEdge) {
    const struct {
        double draw;
        bool wasUsed;
        Prize prize;
    } cases[] = {
        {0, false, {100, Prize::gold}},    {0.15, false, {200, Prize::gold}},
        {0.95, false, {500, Prize::gold}}, {0.9999, false, {500, Prize::gold}},
        {0, true, {100, Prize::gold}},     {0.35, true, {10, Prize::gold}},
        {0.368, true, {10, Prize::spins}}, {0.3682, true, {1, Prize::spins}},
        {0.9981, true, {50, Prize::gold}}, {0.9982, true, {5, Prize::spins}},
    };
    for (const auto& [draw, wasUsed, prize] : cases) EXPECT_EQ(CalcSelectedArc(draw, wasUsed), prize) << draw;
}

TEST(PrizeWheel, StopsOnThePrizeThatItPaysTurnAfterTurn) {
    WheelApp app;
    EXPECT_NEAR(app.degreesOf("pointer"), 120, 4);
    std::set<Prize::Kind> won;
    for (int turn = 0; turn < 4 || (won.size() < 2 && turn < 30); ++turn) {
        app.hold(1);
        const unsigned before = app.coins();
        app.turn();
        const auto [value, kind] = app.wheel().prize();
        const bool isGold = kind == Prize::gold;
        won.insert(kind);
        EXPECT_TRUE(turn > 0 || (isGold && value >= 100));
        EXPECT_NEAR(app.degreesOf("num_" + std::to_string(value) + (isGold ? "_gold" : "_spinner")), 120,
                    0.1);
        EXPECT_EQ(app.coins(), before + (isGold ? value : 0));
        EXPECT_EQ(app.spins(), isGold ? 0 : value);
        EXPECT_EQ(app.shown("countdown") != nullptr, isGold);
        app.play({"seconds 3"});
        EXPECT_EQ(std::stoul(CoinsCounter::OnStage()->text()), before + (isGold ? value : 0));
    }
    EXPECT_EQ(won.size(), 2u);
    app.play({"tap back"});
    EXPECT_TRUE(app.comesBackToGames());
}

TEST(PrizeWheel, TicksOnceForEachTimeRound) {
    WheelApp app;
    app.hold(1);
    app.play({"tap play"});
    std::set<ChannelPtr> ticks;
    double turns = 0, last = 0;
    app.waitFor([&] {
        const double now = app.shown("wheel")->rotation() / (2 * std::numbers::pi);
        turns += std::remainder(now - std::exchange(last, now), 1);
        for (const auto& [file, channel] : app.loop.sounds().playing())
            if (file.find("pen-click") != std::string::npos) ticks.insert(channel);
        return !app.wheel().isTurning();
    });
    EXPECT_NEAR(turns, 13, 3.01);
    EXPECT_NEAR(static_cast<double>(ticks.size()), turns, 0.51);
}

TEST(PrizeWheel, StandsBehindTheOfferOfCoinsSoThatTheChildSeesItsPrize) {
    WheelApp app;
    app.hold(1);
    app.play({"tap play", "seconds 1", "tap coins_counter", "seconds 12"});
    EXPECT_TRUE(app.wheel().isTurning());
    app.play({"back"});
    EXPECT_TRUE(app.waitFor([&app] { return !app.wheel().isTurning(); }, 10));
}

TEST(PrizeWheel, IgnoresItsButtonsWhileItTurnsAndDropsATurnThatIsCutShort) {
    WheelApp app;
    app.hold(1);
    const unsigned before = app.coins();
    app.play({"tap play", "seconds 1"});
    for (const char* button : {"play", "back"}) app.player.tap(app.shown(button)->bounds().centre());
    app.play({"seconds 1"});
    EXPECT_TRUE(app.wheel().isTurning());
    EXPECT_EQ(app.events("spinner_play"), 1);

    app.play({"back"});
    ASSERT_TRUE(app.comesBackToGames());
    app.play({"seconds 10"});
    EXPECT_EQ(app.coins(), before);
    EXPECT_EQ(app.spins(), 1u);
    EXPECT_FALSE(GameInfo::gloablGameInfo().setting().WasSpinnerUsed());
}

TEST(PrizeWheel, ACountdownThatRunsOutGivesASpinAndTheNextEntryAnother) {
    WheelApp app;
    app.hold(0);
    EXPECT_TRUE(app.shown("video"));
    EXPECT_FALSE(app.shown("CounterImage"));
    app.loop.advanceWallClock(Spins().millisecondsLeft() / 1000 - (3600 + 2 * 60 + 3.5));
    app.play({"rounds 1"});
    EXPECT_EQ(app.countdown(), "010203");

    app.play({"clock 3724", "seconds 1"});
    EXPECT_EQ(app.spins(), 1u);
    for (const char* gone : {"countdown", "video", "CounterImage"}) EXPECT_FALSE(app.shown(gone)) << gone;
    app.open("spinner");
    EXPECT_EQ(app.spins(), 2u);
}

TEST(PrizeWheel, WithoutSpinsAVideoPaysForTheTurn) {
    WheelApp app;
    app.hold(0);
    GameInfo::gloablGameInfo().LoadRewardedVideo();
    app.play({"seconds 1", "tap play", "ads close", "seconds 1"});
    EXPECT_FALSE(app.wheel().isTurning());

    GameInfo::gloablGameInfo().LoadRewardedVideo();
    app.play({"seconds 1", "tap play", "ads reward"});
    EXPECT_TRUE(app.waitFor([&] { return app.wheel().isTurning(); }, 1));
    EXPECT_EQ(app.spins(), 1u);
    EXPECT_FALSE(app.shown("video"));
    EXPECT_EQ(app.events("rewarded_video_start"), 2);
    EXPECT_EQ(app.events("rewarded_video_completion"), 1);
}

TEST(PrizeWheel, ASpinIsKeptThatIsToldWhenTheChildHasLeft) {
    WheelApp app;
    app.hold(0);
    app.play({"tap play", "rounds 2", "ads close"});
    app.leave();
    app.loop.ads().rewarded.tell(AdNetwork::Kind::rewardedVideo);
    EXPECT_EQ(app.spins(), 1u);

    app.open("spinner");
    app.hold(0);
    GameInfo::gloablGameInfo().LoadRewardedVideo();
    app.play({"seconds 1", "tap play", "rounds 2", "ads close"});
    app.leave();
    app.open("spinner");  // and has come back
    app.loop.ads().rewarded.tell(AdNetwork::Kind::rewardedVideo);
    EXPECT_TRUE(app.shown("CounterImage"));
}

TEST(PrizeWheel, TurnsWithoutSpinsWhereThereAreNoVideos) {
    WheelApp app("linux");
    app.hold(0);
    app.turn();
    EXPECT_EQ(app.spins(), 0u);
}

TEST(PrizeWheel, WithoutAVideoItOpensTheShopAndChimesForTheSpinsFromThere) {
    WheelApp app;
    app.hold(0);
    app.play({"ads none", "seconds 3", "tap play", "seconds 1", "ads loaded"});
    GameInfo::gloablGameInfo().LoadRewardedVideo();
    app.play({"seconds 1", "tap rewarded_video_spins_2", "ads reward"});
    EXPECT_TRUE(app.waitFor([&] { return app.hears("magic-chime"); }, 10));
    EXPECT_EQ(app.spins(), 2u);
    EXPECT_FALSE(app.shown("countdown"));
    EXPECT_FALSE(app.shown("video"));
    app.play({"seconds 0.25"});
    EXPECT_GT(app.shown("CounterImage")->scale(), 1.1);
}

TEST(SpinnerIcon, BringsTheFreeSpinFollowsTheCountAndLeadsToTheWheel) {
    support::RealApp app("");
    const auto badge = [&app] {
        return std::dynamic_pointer_cast<ToggleButtonCounter>(app.shown("spinner"));
    };
    const unsigned first = Spins().count();
    Spins().Add(3);
    EXPECT_EQ(badge()->Counter(), first + 3);

    const auto visitWheel = [&app] {
        app.play({"tap spinner"});
        ASSERT_TRUE(app.waitFor([&app] { return app.shown("wheel") != nullptr; }));
        app.waitFor([] { return false; }, 1);
    };
    visitWheel();
    app.play({"clock 82800", "tap back"});
    ASSERT_TRUE(app.waitFor([&] { return badge() != nullptr; }));
    app.waitFor([] { return false; }, 1);
    EXPECT_EQ(badge()->Counter(), first + 4);
    visitWheel();
    EXPECT_EQ(Spins().count(), first + 4);
}

TEST(SpinnerIcon, WithoutAWheelTheScreenListensOn) {
    support::RealApp app("");
    GameInfo::gloablGameInfo().globals().erase(GlobalVariables::ACTIVITES_MAP);
    app.play({"tap spinner", "seconds 1", "tap activity_selection"});
    EXPECT_TRUE(app.comesBackToGames());
}
