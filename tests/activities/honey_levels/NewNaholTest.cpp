#include "activities/honey_levels/NewNahol.h"

#include <gtest/gtest.h>

#include "engine/host/Words.h"
#include "framework/features/coins/CoinsCounterState.h"
#include "framework/stage/widgets/NumberSprite.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/RealApp.h"

namespace game::honey_levels {
namespace {

constexpr double LUCKY = 5.5 / 31;  // dice that let every drop go as soon as it may

unsigned Balance() { return CoinsCounterState::Instance()->Value(); }

/// A child with a very quick finger.
class Child : public support::RealApp {
public:
    explicit Child(const Setup& setup = {}) : RealApp("new_nahol", setup) { player.seconds(0.6); }

    Rect catcher() const { return shown("bee_new_")->bounds(); }
    bool isAt(int level) const { return shown("level_" + std::to_string(level)) != nullptr; }
    bool isHeld() {
        const double before = shown("bee_f_")->x();
        player.rounds(2);
        return shown("bee_f_")->x() == before;
    }
    bool isOnSale(const char* name) const { return shown(name) && shown(name)->parent()->visible(); }
    void tap(const char* name) { player.waitFor(name), player.seconds(0.6), player.tap(name); }

    /// Insects and drops of that name.
    std::vector<DisplayPtr> all(std::string_view name) const {
        std::vector<DisplayPtr> found = shown("bee_f_")->parent()->children();
        std::erase_if(found, [&](const DisplayPtr& one) { return one->name != name; });
        return found;
    }

