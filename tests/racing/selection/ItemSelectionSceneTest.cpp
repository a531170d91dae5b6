#include "racing/selection/ItemSelectionScene.h"

#include <gtest/gtest.h>

#include "racing/GameScore.h"
#include "tests/support/ChoiceApp.h"
#include "tests/support/Folder.h"

namespace game {
namespace {

class Items : public ItemSelectionScene {
public:
    using ItemSelectionScene::ChallengeSprite;
    using ItemSelectionScene::ItemSelectionScene;

    /// What lies on the cards: 1 for an open one, 2 with a mark.
    std::string layers() const {
        std::string all;
        for (const ContainerPtr& card : ChallengeSprite()) all += std::to_string(card->childCount());
        return all;
    }
};

using support::ChoiceGame;

std::string element(const std::string& type, const std::string& payment = "coins") {
    return "<shop item_type='" + type + R"('>
        <challenges_spritesheet name="things" num_challenges="3" path="choice" challenges_prefix="card_"/>
        <grid height="0.5" starting_y="0.2" num_rows="1" num_cols="3" margin_percent="0.1"/>
        <items_costs_info costs="0, 20 ,40" texture_prefix="price_" payment_method=")" +
           payment + R"("/>
        <purchase_confirmation_dialog mode="relative">
            <object name="board" x="84" y="400" width="600" height="400"/>
            <object name="accept_btn" x="200" y="600" width="100" height="100"/>
            <object name="exit_btn" x="600" y="400" width="100" height="100"/>
        </purchase_confirmation_dialog>
        <insufficient_coins_count_dialog mode="relative">
            <object name="board" x="0" y="0" width="600" height="400"/>
            <object name="rewarded_video_btn" x="200" y="200" width="100" height="100"/>
            <object name="exit_btn" x="500" y="0" width="100" height="100"/>
        </insufficient_coins_count_dialog>
        <scene_layout><object name="coins_count" x="600" y="40" width="120" height="60"/></scene_layout>
        <coin_sound file="audio/short.mp3" volume="1"/>
    </shop>)";
}

class ItemSelectionTest : public testing::Test {
protected:
    void open(const std::string& xml, unsigned coins) {
        app.emplace(xml);
        GameScore::Instance().SetTotalNumOfCoins(coins);
        app->enter();
        app->events();
    }
    void tap(const std::string& name) {
        app->player.tap(name);
        app->run(0.1);
    }
    bool isShown(const std::string& name) const {
        const DisplayPtr object = app->shown(name);
        return object && object->visible();
    }
    std::string counter() const {
        return std::dynamic_pointer_cast<NumberSprite>(app->shown("coins_count"))->text();
    }
    static unsigned coins() { return GameScore::Instance().TotalNumOfCoins(); }

