#include "activities/frog/Frog.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <set>

#include "tests/activities/common/GuideTask.h"
#include "tests/support/RealApp.h"

namespace game::frog {
namespace {

constexpr double PI = std::numbers::pi;

/// It covers the whole wheel.
void PutInTheWay(DisplayObject& item) {
    item.setPivot(45, 45);
    item.setScale(20);
}

class Child : public support::RealApp {
public:
    explicit Child(const Device& device = {.manufacturer = "linux"},
                   const std::function<void(const Xml& dataXml)>& change = nullptr)
        : RealApp("frog", {.device = device, .change = change}) {}

    void pass(double seconds) {
        waitFor([] { return false; }, seconds);
    }
    bool sees(const std::string& name, double seconds = 3) {
        return waitFor([&] { return !loop.away() && shown(name); }, seconds);
    }
    void tap(const std::string& name) {
        ASSERT_TRUE(sees(name)) << name;
        pass(0.8);
        player.tap(name);
    }
    void start() {
        Frog::SetIsFirstPlay();
        tap("frog_figure");
        ASSERT_TRUE(sees("level_1"));
    }
    void shoot() { player.tap(Point{100, loop.stage().stageHeight() * 0.7}); }

    const GamePlay& run() const { return *game<Frog>().play(); }
    std::vector<DisplayPtr> items(bool (*isOfKind)(const DisplayObject&)) const {
        std::vector<DisplayPtr> found = static_cast<Container&>(*shown("wheel")).children();
        std::erase_if(found, [&](const DisplayPtr& item) { return !isOfKind(*item); });
        return found;
    }
    double turnsASecond() {
        const double before = shown("wheel")->rotation();
        player.rounds(1);
        return std::remainder(shown("wheel")->rotation() - before, 2 * PI) * 60 / (2 * PI);
    }

