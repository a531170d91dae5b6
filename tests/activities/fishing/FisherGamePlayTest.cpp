/*
 * Tests the fishing game from its tables of figures up to whole visits by a child, a guide or a
 * player who runs out of time. FishUntil does the playing: it looks into the pool, taps ahead of a
 * wanted fish and repeats until a condition holds, and WinLevel uses it to wait for the result
 * board. Progress lives in NewFisherInfo, which needs a running Loop or app for its storage, so
 * tests that set levels beforehand start one first.
 */
#include "activities/fishing/FisherGamePlay.h"

#include <gtest/gtest.h>

#include "activities/fishing/NewFisherInfo.h"
#include "engine/host/Words.h"
#include "framework/base/utils/Names.h"
#include "framework/features/coins/CoinsCounterState.h"
#include "tests/activities/common/GuideTask.h"
#include "tests/activities/fishing/Cove.h"
#include "tests/support/Folder.h"
#include "tests/support/HarmedContent.h"

namespace game::fishing {
namespace {

using support::RealApp;
using Entries = std::vector<std::string>;

/// Taps just ahead of the fish that it wants, and takes more time when that runs out.
bool FishUntil(RealApp& app, const std::function<bool(const Fish&)>& wants,
               const std::function<bool()>& done) {
    // The water begins at 53 percent of the stage's height; a tap for a fish is never placed above
    // that line.
    const double width = app.loop.stage().stageWidth(), water = 0.53 * app.loop.stage().stageHeight();
    const auto step = [&] {
        if (done()) return true;
        // The time has run out, so more is taken and fishing goes on; the second lets the board
        // come to rest before the tap.
        if (app.shown("tryAgain")) app.play({"seconds 1", "tap tryAgain"});
        for (const FishPtr& fish : app.game<FisherGamePlay>().pool().fishes()) {
            // Aims 0.4 of the fish's width ahead in its direction: one at x 300 that is 100 wide
            // and swims right is tapped at 340.
            const double x = fish->dbs->x() + (fish->swimsRight ? 0.4 : -0.4) * fish->width;
            if (!fish->isInWater || !wants(*fish) || x < 0 || x >= width) continue;
            app.player.tap(Point{x, std::max(water, fish->dbs->y())});
            // One tap per step, since the fish have moved by the next one.
            break;
        }
        return false;
    };
    return app.waitFor(step, 120);
}

bool WinLevel(RealApp& app, const std::function<bool(const Fish&)>& wants) {
    return FishUntil(app, wants, [&app] { return bool(app.shown("totalTime")); });
}

// Leaves out fish that pay in coins and those that cost points, so that every catch brings the
// score forward.
bool IsWorthPoints(const Fish& fish) { return fish.Score.Type == ScoreType::POINTS && fish.Score.Points > 0; }

int LoadedPictures() {
    const Assets& assets = GameInfo::gloablGameInfo().assets();
    int loaded = 0;
    for (unsigned index = 0; index < assets.numAssets(); ++index)
        loaded += assets.Asset(index)->isLoaded() && assets.Asset(index)->texture();
    return loaded;
}

TEST(Fishing, EveryLevelHasItsFiguresAndPictures) {
    Cove cove(1);
    const auto layer = std::make_shared<Container>();
    for (int level = 1; level <= 16; ++level) {
        const LevelSettings& settings = FisherSettings::GetSettingeByLevel(level);
        // Compares two truths: a level asks either for points or for certain fish, and must not
        // ask for both or neither.
        EXPECT_NE(settings.points > 0, !settings.goals().empty()) << level;
        cove.pool.BuidFishes(settings, layer);
        for (const Shoal& shoal :
             {settings.standardfishes, settings.gsf, settings.bf, settings.gbf, settings.g})
            for (const int kind : shoal.kinds.all()) EXPECT_NE(cove.Put(kind, {})->Score.Points, 0) << kind;
        EXPECT_NO_THROW(CloudSprite(cove.kit, settings.goals())) << level;
    }
}

TEST(Fishing, RewardsAreReadFromTheFigures) {
    const auto rewards = FisherSettings::ReadFishesPoints(Xml::parse(
        R"(<all><a id="1" points="12.7" point_type="coin"/><a id="2" points="-5"/><a id="3" point_type="COINS"/></all>)"));
    // 12.7 is cut to 12, and points that are not given count as 0. "coin" is not the word for
    // coins, so the first reward stays with the default type.
    EXPECT_EQ(rewards, (FisherSettings::Rewards{{1, {12}}, {2, {-5}}, {3, {0, ScoreType::COINS}}}));
}

TEST(Fishing, LevelsStayOpenAndStarsOnlyGrowAlsoAfterARestart) {
    const support::TemporaryFolder storage;
    const Options options = {.device = {.storage = storage.path}};
    {
        Loop loop(options);
        // The entry that stands in the list before any level has been opened.
        EXPECT_EQ(NewFisherInfo::GetOpenedLevels(), Entries{"newFisher"});
        for (const int level : {1, 2, 2}) NewFisherInfo::OpenLevel(level);
        // The lower second rank of level 1 must not replace its 2 stars, and level 3 was never
        // opened, so its star is not kept: 2 + 3 = 5.
        for (const auto& [level, stars] : {std::pair{1, 2}, {1, 1}, {2, 3}, {3, 1}})
            NewFisherInfo::SaveRank(level, stars);
        // Opening a level again must not wipe out its stars.
        NewFisherInfo::OpenLevel(2);
    }
    // The first loop has ended with its block, so this one can know the levels only from the
    // storage folder.
    Loop loop(options);
    EXPECT_EQ(NewFisherInfo::GetOpenedLevels(), (Entries{"1_2", "2_3"}));
    EXPECT_EQ(NewFisherInfo::GetTotalRank(), 5);
}

TEST(Fishing, AChildWinsTwoLevelsAndLeavesTheThirdWithAStar) {
    RealApp app("new_fisher", {.device = {.manufacturer = "linux", .stageWidth = 1080, .stageHeight = 2340}});
    // Level 2 is still locked, so the tap leaves the map open.
    app.play({"tap 1lvl_2", "seconds .5"});
    EXPECT_TRUE(app.shown("level_map"));
    // Taken while the map is open, to compare with the same map after three levels.
    const int pictures = LoadedPictures();
    app.play({"tap 1lvl_1"});
    ASSERT_TRUE(WinLevel(app, IsWorthPoints));
    app.play({"seconds 1", "tap exit"});
    ASSERT_TRUE(WinLevel(
        app, [&app](const Fish& fish) { return fish.kind == (DigitsOf(app, "caught_1") == "2" ? 2 : 1); }));
    app.play({"seconds 1", "tap exit"});
    ASSERT_TRUE(FishUntil(
        app, [](const Fish& fish) { return fish.type == FishType::STAR; },
        [] { return NewFisherInfo::GetRank(3) > 0; }));
    app.play({"tap back_btn", "seconds 1", "tap ok", "seconds 1"});
    EXPECT_EQ(DigitsOf(app, "rank_current"), Utils::AddLeadingZero(NewFisherInfo::GetTotalRank(), 2));
    EXPECT_TRUE(app.shown("l_3"));
    EXPECT_FALSE(app.shown("l_4"));
    EXPECT_EQ(LoadedPictures(), pictures) << "the result boards have gone";
    app.play({"tap back_btn"});
    EXPECT_TRUE(app.comesBackToGames());
}

TEST(Fishing, LeavingRightAfterAWinKeepsItsCoinsTheNextLevelAndTheGuidesPraise) {
    RealApp app("", {.change = support::OnlyGuideTask("new_fisher")});
    support::FollowGuide(app, "task_fish");
    app.play({"wait level_map"});
    const unsigned before = CoinsCounterState::Instance()->Value();
    app.play({"tap 1lvl_1"});
    // The score for the win is reached, but the board has not opened yet; leaving must fall into
    // this gap.
    ASSERT_TRUE(FishUntil(app, IsWorthPoints, [&app] { return DigitsOf(app, "score") == "030"; }));
    app.play({"tap back_btn", "seconds .5", "tap ok"});
    EXPECT_GE(CoinsCounterState::Instance()->Value(), before + 3);
    // The win was already counted, yet its board must not open over the map.
    EXPECT_FALSE(app.waitFor([&app] { return bool(app.shown("totalTime")); }, 3));
    EXPECT_TRUE(app.shown("l_2"));
    EXPECT_EQ(app.events("activity_start"), 1);
    // Leaving early is no completion of the activity, though the guide's task is fulfilled.
    EXPECT_EQ(app.events("activity_completion"), 0);
    app.play({"tap back_btn"});
    EXPECT_TRUE(support::IsPraised(app));
}

TEST(Fishing, TimeAndSuccessWaitForWhatIsOpen) {
    RealApp app("new_fisher");
    app.play({"tap 1lvl_1", "seconds 1"});
    const double left = TimeLeft(app);
    app.play({"tap coins_counter", "seconds 2"});
    // Two seconds passed with the coins window open, and the level's time must have stood still.
    EXPECT_NEAR(TimeLeft(app), left, 0.1);
    app.play({"tap exit"});
    ASSERT_TRUE(FishUntil(app, IsWorthPoints, [&app] { return DigitsOf(app, "score") == "030"; }));
    app.play({"tap back_btn", "seconds 3"});
    // The question whether to leave is open, so the win has to wait; "cancel" lets the board come.
    EXPECT_FALSE(app.shown("totalTime"));
    app.play({"tap cancel", "wait totalTime 2"});
}

TEST(Fishing, TheLastLevelLeadsBackToTheMap) {
    RealApp app("");
    // Done before the activity opens, so that its map finds level 15 unlocked.
    for (int level = 2; level <= 15; ++level) NewFisherInfo::OpenLevel(level);
    app.open("new_fisher");
    app.play({"tap 1lvl_15"});
    ASSERT_TRUE(WinLevel(app, IsWorthPoints));
    app.play({"seconds 1", "tap exit"});
    EXPECT_TRUE(app.shown("level_map"));
    EXPECT_EQ(app.events("activity_completion"), 1);
    EXPECT_EQ(NewFisherInfo::GetOpenedLevels().size(), 15u);
}

TEST(Fishing, WhereMoreTimeCannotBeOfferedTheMapComesBack) {
    const support::HarmedContent content(engine::builtContent());
    // Without its picture the board that offers more time cannot be built. The level must then end
    // at the map with one error reported, not hang when the time is up.
    content.harm("activities/fishing/time_board.png", support::HarmedContent::missing);
    RealApp app("new_fisher", {.device = {.manufacturer = "linux", .application = content.folder()}});
    app.play({"tap 1lvl_1", "seconds 1", "wait level_map 51", "seconds 1", "tap back_btn"});
    EXPECT_TRUE(app.comesBackToGames());
    EXPECT_EQ(app.takeErrors().size(), 1u);
}

TEST(Fishing, TheGuideLeadsHereAndCountsALevelThatWasPlayedToItsEnd) {
    RealApp app("", {.change = support::OnlyGuideTask("new_fisher")});
    support::FollowGuide(app, "task_fish");
    // Nobody fishes here: the time runs out, more time is refused, and the guide still counts the
    // level as played.
    app.play({"wait level_map", "tap 1lvl_1", "wait tryAgain 51", "seconds 1", "tap exit", "seconds 1",
              "tap back_btn"});
    EXPECT_TRUE(support::IsPraised(app));
    EXPECT_EQ(app.events("character_bubble_task task=completed"), 1);
}

}  // namespace
}  // namespace game::fishing
