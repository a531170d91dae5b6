#include "framework/features/coins/offers/FeedbackDialog.h"

#include <gtest/gtest.h>

#include "tests/framework/features/coins/CoinsApp.h"

namespace game {
namespace {

constexpr const char* RESULT = R"(
<result name="level_won" mode="relative" x="0" y="0" width="768" height="1280" digits_prefix="m_">
    <object name="replay" type="button" x="50" y="300" width="100" height="100" pump="true"/>
    <object name="exit" type="exit_button" x="200" y="300" width="100" height="100" pump="false"/>
    <object name="done" type="exit_button" x="350" y="300" width="100" height="100"/>
    <object name="add_life" type="add_life" x="500" y="300" width="100" height="100"/>
    <object name="video" type="rewarded_video_button" rewarded_numeric_field="prize" pump="true"
            keep_after_reward="true" x="50" y="600" width="200" height="200"/>
    <object name="prize" type="numeric" values="2,3,5" pump="true" x="300" y="650" width="38" height="51"/>
    <object name="score" type="numeric" x="300" y="900" width="76" height="102"/>
</result>)";

struct Result : support::CoinsApp {
    explicit Result(const char* device) : CoinsApp({.manufacturer = device}) {
        loop.dice = [] { return 0.5; };
        dialog = std::make_unique<FeedbackDialog>(Xml::parse(RESULT), counter, tell("handler"));
        loop.dice = nullptr;
        dialog->SetAtlas(hub().CoinsAtlas());
    }
    FeedbackDialog::Handler tell(const std::string& who) {
        return [this, who](const DisplayPtr& pressed) {
            told += who + (pressed ? " " + pressed->name : "") + (dialog->IsActive() ? "; " : " closed; ");
        };
    }
    void show(FeedbackDialog::Showing showing = {}) {
        dialog->ShowDialog(std::move(showing));
        run(0.1);
    }
    std::string hidden() const {
        std::string names;
        for (const std::string& name : dialog->GetPositioner().OrderedPositionNames())
            if (!shows(name)) names += name + " ";
        return names;
    }
    std::string number(const char* name) const {
        return std::dynamic_pointer_cast<NumberSprite>(player.find(name))->text();
    }

