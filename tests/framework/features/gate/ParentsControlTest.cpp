#include "framework/features/gate/ParentsControl.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace game {
namespace {

void addGate(const Xml& data) {
    data.add(Xml::parse(R"(<parents_control spritesheet_path="choice">
        <popup spritesheet_path="choice" image_asset_id="question" align_pivots="true">
            <object name="operand_1" x="200" y="200" width="80" height="60"/>
            <object name="operand_2" x="400" y="200" width="80" height="60"/>
            <object name="exit" x="700" y="100" width="60" height="60"/>
            <answers_area x="100" y="400" width="400" height="600" cols_count="2" rows_count="3"
                          answer_bg="answer"/>
        </popup></parents_control>)"));
}

class ParentsControlTest : public testing::Test {
protected:
    ParentsControlTest() {
        gate.Load(app.scope, nullptr);
        app.run(0.5);
    }
    void hold(const Rect& at = {300, 600, 100, 100}) {
        const auto whole = [](double value) { return static_cast<unsigned>(value); };
        gate.StartShow(app.scope, whole(at.x), whole(at.y), whole(at.width), whole(at.height),
                       [this] { ++opened; });
    }
    /// The label on the stage: its number, or 0.
    int label() {
        for (const int number : {1, 2, 3})
            if (player.find("press_hold_" + std::to_string(number))) return number;
        return 0;
    }

    support::TestApp app{{.manufacturer = "ios"}, addGate};
    ParentsControl& gate = *app.info->parentsControl();
    std::ostringstream out;
    tools::Player player{app.loop, out};
    int opened = 0;
};

TEST(ParentsControl, GuardsOnAppleDevicesWithAQuestion) {
    const struct {
        const char* manufacturer;
        bool hasPopup, isGuarded;
    } cases[] = {{"ios", true, true}, {"ios", false, false}, {"android", true, false}};
    for (const auto& [manufacturer, hasPopup, isGuarded] : cases) {
        const auto change = [hasPopup = hasPopup](const Xml& data) {
            addGate(data);
            if (!hasPopup) data.child("parents_control").child("popup").remove();
        };
        const support::TestApp app({.manufacturer = manufacturer}, change);
        const ParentsControl& gate = *app.info->parentsControl();
        for (const bool guards : {gate.IsVelnorAdsControlled(), gate.IsMoreAppsControlled(),
                                  gate.IsRateUsControlled(), gate.IsShopControlled()})
            EXPECT_EQ(guards, isGuarded) << manufacturer << hasPopup;
    }
}

TEST_F(ParentsControlTest, OpensAfterThreeSecondsOnce) {
    hold();
    std::string labels;
    for (int second = 0; second < 3; ++second) {
        app.run(0.5);
        labels += std::to_string(label());
        app.run(0.5);
    }
    app.run(0.05);
    EXPECT_EQ(labels, "321");
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(label(), 0);
    gate.StopShow();
    app.run(4);
    EXPECT_EQ(opened, 1);
}

TEST_F(ParentsControlTest, AReleaseLetsTheLabelFade) {
    hold();
    app.run(2.5);
    gate.StopShow();
    app.run(1);
    ASSERT_EQ(label(), 1);
    EXPECT_NEAR(player.find("press_hold_1")->alpha(), 1 / 3.0, 0.03);
    hold();  // again, during the fade
    EXPECT_EQ(label(), 3);
    EXPECT_EQ(player.find("press_hold_3")->alpha(), 1);
    gate.StopShow();
    app.run(2);
    EXPECT_EQ(label(), 0);
    app.run(3);
    EXPECT_EQ(opened, 0);
}

TEST_F(ParentsControlTest, TheLabelStandsBesideTheControl) {
    const struct {
        Rect control;
        Point label;
        const char* why;
    } cases[] = {
        {{334, 600, 100, 100}, {84, 537.5}, "above, in its middle"},
        {{334, 20, 100, 100}, {84, 132.5}, "below, for want of room"},
        {{0, 600, 100, 100}, {11.52, 537.5}, "at the left edge"},
        {{668, 600, 100, 100}, {168, 537.5}, "at the right edge"},
    };
    for (const auto& [control, place, why] : cases) {
        hold(control);
        const Rect bounds = player.find("press_hold_3")->bounds();
        EXPECT_NEAR(bounds.x, place.x, 0.01) << why;
        EXPECT_NEAR(bounds.y, place.y, 0.01) << why;
        EXPECT_NEAR(bounds.width, 600, 0.01) << why;
    }
}

TEST(ParentsControl, AnAnswerIsAWayOutOfTheQuestion) {
    support::TestApp app({.manufacturer = "ios"}, [](const Xml& data) {
        addGate(data);
        data.child("parents_control").child("popup").children("object").back().remove();  // "exit"
    });
    std::ostringstream out;
    tools::Player player(app.loop, out);
    app.info->parentsControl()->Popup()->Show(app.scope, nullptr);
    player.waitFor("bg_6", 1);
}

TEST(ParentsControl, TheQuestionComesThoughTheLanguageChangesWhileItLoads) {
    support::TestApp app({.manufacturer = "ios"}, [](const Xml& data) {
        addGate(data);
        data.child("parents_control").child("popup").child("object").set("sound", "audio/short.mp3");
    });
    std::ostringstream out;
    tools::Player player(app.loop, out);
    app.info->parentsControl()->Popup()->Show(app.scope, nullptr);
    app.info->soundMngr().ResetLoadIndication();
    player.waitFor("bg_6", 1);
}

TEST_F(ParentsControlTest, OnlyTheRightSumOpens) {
    const auto number = [this](const std::string& name) {
        return wholeFrom(std::dynamic_pointer_cast<NumberSprite>(player.find(name))->text());
    };
    // The button of the right answer, or of a wrong one.
    const auto answer = [&](bool isRight) {
        const int sum = number("operand_1") + number("operand_2");
        std::string found;
        int right = 0;
        for (int i = 1; i <= 6; ++i) {
            const bool isSum = number("option_" + std::to_string(i)) == sum;
            right += isSum;
            if (isSum == isRight) found = "bg_" + std::to_string(i);
        }
        EXPECT_EQ(right, 1);
        return found;
    };
    const auto ask = [this] {
        gate.Popup()->Show(app.scope, [this] { ++opened; });
        player.waitFor("bg_6", 1);
    };

    ask();
    EXPECT_EQ(player.find("bg_3")->bounds().centre(), (Point{200, 900}));
    EXPECT_EQ(player.find("bg_4")->bounds().centre(), (Point{400, 500}));
    const std::string wrong = answer(false), right = answer(true);
    player.tap(wrong);
    player.tap(wrong);
    player.tap(Point{700, 1200});  // the dim ground
    player.tap(right);
    app.run(0.8);
    EXPECT_EQ(opened, 0);
    app.run(0.3);
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(player.find("bg_1"));

    ask();
    const std::string same = answer(false);
    for (int i = 0; i < 3; ++i) player.tap(same);
    EXPECT_FALSE(player.find("bg_1"));
    ask();
    player.tap("exit");
    EXPECT_FALSE(player.find("bg_1"));
    app.run(2);
    EXPECT_EQ(opened, 1);
}

}  // namespace
}  // namespace game
