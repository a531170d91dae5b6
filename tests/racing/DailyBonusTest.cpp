#include "framework/screens/standard/DailyBonus.h"

#include <cmath>

#include "framework/features/coins/CoinsCounterState.h"
#include "framework/features/coins/Spins.h"
#include "framework/screens/scenes/GameBase.h"
#include "tests/support/RealApp.h"

using namespace game;

namespace {

constexpr double DAY = 86400;

/// On the start screen on the day of its first start. `change` gets the screen's element.
struct BonusApp : support::RealApp {
    explicit BonusApp(const std::function<void(const Xml&)>& change = [](const Xml&) {})
        : RealApp("", {.change = [&](const Xml& data) { change(data.child("scenes").child("start_scene")); },
                       .withDailyBonus = true}) {}

    void comeBack(double days = 1) {
        loop.advanceWallClock(days * DAY);
        GameBase::CurrentGame().LoadCurrScene();
        waitFor([] { return false; }, 2);
    }
    void comeBackOn(int dayIndex) {
        loop.stores().named("AppSetting").set("bonus_day_index", dayIndex);
        comeBack();
    }
    bool closes() {
        return waitFor([this] { return !shown("day_0"); }, 3);
    }
    static unsigned coins() { return CoinsCounterState::Instance()->Value(); }

    const unsigned firstCoins = coins();
};

}  // namespace

TEST(DailyBonus, TheDayChangesJustAfterMidnight) {
    BonusApp app;
    EXPECT_FALSE(app.shown("day_0"));
    const double seconds = app.loop.wallClock() / 1000;
    app.loop.advanceWallClock(std::ceil(seconds / DAY) * DAY - seconds - 0.001);
    EXPECT_TRUE(DailyBonus().IsGrantedToday());
    app.loop.advanceWallClock(0.002);
    EXPECT_FALSE(DailyBonus().IsGrantedToday());
}

TEST(DailyBonus, AnyParcelGivesTheCurrentDayOnceThroughTheWeekAndRoundAgain) {
    BonusApp app;
    unsigned coins = app.firstCoins;
    for (const unsigned prize : {10u, 15u, 20u, 25u, 30u, 40u, 100u, 10u}) {
        app.comeBack(prize == 20 ? 3 : 1);  // days without a visit are not lost
        const unsigned spins = Spins().count();
        app.play({"tap day_5"});
        app.player.tap(app.shown("day_1")->boundsIn(app.loop.stage()).centre());
        ASSERT_TRUE(app.closes());
        EXPECT_EQ(app.coins(), coins += prize);
        EXPECT_EQ(Spins().count() - spins, prize == 100 ? 2u : prize == 20 || prize == 30 ? 1u : 0u);
    }
    EXPECT_EQ(app.events("daily_bonus_grant_times"), 8);
    app.comeBack(0);
    EXPECT_FALSE(app.shown("day_0"));
}

TEST(DailyBonus, LeavingWhileThePrizesFlyLosesNothing) {
    BonusApp app;
    app.comeBackOn(6);
    const unsigned spins = Spins().count();
    app.play({"tap day_6", "seconds 0.3"});
    app.comeBack(0);
    EXPECT_EQ(app.coins(), app.firstCoins + 100);
    EXPECT_EQ(Spins().count(), spins + 2);
    EXPECT_FALSE(app.shown("day_0"));
}

TEST(DailyBonus, PaysAndClosesWhateverTheDayGivesAndTheScreenShows) {
    const struct {
        unsigned coins, spins;
        bool hasIcons;
    } cases[] = {{0, 0, true}, {0, 3, true}, {1, 9, true}, {0, 3, false}, {25, 2, false}};
    for (const auto& day : cases) {
        BonusApp app([&day](const Xml& scene) {
            for (const Xml& object : scene.child("daily_reward").children()) {
                object.set("reward_count", std::to_string(day.coins));
                object.set("reward_spins", std::to_string(day.spins));
            }
            if (day.hasIcons) return;
            for (const char* icon : {"coins_counter", "spinner"})
                scene.child("icons_control").child(icon).remove();
        });
        app.comeBack();
        const unsigned spins = Spins().count();
        app.play({"tap day_0"});
        EXPECT_TRUE(app.closes());
        EXPECT_EQ(app.coins(), app.firstCoins + day.coins);
        EXPECT_EQ(Spins().count(), spins + day.spins);
        if (const auto spin = std::dynamic_pointer_cast<Image>(app.shown("flying_coin"))) {
            EXPECT_FALSE(spin->texture()->released());
        }
    }
}

TEST(DailyBonus, ACalendarWithoutItsDayLeavesTheScreenFree) {
    BonusApp app([](const Xml& scene) { scene.child("daily_reward").children("object").back().remove(); });
    app.comeBackOn(6);
    EXPECT_FALSE(app.takeErrors().empty());
    app.play({"tap activity_selection"});
    EXPECT_TRUE(app.comesBackToGames());
}