    /// Drags the catcher under drops of one kind, with that share of her width, and away from the others.
    bool chase(const char* wanted, double share, const std::function<bool()>& until, double seconds = 120) {
        const char* shunned = wanted == std::string_view("drop_honey") ? "drop_poison" : "drop_honey";
        const double grip = catcher().width / 2, row = catcher().centre().y;
        player.press({catcher().x + grip, row});
        player.rounds(1);
        for (int round = 0; round < seconds * 60 && !until(); ++round) {
            player.move({BestPlace(near(wanted), share, near(shunned)) + grip, row});
            player.rounds(1);
        }
        player.lift();
        player.rounds(1);
        return until();
    }
    bool reach(int level) {
        return chase(
            "drop_honey", 0.25, [&] { return isAt(level); }, 600);
    }
    bool winLevel() {
        return chase("drop_honey", 0.25, [&] { return !shown("bee_f_") || !dropsLeft(); });
    }
    bool loseLife() {
        bool wasClear = false;
        return chase("drop_poison", 0.75, [&, hit = false]() mutable {
            const bool isRed = shown("new_nahol")->filter() != nullptr;
            hit |= wasClear && isRed;
            wasClear |= !isRed;
            return hit;
        });
    }
    int dropsLeft() const {
        for (int left = 1; left <= 9; ++left)
            if (shown("num_" + std::to_string(left))) return left;
        return 0;
    }
    std::string number(const char* field) const {
        return std::dynamic_pointer_cast<NumberSprite>(shown(field))->text();
    }

private:
    /// Where the drops are that are about to reach her.
    std::vector<double> near(const char* name) const {
        std::vector<double> places;
        const Rect her = catcher();
        for (const DisplayPtr& drop : all(name))
            if (drop->y() > her.y - her.height / 2 && drop->y() < her.y + her.height * 0.4)
                places.push_back(drop->bounds().centre().x);
        return places;
    }
    double BestPlace(const std::vector<double>& wanted, double share, const std::vector<double>& shunned) {
        const Rect her = catcher();
        const double last = loop.stage().stageWidth() - her.width;
        std::vector<double> places;
        for (const double x : wanted) places.push_back(std::clamp(x - share * her.width, 0.0, last));
        places.insert(places.end(), {std::clamp(her.x, 0.0, last), 0, last, last / 2});
        for (const double place : places) {
            const auto meets = [&](double x) {
                return std::abs(x - place - her.width / 2) < her.width * 0.65;
            };
            if (std::ranges::none_of(shunned, meets)) return place;
        }
        return 0;
    }
};

TEST(HoneyLevels, TheFirstVisitTeachesBothHalvesAndTheSecondDoesNot) {
    Child child;
    child.loop.dice = [] { return 0.5; };  // no drop falls
    EXPECT_EQ(child.catcher().x, 0);
    EXPECT_EQ(child.shown("hint_hand")->x(), 576);
    EXPECT_FALSE(child.shown("smasher_x"));

    child.play({"press 100 1200 2", "seconds 0.5"});  // a palm rests on her
    child.play({"press 576 700", "seconds 1"});
    EXPECT_NEAR(child.catcher().x, 480, 10);
    child.play({"lift 2"});
    child.play({"press 100 700 1", "rounds 1"});
    const double between = child.catcher().x;
    child.play({"seconds 0.5"});
    EXPECT_EQ(child.catcher().x, between) << "both halves are held";
    child.play({"lift 1", "seconds 1", "lift", "seconds 0.5"});
    EXPECT_NEAR(child.catcher().x, 560, 1);
    EXPECT_EQ(child.shown("hint_hand")->x(), 192);
    EXPECT_TRUE(child.shown("left_arrow") && !child.shown("right_arrow"));

    child.play({"press 100 700", "press 200 800 1", "rounds 5", "lift 1", "seconds 1.5", "lift", "rounds 2"});
    EXPECT_NEAR(child.catcher().x, -8, 1);
    EXPECT_FALSE(child.shown("hint_hand") || child.shown("left_arrow"));

    child.play(
        {"press 12 900 1", "seconds 1.5", "tap 100 700", "seconds 1.6", "press 576 700", "seconds 0.5"});
    EXPECT_GT(child.catcher().x, 200) << "only the thumb that holds the phone lies on the left";
    child.play({"lift", "lift 1"});

    const Point her = child.catcher().centre();
    child.player.press(her, 1);
    child.play({"seconds 0.5", "tap 576 700"});
    const double before = child.catcher().x;
    child.player.move({her.x - 150, her.y}, 1);
    EXPECT_NEAR(child.catcher().x, before - 150, 10) << "a finger that has rested on her leads her again";
    child.play({"lift 1"});

    child.tap("back_btn");
    child.tap("ok");
    ASSERT_TRUE(child.comesBackToGames());
    EXPECT_EQ(child.events("nahool_exit_level"), 1);
    EXPECT_EQ(child.events("activity_completion"), 0);
    child.open("new_nahol");
    child.play({"seconds 0.6"});
    EXPECT_FALSE(child.shown("hint_hand"));
    EXPECT_EQ(child.catcher().centre().x, 384);
}

TEST(HoneyLevels, AnotherArtistsBeeKeepsHerShape) {
    const support::HarmedContent content(engine::builtContent());
    content.rename("activities/honey_levels/nahol_new.xml", "frameHeight=\"216", "frameHeight=\"316");
    Child child({.device = {.manufacturer = "linux", .application = content.folder()}});
    EXPECT_EQ(child.shown("bee_f_")->scaleX(), child.shown("bee_f_")->scaleY());
}

TEST(HoneyLevels, TheHintsWaitForTheFirstVisit) {
    support::RealApp app("");
    app.way.GoToGames();
    EXPECT_FALSE(Tutorial::StartedPlay());
}

TEST(HoneyLevels, AShortLookDoesNotSpendTheHintsAndAWonLevelDoes) {
    Child child;
    const auto isHintedAgain = [&child] {
        child.tap("back_btn");
        child.tap("ok");
        EXPECT_TRUE(child.comesBackToGames());
        child.open("new_nahol");
        child.play({"seconds 0.6"});
        return child.shown("hint_hand") != nullptr;
    };
    EXPECT_TRUE(isHintedAgain());
    ASSERT_TRUE(child.reach(2));
    EXPECT_FALSE(isHintedAgain());
}

TEST(HoneyLevels, TenLevelsPayTheirCoinsAndEndInVictory) {
    Child child({.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    const unsigned atFirst = Balance();
    for (int level = 2; level <= 10; ++level) {
        const unsigned before = Balance();
        ASSERT_TRUE(child.reach(level));
        EXPECT_TRUE(Balance() - before >= 3 && Balance() - before <= 6);
        EXPECT_TRUE(child.shown(level < 5 ? "w_15" : "w_20"));
    }
    EXPECT_EQ(child.all("fly_").size(), 5u);
    ASSERT_TRUE(child.winLevel());
    child.play({"wait winner"});
    EXPECT_EQ(child.number("level"), "10");
    EXPECT_EQ(child.number("coins_count"), std::to_string(Balance() - atFirst));
    EXPECT_EQ(child.events("nahool_finish_level"), 9);
    child.tap("exit");
    EXPECT_TRUE(child.comesBackToGames());
    EXPECT_EQ(child.events("activity_completion"), 1);
    EXPECT_EQ(child.events("nahool_exit_level"), 0);
}

TEST(HoneyLevels, ALevelIsPaidThoughTheChildLeavesWithItsLastDrop) {
    Child child;
    const unsigned before = Balance();
    ASSERT_TRUE(child.winLevel());
    child.play({"tap back_btn", "seconds 0.6", "tap ok"});
    ASSERT_TRUE(child.comesBackToGames());
    EXPECT_GE(Balance(), before + 3);
}

TEST(HoneyLevels, HoneyPassesHerHead) {
    Child child;
    child.loop.dice = [] { return LUCKY; };
    child.play({"seconds 5"});  // the bee is far enough from the left edge
    const int left = child.dropsLeft();
    EXPECT_FALSE(child.chase(
        "drop_honey", 0.8, [&] { return child.dropsLeft() != left; }, 4));
    EXPECT_TRUE(child.chase(
        "drop_honey", 0.25, [&] { return child.dropsLeft() != left; }, 10));
}

TEST(HoneyLevels, LivesCarryOverAndAVideoBuysOneMore) {
    Child child;
    ASSERT_TRUE(child.reach(3) && child.loseLife() && child.loseLife());
    ASSERT_TRUE(child.reach(4) && child.loseLife());
    ASSERT_TRUE(child.isHeld());

    child.play({"tap back_btn", "seconds 2"});
    EXPECT_FALSE(child.shown("add_life")) << "it waits for the answer";
    child.play({"tap cancel", "wait add_life"});
    EXPECT_TRUE(child.isHeld());
    EXPECT_EQ(child.number("level"), "4");

    child.tap("add_life");
    child.play({"rounds 2", "ads reward", "ads close", "wait count_", "seconds 1.5"});
    EXPECT_TRUE(child.isHeld());
    EXPECT_TRUE(child.all("drop_honey").empty() && child.all("drop_poison").empty());
    child.play({"seconds 0.6"});
    EXPECT_FALSE(child.isHeld());

    ASSERT_TRUE(child.loseLife());
    child.tap("exit");
    EXPECT_TRUE(child.comesBackToGames());
    EXPECT_EQ(child.events("nahool_exit_level"), 1);
    EXPECT_EQ(child.events("activity_completion"), 1);
}

TEST(HoneyLevels, NothingGoesOnBehindAQuestionOrAnOffer) {
    Child child;
    child.play({"wait drop_honey", "press 700 900 1", "tap coins_counter"});
    const DisplayPtr drop = child.shown("drop_honey"), bee = child.shown("bee_f_");
    const double dropY = drop->y(), beeX = bee->x();
    child.tap("exit");
    child.play({"wait count_", "lift 1", "rounds 2", "press 100 900 1", "seconds 0.5", "lift 1"});
    const double stands = child.catcher().x;
    child.play({"tap back_btn", "seconds 3"});
    EXPECT_TRUE(drop->y() == dropY && bee->x() == beeX) << "the countdown's end has resumed the game";
    child.play({"tap cancel", "seconds 0.5"});
    EXPECT_TRUE(child.shown("count_") && bee->x() == beeX) << "it begins anew";
    child.play({"seconds 2"});
    EXPECT_FALSE(child.shown("count_"));
    EXPECT_GT(bee->x(), beeX);
    EXPECT_EQ(child.catcher().x, stands) << "both fingers were lifted during the countdown";

    ASSERT_TRUE(child.winLevel());
    const unsigned before = Balance();
    child.play({"seconds 0.6", "tap back_btn", "seconds 4"});
    EXPECT_GE(Balance(), before + 3);
    EXPECT_TRUE(child.isAt(1));
    child.play({"tap cancel", "wait level_2 1"});
}

TEST(HoneyLevels, ToolsCostCoinsOnlyWhenTheyFindAFly) {
    Child child;
    CoinsCounterState::Instance()->Update(100);
    ASSERT_TRUE(child.reach(3));
    child.loop.dice = [] { return 0.5; };
    const unsigned before = Balance();
    child.play({"tap smasher_x"});
    EXPECT_EQ(Balance(), before) << "no fly is in sight yet";

    CoinsCounterState::Instance()->Update(9);
    child.play({"tap smasher_x"});
    EXPECT_TRUE(child.isHeld()) << "more coins are offered";
    EXPECT_EQ(Balance(), 9u);
    child.tap("exit");
    child.play({"seconds 3"});
    CoinsCounterState::Instance()->Update(before);

    child.play({"seconds 5"});
    const Point smasher = child.shown("smasher_x")->bounds().centre();
    for (int half = 0; half < 2; ++half) child.player.tap(smasher), child.play({"rounds 6"});  // a double tap
    child.play({"sounds"});
    EXPECT_NE(child.out.str().find("sounds/smash"), std::string::npos) << child.out.str();
    EXPECT_EQ(Balance(), before - 10);
    EXPECT_TRUE(child.isOnSale("smasher_x") && child.isOnSale("x_poison"));
    child.play({"tap x_poison", "sounds"});
    EXPECT_NE(child.out.str().find("sounds/explosion"), std::string::npos) << child.out.str();
    EXPECT_EQ(Balance(), before - 10 - 15);
    EXPECT_FALSE(child.isOnSale("smasher_x") || child.isOnSale("x_poison") || child.isOnSale("w_10"));
    child.play({"tap back_btn", "wait dead_fly 5", "tap cancel", "seconds 4"});
    EXPECT_TRUE(child.all("fly_").empty() && child.all("dfly_").empty() && child.all("dead_fly").empty());
    EXPECT_FALSE(child.isOnSale("smasher_x"));
}

TEST(HoneyLevels, AKillUnderWayDoesNotKeepTheLevelFromEnding) {
    Child child;
    CoinsCounterState::Instance()->Update(100);
    ASSERT_TRUE(child.reach(2));
    const auto lastDropIsNear = [&] {
        const std::vector<DisplayPtr> drops = child.all("drop_honey");
        return child.dropsLeft() == 1 && !drops.empty() &&
               std::abs(drops[0]->y() - child.catcher().y + 50) < 10;
    };
    ASSERT_TRUE(child.chase("drop_honey", 0.25, lastDropIsNear) && child.isAt(2));
    child.play({"tap x_poison"});
    ASSERT_TRUE(child.shown("poison_") && child.winLevel());
    EXPECT_TRUE(child.shown("poison_")) << "the fly is still to be killed";
    child.play({"wait level_3 4"});
}

}  // namespace
}  // namespace game::honey_levels
