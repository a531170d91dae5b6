// The generated price lists and the entry fee.
#include <gtest/gtest.h>

#include "framework/features/coins/CoinsCounter.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/coins/PriceLists.h"
#include "tests/framework/features/hub/HubApp.h"

namespace game {
namespace {

using support::HubApp;
using Lines = std::vector<std::string>;

std::string StoredList(HubApp& app) {
    return app.info->setting().appSettingObject().get("cost_items_fruits").toText();
}

TEST(PriceLists, ThreeOfTheBigPicturesOpenForAVideoAndTheOthersForCoins) {
    for (const auto& [dice, price] : {std::pair{0.0, 280u}, {0.999, 430u}}) {
        HubApp app;
        app.loop.dice = [dice = dice] { return dice; };
        app.start();
        const PriceLists::Entry* fruits = app.hub().CentralCostManager()->Find("fruits");
        ASSERT_TRUE(fruits);
        EXPECT_EQ(fruits->parts.size(), 10u);
        EXPECT_TRUE(fruits->costManager->IsFree("seed"));
        int videos = 0, priced = 0;
        for (const auto& [name, asset] : fruits->costManager->assets()) {
            videos += asset.type == "video";
            priced += asset.type == "coins" && asset.price == price;
            EXPECT_FALSE(asset.consumable);
        }
        EXPECT_EQ(videos, 3);
        EXPECT_EQ(priced, 7);
    }
}

TEST(PriceLists, TheNextRunDrawsNothing) {
    const support::TemporaryFolder storage;
    Lines lists;
    for (const double dice : {0.1, 0.8}) {
        HubApp app({}, {.storage = storage.path});
        app.loop.dice = [dice] { return dice; };
        app.start();
        lists.push_back(StoredList(app));
    }
    EXPECT_EQ(Xml::parse(lists[0]).children("asset").size(), 10u);
    EXPECT_EQ(lists[1], lists[0]);
}

/// A phone with 40 coins, whose free first start is behind it.
class EntryFeeTest : public testing::Test {
protected:
    void SetUp() override {
        app_.start();
        counter_ = CoinsCounter::create();
        app_.loop.stage().addChild(counter_);
        ASSERT_EQ(Ask(0), "free");
    }
    /// So many seconds later: "free", or the popup's button.
    std::string Ask(double seconds) {
        app_.loop.advanceWallClock(seconds);
        paid_.clear();
        app_.loop.journal().take();
        app_.hub().PlayActivity(
            app_.scope, [this](bool byVideo) { paid_ += byVideo ? "video" : "coins"; }, counter_);
        if (!paid_.empty()) return "free";
        app_.run(1.1);
        return app_.player.find("watch_video") ? "watch_video" : "coins";
    }
    void Watch(bool toItsEnd) {
        app_.player.tap("watch_video");
        app_.run(0.1);
        if (toItsEnd) app_.loop.adStandIn()->orderReward();
        app_.loop.adStandIn()->orderClose();
        app_.run(0.5);
    }
    bool IsShown() { return app_.player.find("activity_popup") != nullptr; }
    Lines Events() {
        Lines lines = app_.loop.journal().take();
        std::erase_if(lines, [](const std::string& line) { return !line.starts_with("event "); });
        return lines;
    }

    HubApp app_{{}, {.manufacturer = "android"}};
    CoinsCounterPtr counter_;
    std::string paid_;
};

TEST_F(EntryFeeTest, FortyCoinsBuyThreeMinutes) {
    EXPECT_EQ(Ask(179), "free");
    ASSERT_EQ(Ask(2), "coins") << "free starts don't move the time";
    app_.player.tap("coins");
    EXPECT_EQ(paid_, "coins");
    EXPECT_EQ(counter_->Value(), 0u);
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Events(), (Lines{"event activity_popup id=popup_show", "event activity_popup id=coins_click"}));
    EXPECT_EQ(Ask(179), "free");
}

TEST_F(EntryFeeTest, ThirtyNineLeadToMoreCoinsWhenThereIsAVideo) {
    counter_->SetValue(39);
    counter_->OnMoreCoinsShowed.listen(app_.scope, app_.count());
    for (const bool hasVideo : {true, false}) {
        app_.loop.adStandIn()->orderLoaded(hasVideo);
        ASSERT_EQ(Ask(181), "coins");
        app_.player.tap("coins");
        EXPECT_EQ(IsShown(), !hasVideo);
        EXPECT_EQ(app_.calls, 1);
        EXPECT_EQ(paid_, "");
        EXPECT_EQ(counter_->Value(), 39u);
    }
}

TEST_F(EntryFeeTest, AVideoIsOfferedAfterFourMinutesAndNeverTwiceRunning) {
    EXPECT_EQ(Ask(1000), "coins") << "its wait begins as it is first seen";
    app_.player.tap("close");
    EXPECT_FALSE(IsShown());
    ASSERT_EQ(Ask(0), "coins");
    EXPECT_TRUE(GlobalGameInfo::Instance().backKey().Press());
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(paid_, "");
    ASSERT_EQ(Ask(241), "watch_video");
    Watch(false);
    EXPECT_TRUE(IsShown());
    Events();
    Watch(true);
    EXPECT_EQ(paid_, "video");
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Events(),
              (Lines{"event activity_popup id=video_click", "event rewarded_video_start id=activity_popup",
                     "event rewarded_video_completion id=activity_popup"}));
    EXPECT_EQ(Ask(170), "free");
    ASSERT_EQ(Ask(1000), "coins");
    app_.player.tap("coins");
    EXPECT_EQ(Ask(181), "watch_video");
}

}  // namespace
}  // namespace game
