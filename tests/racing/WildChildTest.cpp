#include <gtest/gtest.h>

#include "tests/racing/RaceApp.h"

namespace game {
namespace {

using support::RaceApp;
using support::RaceGame;

/// Taps everywhere, at any moment, whatever else happens meanwhile.
class WildChildTest : public testing::Test {
protected:
    WildChildTest() {
        app.loop.crashed.listen(app.scope, [this](const std::string& error) { errors += error + "; "; });
    }

    int dice(int sides) { return static_cast<int>(app.loop.random() * sides); }

    void play(int rounds) {
        while (rounds-- > 0) {
            const unsigned coins = app.race().pickUps().coins();
            earned += coins < counted ? coins : coins - counted;
            counted = coins;
            app.loop.round();
        }
    }

    void touch() {
        const char* const controls[] = {"play_bt",      "pause_btn",  "continue_btn",      "replay_btn",
                                        "backward_btn", "weapon_btn", "one_more_life_btn", "speed_up",
                                        "speed_down",   "speed_btn",  "horn_btn_mc",       "music_btn"};
        const DisplayPtr control = app.player.find(controls[dice(std::size(controls))]);
        Point place{dice(768) + 0.5, dice(1280) + 0.5};
        if (control && dice(4) > 0) place = control->boundsIn(app.loop.stage()).centre();
        app.loop.press(place.x, place.y, dice(2));
        play(1 + dice(3));
        app.loop.lift(0);
        app.loop.lift(1);
    }

    void leaveTheApp() {
        app.loop.leave();
        play(dice(5));
        app.ads->rewarded.tell();
        app.loop.comeBack();
    }
    void driveToTheFinish() {
        app.driveBesideTheRoad();
        while (app.race().isDriving() && app.car().x() < 0) play(1);
    }
    void happen() {
        const std::function<void()> events[] = {
            [this] { leaveTheApp(); },
            [this] { driveToTheFinish(); },
            [this] { app.driveBesideTheRoad(); },
            [this] { app.ads->rewarded.tell(); },
            [this] { app.race().pickUps().AddRocket(); },
            [this] { app.race().pickUps().AddSpeed(); },
            [this] {
                if (dice(4) == 0) app.loop.key({.code = Key::back});
            },
        };
        const auto event = static_cast<std::size_t>(dice(12));
        if (event < std::size(events)) events[event]();
    }

    RaceApp app{[](const Xml& data) {
        for (const Xml& object : data.child("play_scene").child("controls_dialog").children())
            if (object.attribute("name") == "car_shop") object.remove();  // it would spend the coins
    }};
    std::string errors;
    unsigned earned = 0, counted = 0;
};

TEST_F(WildChildTest, AlwaysFindsBackWithAllItsCoins) {
    int breaks = 0, finishes = 0;
    for (int visit = 0; visit < 40; ++visit) {
        app.score.SetTotalTimeToCompleteStageHeight(0.5);
        app.enter(dice(2));
        for (int i = 0; i < 80 && app.isAt(RaceGame::race); ++i) {
            touch();
            play(dice(60));
            if (app.isAt(RaceGame::race)) happen();
            breaks += app.race().paused();
        }
        for (const std::string& event : app.events()) finishes += event.starts_with("level_done");
        if (app.isAt(RaceGame::race)) app.loop.key({.code = Key::back});
        for (int i = 0; i < 600 && !app.isAt(RaceGame::levels); ++i) play(1);
        ASSERT_TRUE(app.isAt(RaceGame::levels)) << visit;
        ASSERT_EQ(errors, "") << visit;
        ASSERT_EQ(app.score.TotalNumOfCoins(), earned) << visit;
    }
    EXPECT_GT(breaks, 0);
    EXPECT_GT(finishes, 0);
}

}  // namespace
}  // namespace game
