#include "racing/selection/LevelSelectionScene.h"

#include <gtest/gtest.h>

#include "racing/GameScore.h"
#include "tests/support/ChoiceApp.h"
#include "tests/support/Folder.h"

namespace game {
namespace {

class Levels : public LevelSelectionScene {
public:
    using LevelSelectionScene::ChallengeSprite;
    using LevelSelectionScene::LevelSelectionScene;
    const Container& card(int index) const { return *ChallengeSprite().at(index); }
};

constexpr const char* ELEMENT = R"(<levels>
    <challenges_spritesheet name="levels" num_challenges="3" path="choice" challenges_prefix="card_"/>
    <grid height="0.5" starting_y="0.2" num_rows="1" num_cols="3" margin_percent="0.1"/>
    <lock_break_part1 file="audio/short.mp3" volume="1"/>
    <lock_break_part2 file="audio/long.mp3" volume="1"/>
</levels>)";

using support::ChoiceGame;

class LevelSelectionTest : public testing::Test {
protected:
    void open(int map, bool isWon = false) {
        app.info->Globals()["selected_map_index"] = std::to_string(map);
        app.info->Globals()["open_new_level"] = isWon;
        app.enter();
    }
    Value stars(int level) const { return GameScore::Instance().LevelScoreDictionary()[level]; }
    double music() const { return app.info->musicMngr().CurrentVolume(); }
    void tap(const std::string& name) {
        app.player.tap(name);
        app.loop.round();
    }

    support::ChoiceApp<Levels> app{ELEMENT};
};

TEST_F(LevelSelectionTest, TheFirstLevelOfAMapIsOpen) {
    open(1);
    EXPECT_TRUE(stars(0).missing());
    EXPECT_EQ(stars(3), Value(0));
    EXPECT_TRUE(stars(4).missing());
    // Cards of all maps lie in the sheet; in text order they begin 1, 10, 11, 12, 2.
    EXPECT_EQ(app.scene().card(0).childAt(0)->width(), 112);

    tap("2");
    EXPECT_EQ(app.info->Globals()["selected_level_global_index"], Value(5));
    EXPECT_EQ(app.game->moves, 1) << "it is closed";
    tap("0");
    EXPECT_EQ(app.info->Globals()["selected_level_global_index"], Value(3));
    app.arrive(ChoiceGame::after);
}

TEST_F(LevelSelectionTest, AWinBreaksTheNextLock) {
    ASSERT_EQ(music(), 0.5);
    open(0, true);
    const Container& card = app.scene().card(1);
    EXPECT_EQ(stars(1), Value(0));
    EXPECT_EQ(card.childCount(), 2);
    EXPECT_NEAR(music(), 0.05, 1e-9);

    app.run(0.95);
    EXPECT_EQ(card.rotation(), 0);
    app.run(0.175);
    EXPECT_NEAR(card.rotation(), -0.5, 0.1);
    app.run(0.25);
    EXPECT_NEAR(card.rotation(), 0.5, 0.1);
    app.run(0.9);
    EXPECT_EQ(card.rotation(), 0);
    ASSERT_EQ(card.childCount(), 3);
    app.run(0.2);
    EXPECT_EQ(card.childAt(2)->alpha(), 0);
    EXPECT_NEAR(music(), 0.05, 1e-9);
    app.run(0.9);
    EXPECT_EQ(music(), 0.5);

    app.goBack();
    open(0, true);
    EXPECT_EQ(stars(2), Value(0));
    app.goBack();
    open(0, true);
    EXPECT_TRUE(stars(3).missing()) << "the next map opens its own";
    EXPECT_EQ(app.info->Globals()["open_new_level"], Value(false));
}

TEST_F(LevelSelectionTest, AWinBreaksTheNextLockAlsoAfterTheAppHasEnded) {
    GameScore::Instance().LevelScoreDictionary().set(0, 3);
    open(0);
    EXPECT_EQ(stars(1), Value(0));
    app.goBack();
    open(0);
    EXPECT_TRUE(stars(2).missing()) << "that one is still to win";
}

TEST_F(LevelSelectionTest, DamagedStarsBarNoLevel) {
    GameScore::Instance().LevelScoreDictionary().set(0, 3);
    GameScore::Instance().LevelScoreDictionary().set(2, 99);
    open(0);
    EXPECT_EQ(stars(1), Value(0)) << "the gap opens";
    EXPECT_EQ(stars(2), Value(99)) << "which is a win, too";
}

TEST_F(LevelSelectionTest, ATapOnTheShakingCardLeavesTheMusicAsItWas) {
    open(0, true);
    app.run(1.5);
    tap("1");
    EXPECT_EQ(music(), 0.5) << "before the race looks at it";
    app.arrive(ChoiceGame::after);
    app.run(3);
    EXPECT_EQ(music(), 0.5);
}

TEST_F(LevelSelectionTest, SilentMusicKeepsItsVolume) {
    app.info->musicMngr().Stop();
    open(0, true);
    app.run(4);
    app.info->musicMngr().Play();
    EXPECT_EQ(music(), 0.5);
}

TEST(LevelSelection, EachMapHasItsPicturesAlsoWhenSomeAreLeftOutOrHaveAnOrder) {
    const std::pair<const char*, std::vector<double>> lists[] = {
        {R"(num_challenges="4" ignored_indexes="1")", {102, 104, 105}},  // the fifth picture and on
        {R"(num_challenges="4" ignored_indexes="1" challenges_order="2,1,4,3")", {110, 112, 111}},
    };
    for (const auto& [list, pictures] : lists) {
        std::string element = ELEMENT;
        const std::string_view count = R"(num_challenges="3")";
        element.replace(element.find(count), count.size(), list);
        support::ChoiceApp<Levels> app(element);
        app.info->Globals()["selected_map_index"] = "1";
        app.enter();
        std::vector<double> widths;  // tell which picture it is
        for (const ContainerPtr& card : app.scene().ChallengeSprite())
            widths.push_back(card->childAt(0)->width());
        EXPECT_EQ(widths, pictures) << list;
    }
}

TEST(LevelSelection, AnOpenedLevelSurvivesAKill) {
    const support::TemporaryFolder storage, left;
    {
        support::ChoiceApp<Levels> app(ELEMENT, {.manufacturer = "android", .storage = storage.path});
        app.info->Globals()["open_new_level"] = true;
        app.enter();
        std::filesystem::copy(storage.path, left.path, std::filesystem::copy_options::recursive);
    }
    const Loop loop({.device = {.storage = left.path}});
    const Value stars = GameScore::Instance().LevelScoreDictionary();
    EXPECT_EQ(stars[0], Value(0));
    EXPECT_EQ(stars[1], Value(0));
}

}  // namespace
}  // namespace game