    /// As a child with a good eye does it, and whose finger taps twice.
    void aimAtAnInsect() {
        for (int round = 0; round < 12 * 60; ++round) {
            const double lead = turnsASecond() * 2 * PI * 0.19;
            for (const DisplayPtr& insect : items(IsInsect)) {
                const double angle = shown("wheel")->rotation() + insect->rotation() + lead;
                if (std::abs(std::remainder(angle - PI, 2 * PI)) < 0.06) return TapTwice();
            }
        }
        FAIL() << "no insect comes by";
    }
    void TapTwice() {
        shoot();
        player.seconds(0.2);
        shoot();
        player.seconds(0.5);
    }
    /// Only these are in the tongue's way, however the wheel stands.
    void lick(const std::vector<DisplayPtr>& targets) {
        for (const auto kind : {IsInsect, IsHazard})
            for (const DisplayPtr& item : items(kind)) item->setScale(0);
        for (const DisplayPtr& item : targets) PutInTheWay(*item);
        shoot();
        player.seconds(0.5);
    }
    void winLevel() {
        const int level = run().level();
        while (run().wheel().insectsLeft() > 0) lick({items(IsInsect).front()});
        ASSERT_TRUE(sees("level_" + std::to_string(level + 1)));
    }
    /// At level 3, with an insect left.
    void loseAllLives() {
        for (int level = 1; level <= 3; ++level) {
            lick({items(IsHazard).front()});
            if (level < 3) winLevel();
        }
    }
};

unsigned Coins() { return CoinsCounter::OnStage()->Value(); }

TEST(Frog, EveryWheelCarriesItsLoadOnSlotsOfTheirOwn) {
    const Loop loop({});
    const std::vector<std::set<std::string>> never{{"insect_13", "insect_15"},
                                                   {"insect_19"},
                                                   {"insect_11", "insect_16"},
                                                   {"insect_1", "insect_9", "insect_15"}};
    const struct {
        int wheel, level, insects, hazards;
    } cases[] = {{0, 1, 4, 1}, {2, 1, 4, 1}, {1, 3, 6, 2}, {3, 8, 4, 3}, {0, 9, 7, 3}, {2, 10, 8, 3}};
    for (const auto& [wheel, level, insects, hazards] : cases) {
        for (int pass = 0; pass < 20; ++pass) {
            FrogXmlCreator creator(1);
            const std::vector<Xml> objects = creator.MergeXmlObjects(wheel, level).children();
            ASSERT_EQ(std::ssize(objects), 1 + insects + hazards);
            EXPECT_EQ(objects[0].attribute("name"), "play_" + std::to_string(wheel + 1));
            for (int i = 1; i <= insects + hazards; ++i) {
                const std::string name = objects[i].attribute("name");
                EXPECT_TRUE(name.starts_with(i <= insects ? "insect_" : "hazard_")) << name;
                EXPECT_FALSE(never[wheel].contains(name)) << name;
            }
            const std::vector<double> slots = creator.GetRandomRotation();
            EXPECT_EQ(std::ssize(std::set(slots.begin(), slots.end())), insects + hazards);
        }
    }
}

TEST(Frog, AChildLearnsAndClearsTenWheelsByAimingWell) {
    Child child({.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340});
    child.tap("0");
    child.tap("instructions");
    EXPECT_FALSE(Frog::IsFirstPlay());
    const unsigned coins = Coins();
    for (int level = 1; level <= MAX_LEVEL; ++level) {
        ASSERT_TRUE(child.sees("level_" + std::to_string(level)));
        EXPECT_NEAR(child.turnsASecond(), 1.0 / (12 - level), 1e-4);
        EXPECT_EQ(child.shown("w_10") || child.shown("w_15"), level >= 3);
        for (int shots = 0; child.run().wheel().insectsLeft() > 0; ++shots) {
            ASSERT_LT(shots, 10);
            child.aimAtAnInsect();
        }
    }
    ASSERT_TRUE(child.sees("champion"));
    EXPECT_EQ(child.run().lives(), 3);
    const Totals totals = child.game<Frog>().totals();
    EXPECT_EQ(totals.insects, 55);
    EXPECT_TRUE(totals.coins >= 30 && totals.coins <= 50);
    child.pass(2);
    EXPECT_EQ(Coins(), coins + totals.coins);
    child.tap("exit");
    EXPECT_TRUE(child.comesBackToGames());
    EXPECT_EQ(child.events("frog_finish_level"), 1);
    EXPECT_EQ(child.events("activity_completion"), 1);
}

TEST(Frog, TheFirstChoiceCountsAndLeavingBetweenLevelsBringsNoWheel) {
    Child child;
    Frog::SetIsFirstPlay();
    child.tap("0");
    child.player.tap(child.shown("0")->toGlobal({}));
    child.pass(1.5);
    EXPECT_EQ(child.run().level(), 1);

    while (child.run().wheel().insectsLeft() > 0) child.lick({child.items(IsInsect).front()});
    child.play({"tap back_btn", "wait ok", "tap ok", "seconds 3"});
    EXPECT_FALSE(child.shown("wheel"));
    child.start();
    EXPECT_EQ(child.game<Frog>().totals().insects, 4);
}

TEST(Frog, AShotTakesInsectsFirstAndTwoHazardsInARowCostOneLife) {
    Child child;
    child.start();
    const std::vector<DisplayPtr> insects = child.items(IsInsect);
    child.shoot();  // the next tap comes while this tongue is going out
    child.lick({insects[0], insects[1], insects[2], insects[3], child.items(IsHazard)[0]});
    EXPECT_EQ(child.run().wheel().insectsLeft(), 1);
    EXPECT_EQ(child.run().lives(), 3);
    child.pass(0.5);
    EXPECT_FALSE(child.shown("ton_") || child.shown("rev_ton_"));
    child.winLevel();
    child.winLevel();
    child.lick(child.items(IsHazard));
    EXPECT_TRUE(child.items(IsHazard).empty());
    EXPECT_EQ(child.run().lives(), 2);
}

TEST(Frog, WhoShootsAgainSoonNeedNotWaitForTheTongue) {
    Child child;
    child.start();
    for (const bool isDoubleTap : {true, false}) {
        child.shoot();
        child.player.seconds(isDoubleTap ? 0.25 : 0.35);
        EXPECT_TRUE(child.shown("rev_ton_"));
        child.shoot();
        EXPECT_NE(isDoubleTap, child.shown("ton_") != nullptr);
        child.player.seconds(1);
    }
}

TEST(Frog, TheHeelOfTheHandThatLandsFirstNeitherStopsAShotNorShootsAgain) {
    Child child;
    child.start();
    child.player.press({600, 1200}, 1);
    child.shoot();
    EXPECT_TRUE(child.shown("ton_"));
    child.player.seconds(0.25);
    child.player.lift(1);
    EXPECT_FALSE(child.shown("ton_"));
}

TEST(Frog, AVideoGivesOneHeartAndTheExitLeadsToTheChoice) {
    Child child({.manufacturer = "android"});
    child.start();
    child.loseAllLives();
    EXPECT_EQ(child.turnsASecond(), 0);
    EXPECT_FALSE(child.shown("dazed"));
    EXPECT_TRUE(child.shown("ton_") || child.shown("rev_ton_"));
    ASSERT_TRUE(child.sees("dazed"));
    EXPECT_FALSE(child.shown("ton_") || child.shown("rev_ton_"));
    child.tap("add_life");
    child.play({"rounds 2", "ads reward"});
    child.pass(1);
    EXPECT_EQ(child.run().lives(), 1);
    EXPECT_NE(child.turnsASecond(), 0);

    child.lick(child.items(IsHazard));
    child.tap("exit");
    child.start();
    EXPECT_EQ(child.events("frog_finish_level"), 2);
    EXPECT_EQ(child.events("frog_exit_level"), 1);
    EXPECT_EQ(child.run().lives(), 3);
    EXPECT_NE(child.turnsASecond(), 0);
}

TEST(Frog, NoHelpIsSoldOnceTheLastLifeIsLost) {
    Child child;
    child.start();
    for (int level = 1; level < 3; ++level) {
        child.lick({child.items(IsHazard).front()});
        child.winLevel();
    }
    child.pass(2);  // the last level's coins land
    CoinsCounter::OnStage()->SetValue(20);
    child.player.press(child.shown(child.shown("w_10") ? "w_10" : "w_15")->bounds().centre(), 1);
    child.lick({child.items(IsHazard).front()});
    EXPECT_EQ(child.run().lives(), 0);
    child.player.lift(1);
    EXPECT_EQ(Coins(), 20u);
}

TEST(Frog, TheGuideLeadsToItAndPraisesARunThatWasPlayedToItsEnd) {
    Child child({.manufacturer = "linux"}, support::OnlyGuideTask("frog"));
    support::FollowGuide(child, "task_frog");
    ASSERT_TRUE(child.sees("frog_figure"));
    child.start();
    child.loseAllLives();
    child.tap("exit");
    child.tap("back_btn");
    EXPECT_TRUE(support::IsPraised(child));
}

TEST(Frog, TheGuidePraisesAlsoWhoEmptiesAWheelAndGoesHome) {
    Child child({.manufacturer = "linux"}, support::OnlyGuideTask("frog"));
    support::FollowGuide(child, "task_frog");
    ASSERT_TRUE(child.sees("frog_figure"));
    child.start();
    child.winLevel();
    for (const char* button : {"back_btn", "ok", "back_btn"}) child.tap(button);
    EXPECT_TRUE(support::IsPraised(child));
}

TEST(Frog, AHazardAfterTheVeryLastInsectTakesNoVictoryAway) {
    Child child;
    child.start();
    for (int level = 1; level < MAX_LEVEL; ++level) {
        if (level <= 2) child.lick(child.items(IsHazard));
        child.winLevel();
    }
    while (child.run().wheel().insectsLeft() > 1) child.lick({child.items(IsInsect).front()});
    child.lick({child.items(IsInsect).front(), child.items(IsHazard).front()});
    EXPECT_EQ(child.run().lives(), 0);
    child.player.tap("back_btn");
    EXPECT_FALSE(child.sees("champion", 2));  // it waits for the answer
    child.tap("cancel");
    EXPECT_TRUE(child.sees("champion"));
}

TEST(Frog, ItCroaksOnlyWhileAWheelIsBeingChosen) {
    Child child;
    const auto croaksAfterABreak = [&] {
        child.play({"leave", "return"});
        const auto croaks = [&] {
            child.out.str("");
            child.play({"sounds"});
            return child.out.str().find("croak") != std::string::npos;
        };
        return child.waitFor(croaks, 5.5);
    };
    EXPECT_TRUE(croaksAfterABreak());
    child.start();
    EXPECT_FALSE(croaksAfterABreak());
}

TEST(Frog, TheFailedDialogWaitsForWhatIsOpen) {
    const struct {
        const char *opener, *closer;
        bool comes;
    } cases[] = {{"back_btn", "ok", false}, {"back_btn", "cancel", true}, {"counter", "exit", true}};
    Child child;
    for (const auto& [opener, closer, comes] : cases) {
        CoinsCounter::OnStage()->name = "counter";
        child.start();
        child.loseAllLives();
        child.player.tap(opener);
        EXPECT_FALSE(child.sees("dazed", 1.5)) << closer;
        child.tap(closer);
        ASSERT_EQ(child.sees("dazed", 1.5), comes) << closer;
        if (comes) child.tap("exit");
    }
}

TEST(Frog, HelpsAreBoughtFromTheBalanceAsItIsNow) {
    Child child;
    child.start();
    for (int level = 1; level < 4; ++level) child.winLevel();
    for (bool hadTime = false, hadTornado = false; !hadTime || !hadTornado; child.winLevel()) {
        const bool isTime = child.shown("w_10") != nullptr;
        if (std::exchange(isTime ? hadTime : hadTornado, true)) continue;
        const std::string help = isTime ? "time" : "tornado";
        child.pass(2);  // the last level's coins land
        CoinsCounter::OnStage()->SetValue(9);
        child.player.tap(help + (child.shown(help + "_on") ? "_on" : "_off"));
        child.tap("exit");
        EXPECT_EQ(Coins(), 9u);
        CoinsCounter::OnStage()->SetValue(20);
        const Point button = child.shown(help + "_off")->bounds().centre();
        child.tap(help + "_on");
        child.player.tap(button);
        EXPECT_FALSE(child.shown("ton_")) << "for the second half of a double tap";
        EXPECT_EQ(Coins(), isTime ? 10u : 5u);
        EXPECT_FALSE(child.shown(help + "_off") || child.shown(help + "_on"));

        const int insects = child.run().wheel().insectsLeft();
        const auto dice = std::exchange(child.loop.dice, [] { return 0.5; });  // what is paid needs no luck
        child.pass(5.1);
        child.loop.dice = dice;
        if (isTime) {
            EXPECT_NEAR(child.turnsASecond(), 1.0 / 9, 1e-4);
            child.pass(5);
            EXPECT_FALSE(child.shown("left_hand"));
            EXPECT_NEAR(child.turnsASecond(), 1.0 / (12 - child.run().level()), 1e-4);
        } else {
            EXPECT_TRUE(child.items(IsHazard).empty());
            EXPECT_EQ(std::ssize(child.items(IsInsect)), insects);
            EXPECT_EQ(child.run().lives(), 3);
        }
    }
}

TEST(Frog, TheHandsSlowTheWheelAtLevelThreeAndWaitBehindAnOffer) {
    Child child;
    child.start();
    while (!child.shown("w_10")) {
        if (child.run().level() < 3) {
            child.winLevel();
        } else {
            for (const char* button : {"back_btn", "ok"}) child.tap(button);
            child.start();
        }
    }
    CoinsCounter::OnStage()->name = "counter";
    CoinsCounter::OnStage()->SetValue(10);
    child.player.tap(child.shown("time_on") ? "time_on" : "time_off");
    child.pass(2);
    EXPECT_NEAR(child.turnsASecond(), 1.0 / 12, 1e-4);
    child.play({"tap counter", "seconds 10"});
    child.tap("exit");
    child.pass(2);
    EXPECT_NEAR(child.turnsASecond(), 1.0 / 12, 1e-4);
    child.pass(6);
    EXPECT_NEAR(child.turnsASecond(), 1.0 / 9, 1e-4);
}

TEST(Frog, NoHelpIsSoldThatCannotHelp) {
    Child child;
    child.start();
    while (child.run().level() < 3) child.winLevel();
    for (bool hadTime = false, hadTornado = false; !hadTime || !hadTornado; child.winLevel()) {
        const bool isTime = child.shown("w_10") != nullptr;
        if (std::exchange(isTime ? hadTime : hadTornado, true)) continue;
        if (isTime)
            while (child.run().wheel().insectsLeft() > 0) child.lick({child.items(IsInsect).front()});
        else
            while (!child.items(IsHazard).empty()) child.lick(child.items(IsHazard));
        EXPECT_FALSE(child.shown("w_10") || child.shown("w_15"));
    }
}

}  // namespace
}  // namespace game::frog
