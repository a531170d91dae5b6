// A level's end as the games put it together, from the pictures that they share.
#include <gtest/gtest.h>

#include "framework/features/coins/offers/FeedbackDialog.h"
#include "framework/features/rewards/BlowBubbles.h"
#include "framework/stage/needs/Needs.h"
#include "framework/stage/widgets/NumberSprite.h"
#include "tests/framework/features/coins/CoinsApp.h"

namespace game {
namespace {

constexpr const char* RESULT = R"(
<result name="level_won" mode="relative" x="74" y="260" width="620" height="760" entrance_effect="pump">
    <object name="board" x="0" y="0" width="620" height="620"/>
    <object name="score" type="numeric" x="254" y="130" width="112" height="80"/>
    <object name="add_life" type="add_life" x="5" y="270" width="300" height="113"/>
    <object name="video" type="rewarded_video_button" rewarded_numeric_field="prize" pump="true"
            x="315" y="270" width="300" height="113"/>
    <object name="prize" type="numeric" values="12" pump="true" x="427" y="288" width="110" height="66"/>
    <object name="exit" type="exit_button" x="0" y="540" width="150" height="150"/>
    <object name="replay" type="button" x="157" y="540" width="150" height="150"/>
    <object name="next" type="button" x="313" y="540" width="150" height="150"/>
    <object name="done" type="exit_button" x="470" y="540" width="150" height="150"/>
</result>)";

struct LevelEnd : support::CoinsApp {
    explicit LevelEnd(const char* device) : CoinsApp({.manufacturer = device}) {
        needs.Load(game, [this] { blow(); });
    }
    void blow() {
        bubbles.emplace(loop.clock(), game, sheet.atlas(), 10, counter, [this] { showResult(); });
        bubbles->Start({0, 6, 3, 1});
    }
    void showResult() {
        result.SetAtlas(sheet.atlas());
        result.updateNumericField("score", bubbles->CollectedCoins());
        result.ShowDialog();
    }
    /// Each as soon as a finger can reach it.
    int popAll() {
        int popped = 0;
        for (int look = 0; look < 300 && !result.IsActive(); ++look) {
            run(0.1);
            const DisplayPtr label = player.find("coin_bubbles") ? labelOfLowest() : nullptr;
            const Point middle = label ? label->boundsIn(loop.stage()).centre() : Point{0, 1280};
            if (middle.y > 1200) continue;
            player.tap(middle);
            ++popped;
        }
        run(2);
        return popped;
    }
    DisplayPtr labelOfLowest() const {
        for (const DisplayPtr& child : dynamic_cast<Container&>(*player.find("coin_bubbles")).children())
            if (const auto bubble = std::dynamic_pointer_cast<Container>(child))
                if (bubble->children().size() > 1) return bubble->children().back();
        return nullptr;
    }
    std::string shownPictures() const {
        std::string names;
        for (const std::string& name : result.GetPositioner().OrderedPositionNames())
            if (shows(name)) names += name + " ";
        return names;
    }

    Needs needs;
    const NeededSheet sheet = needs.Sheet("level_end");
    std::string pressed;
    FeedbackDialog result{Xml::parse(RESULT), counter,
                          [this](const DisplayPtr& button) { pressed += button->name + " "; }};
    Scope game{nullptr};
    std::optional<BlowBubbles> bubbles;
};

TEST(LevelEnd, BubblesPayTheirCoinsAndTheResultAnswersEveryButton) {
    LevelEnd app("linux");
    EXPECT_EQ(app.popAll(), 10);
    const unsigned won = app.bubbles->CollectedCoins();
    EXPECT_GE(won, 10u);
    EXPECT_EQ(app.stored(), 40 + won);
    EXPECT_EQ(app.shownPictures(), "board score exit replay next done ");
    EXPECT_EQ(dynamic_cast<NumberSprite&>(*app.player.find("score")).text(), std::to_string(won));
    for (const char* button : {"replay", "next", "done"}) app.player.tap(button);
    EXPECT_EQ(app.pressed, "replay next done ");
    EXPECT_FALSE(app.shows("board"));
}

TEST(LevelEnd, OnAPhoneVideosAddCoinsAndALife) {
    LevelEnd app("android");
    app.popAll();
    const unsigned before = app.stored();
    EXPECT_EQ(app.shownPictures(), "board score add_life video prize exit replay next ");
    app.loadVideo();
    app.player.tap("video");  // through the amount that lies on it
    app.endVideo(true);
    app.run(3);
    EXPECT_EQ(app.stored(), before + 12);
    EXPECT_FALSE(app.shows("video") || app.shows("prize"));
    app.loadVideo();
    app.player.tap("add_life");
    app.endVideo(true);
    EXPECT_EQ(app.pressed, "add_life ");
    EXPECT_FALSE(app.shows("board"));
}

}  // namespace
}  // namespace game
