#include "activities/whack_levels/Rules.h"

#include <gtest/gtest.h>

#include "activities/whack_levels/AnimalHunterInfo.h"
#include "activities/whack_levels/LevelsManager.h"

namespace game::whack_levels {
namespace {

std::map<std::string_view, int> DrawMany(const MoleCounts& needed, double timeLeft) {
    std::map<std::string_view, int> drawn;
    for (int i = 0; i < 4400; ++i) ++drawn[DrawKind(needed, timeLeft).prefix];
    return drawn;
}

TEST(WhackLevelsRules, TheyComeFasterAsTheTimeRunsOut) {
    EXPECT_DOUBLE_EQ(GetNextObjectDelay(1), 2);
    EXPECT_DOUBLE_EQ(GetNextObjectDelay(0.5), 1.075);
    EXPECT_NEAR(GetNextObjectDelay(0.25), 0.669, 0.001);
}

TEST(WhackLevelsRules, OnlySprintersAlwaysRiseEquallyFast) {
    Loop loop({});
    for (const auto& [dice, seconds] : {std::pair(0.0, 1.265), {0.999, 2.3}}) {
        loop.dice = [thrown = dice] { return thrown; };
        EXPECT_NEAR(GetAnimalMoveDelay(MOLE_1), seconds, 1e-9);
        EXPECT_EQ(GetAnimalMoveDelay(MOLE_2), 0.8);
        EXPECT_EQ(GetAnimalMoveDelay(MOLE_3), 0.6);
    }
}

TEST(WhackLevelsRules, MolesFollowTheTask) {
    Loop loop({});
    auto drawn = DrawMany({0, 0, 2}, 0.5);
    EXPECT_NEAR(drawn["mole_4_"], 2000, 120);
    EXPECT_EQ(drawn["mole_1_"] + drawn["mole_2_"], 0);
    EXPECT_NEAR(drawn["explosion_"], 1200, 120);
    EXPECT_NEAR(drawn["friend_3"], 400, 80);
    EXPECT_NEAR(DrawMany({3, 0, 0}, 1)["mole_1_"], 1600, 120);

    drawn = DrawMany({0, 2, 2}, 0.5);
    EXPECT_NEAR(drawn["mole_2_"], 1347, 120);
    EXPECT_NEAR(drawn["mole_4_"], 440, 80);
}

TEST(WhackLevelsRules, StarsComeByTheClockOrForGoodWork) {
    const struct {
        double timeLeft;
        int appeared;
        double finished;
        bool comes;
    } cases[] = {{0.8, 0, 0, false},  {0.7, 0, 0, true},    {0.7, 1, 0, false},  {0.6, 0, 0, false},
                 {0.45, 1, 0, true},  {0.2, 2, 0, true},    {0.9, 2, 0.6, true}, {0.9, 0, 0.5, false},
                 {0.3, 0, 0.9, true}, {0.3, 0, 0.8, false}, {0.9, 3, 0.9, false}};
    for (const auto& one : cases)
        EXPECT_EQ(IsStarTime(one.timeLeft, one.appeared, one.finished), one.comes) << &one - cases;
}

TEST(WhackLevelsRules, AWinOpensTheNextLevelAndNeverCostsStars) {
    Loop loop({});
    LevelsManager levels(
        Xml::parse(R"(<levels><level mole_1="1" time="9"/><level mole_3="2" time="9"/></levels>)"));
    levels.Won(0, 2);
    levels.Won(0, 1);
    EXPECT_EQ(levels.GetCurrentLevel().num, 1);
    levels.Won(1, 3);
    levels.Won(1, 0);
    EXPECT_EQ(levels.numStars(0), 2);
    EXPECT_EQ(levels.numStars(1), 3);

    Store& store = loop.stores().named("MOLE_LEVELS_DATA");
    EXPECT_EQ(store.get("currLevel").toWhole(), 1);
    store.set("currLevel", 7);
    EXPECT_EQ(levels.GetCurrentLevel().num, 1);
    EXPECT_THROW(LevelsManager(Xml::parse(R"(<levels><level time="9"/></levels>)")), Error);
}

TEST(WhackLevelsRules, TheHammerInHandIsAnOpenOne) {
    Loop loop({});
    for (const char* stored : {"hammer2", "hammer99", ""}) {
        AnimalHunterInfo::SetCurrentHammer(stored);
        EXPECT_EQ(AnimalHunterInfo::GetCurrentHammer(), "hammer1");
    }
    AnimalHunterInfo::OpenHammer("hammer2");
    AnimalHunterInfo::SetCurrentHammer("hammer2");
    EXPECT_EQ(AnimalHunterInfo::GetCurrentHammer(), "hammer2");
}

}  // namespace
}  // namespace game::whack_levels