    std::unique_ptr<FeedbackDialog> dialog;
    std::string told;
};

TEST(FeedbackDialog, WhatShowsDependsOnVideos) {
    for (const auto& [device, hidden] :
         {std::pair{"android", "done score "}, {"linux", "add_life video prize score "}}) {
        Result app(device);
        app.show({.onLoadComplete = app.count(), .additionalHiddenObjects = {"score"}});
        app.show({.onLoadComplete = app.count()});
        EXPECT_EQ(app.hidden(), hidden);
        EXPECT_EQ(app.calls, 1);
        EXPECT_EQ(app.number("prize") + app.number("score"), "30");
    }
}

TEST(FeedbackDialog, ButtonsTellTheHandlerAndOnlyAnExitCloses) {
    Result app("linux");
    app.show();
    app.player.tap(Point{700, 1200});
    app.player.tap("replay");
    app.player.tap("exit");
    EXPECT_EQ(app.told, "handler replay; handler exit closed; ");

    app.dialog =
        std::make_unique<FeedbackDialog>(Xml::parse(RESULT), nullptr, [&app] { app.dialog = nullptr; });
    app.dialog->SetAtlas(app.hub().CoinsAtlas());
    app.show();
    app.player.tap("done");
    EXPECT_EQ(app.dialog, nullptr);
    EXPECT_FALSE(app.shows("dialog_ground"));
}

/// Its ground takes all touches, and an iPhone has no back key.
TEST(FeedbackDialog, WithoutAPictureForItsWayOutItIsLeftAtOnce) {
    Result app("ios");
    std::vector<std::string> errors;
    app.loop.crashed.listen(app.scope, [&errors](const std::string& error) { errors.push_back(error); });
    const Xml result = Xml::parse(RESULT);
    for (const Xml& object : result.children())
        if (object.attribute("type").ends_with("button"))
            object.set("name", "no_" + object.attribute("name"));
    app.dialog = std::make_unique<FeedbackDialog>(result, app.counter, app.tell("handler"));
    app.dialog->SetAtlas(app.hub().CoinsAtlas());
    app.show();
    EXPECT_EQ(app.told, "handler  closed; ");
    EXPECT_FALSE(app.shows("dialog_ground"));
    EXPECT_EQ(errors, std::vector<std::string>{
                          "<result name=\"level_won\"> has no picture \"no_replay\", and so no way out"});
}

TEST(FeedbackDialog, DoneIsThereWhereNothingElseLeadsOn) {
    Result app("ios");
    const Xml result = Xml::parse(RESULT);
    for (const Xml& object : result.children())
        if (object.attribute("name") == "replay" || object.attribute("name") == "exit") object.remove();
    app.dialog = std::make_unique<FeedbackDialog>(result, app.counter, app.tell("handler"));
    app.dialog->SetAtlas(app.hub().CoinsAtlas());
    app.show();
    app.player.tap("done");
    EXPECT_EQ(app.told, "handler done closed; ");
}

TEST(FeedbackDialog, ANumberPulsesAboutTheMiddleOfItsButton) {
    Result app("android");
    app.dialog->ShowDialog();
    app.run(0.75);
    EXPECT_NEAR(app.player.find("replay")->width(), 110, 0.5);
    EXPECT_EQ(app.player.find("exit")->width(), 100);
    EXPECT_NEAR(app.player.find("video")->bounds().x, 40, 0.5);
    EXPECT_NEAR(app.player.find("prize")->bounds().x, 150 + 1.1 * 150, 0.5);
    app.run(0.75);
    EXPECT_NEAR(app.player.find("prize")->bounds().x, 300, 0.5);
}

TEST(FeedbackDialog, AVideoPaysTheFieldOnceAShowing) {
    Result app("android");
    app.loadVideo();
    app.show({.onRewardedHanlder = app.tell("rewarded")});
    app.dialog->updateNumericField("prize", 4);
    app.player.tap("video");
    app.endVideo(true);
    app.run(1.1);
    EXPECT_EQ(app.number("prize"), "3");
    EXPECT_EQ(app.told, "");
    app.run(0.3);
    EXPECT_EQ(app.stored(), 44u);
    EXPECT_EQ(app.told, "rewarded; ");
    EXPECT_EQ(app.hidden(), "done prize ");
    app.loadVideo();
    app.player.tap(Point{150, 700});
    EXPECT_EQ(app.events(), "rewarded_video_start id=level_won; rewarded_video_completion id=level_won; ");

    // Coins of an earlier showing land, and leave the next one alone.
    app.dialog->CloseDialog();
    app.show();
    EXPECT_EQ(app.number("prize"), "4");
    app.player.tap("video");
    app.endVideo(true);
    app.dialog->CloseDialog();
    app.show({.onRewardedHanlder = app.tell("later")});
    app.run(2);
    EXPECT_EQ(app.stored(), 48u);
    EXPECT_EQ(app.hidden(), "done ");
    EXPECT_EQ(app.told, "rewarded; ");
}

TEST(FeedbackDialog, AVideoPaysThoughItsRewardIsToldWhenTheGameHasGone) {
    Result app("android");
    app.loadVideo();
    app.dialog->updateNumericField("prize", 4);
    app.show();
    app.player.tap("video");
    app.endVideo(false);
    app.dialog = nullptr;
    app.loop.ads().rewarded.tell(AdNetwork::Kind::rewardedVideo);
    EXPECT_EQ(app.stored(), 44u);
}

TEST(FeedbackDialog, AFieldThatIsNoAmountPaysNothing) {
    Result app("android");
    for (const double prize : {0.0, 2.5}) {
        app.loadVideo();
        app.dialog->updateNumericField("prize", prize);
        app.show({.onRewardedHanlder = app.count()});
        app.player.tap("video");
        app.endVideo(true);
        app.run(2);
        EXPECT_EQ(app.hidden(), "done ");
        app.dialog->CloseDialog();
    }
    EXPECT_EQ(app.calls, 2);
    EXPECT_EQ(app.stored(), 40u);
}

TEST(FeedbackDialog, ALifeCostsAWholeVideo) {
    Result app("android");
    app.player.command("ads none");
    app.show({.onRewardedHanlder = app.tell("rewarded")});
    app.player.tap("add_life");
    app.player.command("ads loaded");
    for (const bool rewarded : {false, true, true}) {
        app.loadVideo();
        app.show();  // ignored until the first life
        app.player.tap("add_life");
        app.endVideo(rewarded);
    }
    EXPECT_EQ(app.told, "rewarded add_life closed; handler add_life closed; ");
}

TEST(FeedbackDialog, ALateLifeOutlastsASecondTapButNotTheDialog) {
    for (const auto& [next, told] :
         {std::pair{"add_life", "handler add_life closed; "}, {"exit", "handler exit closed; "}}) {
        Result app("android");
        app.loadVideo();
        app.show();
        app.player.tap("add_life");
        app.player.command("ads none");  // and this one closes before its reward
        app.player.tap(next);
        app.loop.ads().rewarded.tell(AdNetwork::Kind::rewardedVideo);
        EXPECT_EQ(app.told, told);
    }
}

TEST(FeedbackDialog, NothingPulsesOnWhenTheScreenHasChangedUnderIt) {
    Result app("android");
    app.show();
    const DisplayPtr replay = app.player.find("replay");
    app.player.find("dialog_ground")->removeFromParent();
    EXPECT_FALSE(app.loop.clock().hasTweens(*replay));
    EXPECT_FALSE(app.shows("replay"));
    EXPECT_EQ(app.told, "");
}

}  // namespace
}  // namespace game