    std::optional<support::ChoiceApp<Items>> app;
};

TEST_F(ItemSelectionTest, AnExactPriceBuys) {
    for (const std::string type : {"vehicle", "map"}) {
        open(element(type), 20);
        EXPECT_EQ(app->scene().layers(), "122");
        tap("1");
        EXPECT_EQ(app->events(), type + "_locked_item_clicked id=1; ");
        tap("exit_btn");
        EXPECT_EQ(coins(), 20u) << "the child thought better of it";
        tap("1");
        tap("accept_btn");
        EXPECT_EQ(coins(), 0u);
        EXPECT_EQ(counter(), "0");
        EXPECT_EQ(app->scene().layers(), "112");
        EXPECT_FALSE(isShown("accept_btn"));
        EXPECT_EQ(app->game->moves, 1);
        app->events();
        tap("1");
        EXPECT_EQ(app->events(), type + "_unlocked_item_clicked id=1; things id=1; ");
        EXPECT_EQ(GameScore::Instance().SelectedCar(), type == "vehicle" ? 1u : 0u);
        app->arrive(ChoiceGame::after);
        app->game->LoadPreviousScene();
        app->arrive(ChoiceGame::choice);
        EXPECT_EQ(app->scene().layers(), "112");
        app.reset();
    }
}

TEST_F(ItemSelectionTest, ACoinShortDoesNot) {
    for (const bool hasVideo : {false, true}) {
        open(element("map"), 39);
        app->ads().hasVideo = hasVideo;
        tap("2");
        EXPECT_FALSE(isShown("accept_btn"));
        EXPECT_TRUE(isShown("exit_btn"));
        EXPECT_EQ(isShown("rewarded_video_btn"), hasVideo);
        EXPECT_FALSE(app->game->BackButtonHandler()) << "the back key closes the question only";
        EXPECT_FALSE(isShown("exit_btn"));
        EXPECT_EQ(coins(), 39u);
        tap("0");
        EXPECT_EQ(GameScore::Instance().SelectedCar(), 0u);
        EXPECT_EQ(app->info->challengeId, "0");
        app.reset();
    }
}

TEST_F(ItemSelectionTest, ADoubleTapOnAQuestionChoosesNoCardBelow) {
    open(element("vehicle"), 20);
    tap("1");
    const Point exit = app->shown("exit_btn")->boundsIn(app->loop.stage()).centre();
    ASSERT_TRUE(app->shown("2")->boundsIn(app->loop.stage()).contains(exit));
    app->events();
    app->player.tap(exit);
    app->run(0.1);
    app->player.tap(exit);
    EXPECT_EQ(app->events(), "");
    app->run(0.4);
    app->player.tap(exit);
    EXPECT_EQ(app->events(), "vehicle_locked_item_clicked id=2; ");
}

TEST_F(ItemSelectionTest, AVideosCoinsLandOneByOne) {
    open(element("vehicle"), 3);
    app->ads().hasVideo = true;
    tap("1");
    tap("rewarded_video_btn");
    app->events();
    app->ads().rewarded.tell();
    EXPECT_EQ(app->events(), "rewarded_videos_completed_items_page id=empty; ");
    app->run(0.9);
    EXPECT_EQ(coins(), 3u);
    app->run(1.35);
    EXPECT_EQ(coins(), 16u);
    EXPECT_EQ(counter(), "16");
    EXPECT_TRUE(isShown("rewarded_video_btn")) << "the question stays";
    app->run(1.25);
    EXPECT_EQ(coins(), 28u);
    EXPECT_FALSE(app->shown("flying_coin"));
}

TEST_F(ItemSelectionTest, AVideoPaysThoughItsRewardIsToldWhenTheChildHasLeft) {
    open(element("vehicle", "video"), 3);
    app->ads().hasVideo = true;
    tap("1");
    app->goBack();
    app->ads().rewarded.tell();
    EXPECT_EQ(coins(), 28u);
    EXPECT_FALSE(app->shown("flying_coin"));
}

TEST_F(ItemSelectionTest, CoinsInTheAirAreNeverLost) {
    const struct {
        const char* why;
        std::function<void(support::ChoiceApp<Items>&)> leave;
    } ways[] = {
        {"another screen", [](auto& left) { left.goBack(); }},
        {"the app leaves the front", [](auto& left) { left.loop.leave(), left.loop.comeBack(); }},
    };
    for (const auto& [why, leave] : ways) {
        open(element("vehicle", "video"), 0);
        app->ads().hasVideo = true;
        EXPECT_EQ(app->scene().layers(), "122");
        tap("1");
        EXPECT_FALSE(isShown("exit_btn"));
        app->ads().rewarded.tell();
        app->run(2.25);
        leave(*app);
        EXPECT_EQ(coins(), 25u) << why;
        app->run(3);
        EXPECT_EQ(coins(), 25u) << why;
        app.reset();
    }
}

TEST(ItemSelection, CoinsOfAKilledAppLandAtTheNextStart) {
    const support::TemporaryFolder storage, left;
    {
        support::ChoiceApp<Items> app(element("map"), {.manufacturer = "android", .storage = storage.path});
        app.ads().hasVideo = true;
        app.enter();
        app.player.tap("1");
        app.player.tap("rewarded_video_btn");
        app.ads().rewarded.tell();
        app.run(2.25);
        std::filesystem::copy(storage.path, left.path, std::filesystem::copy_options::recursive);
    }
    const support::ChoiceApp<Items> app(element("map"), {.manufacturer = "android", .storage = left.path});
    EXPECT_EQ(GameScore::Instance().TotalNumOfCoins(), 25u);
}

}  // namespace
}  // namespace game
