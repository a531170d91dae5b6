#include <gtest/gtest.h>

#include "activities/doctor/DoctorActivity.h"
#include "activities/doctor/Layout.h"
#include "tests/activities/common/EvenRun.h"
#include "tests/activities/common/GiftGames.h"
#include "tests/activities/common/StandInPopup.h"

namespace game::doctor {
namespace {

using namespace support;

constexpr const char* HINTS = "doctorHandHintCounter";

/// Treats the hand with a finger that wobbles and keeps away from the screen's edges.
class Child {
public:
    explicit Child(RealApp& app) : app_(app) {}

    void take(const std::string& tool) {
        app_.waitFor([&tool] { return !AllShown(tool + "_tool_on").empty(); }, 3);
        size_ = AllShown(tool + "_tool_on").at(0);
        tip_ = tool == "blood" ? Point{0, -0.625} : Point{-0.5, 0.8};
        app_.player.press(size_.centre());
        app_.player.rounds(1);
    }
    void bringTipTo(Point place) {
        wobble_ = -wobble_;
        const Point finger{place.x - tip_.x * size_.width + wobble_,
                           place.y - tip_.y * size_.height - wobble_};
        EXPECT_GT(finger.x, 40);
        app_.player.move(finger);
        app_.player.rounds(1);
    }
    void lift() { app_.player.lift(), app_.player.rounds(1); }

    void wipeDrops() { clean("blood", {"blood"}); }
    void pickGerms() { clean("germs", {"germ_1_1", "germ_2_1", "germ_3_1"}); }
    void sew() {
        take("stitch");
        for (const Rect& guide : AllShown("stitch_1_4")) {
            for (double way = 0.18; way < 0.85; way += 0.08)
                bringTipTo({guide.x + way * guide.width, guide.y + way * guide.height});
        }
        lift();
    }
    void stickPlaster() {
        take("plaster");
        lift();
        app_.player.drag("sticker", AllShown("w_1").at(0).centre());
    }
    void treat() {
        app_.player.seconds(3.1);
        wipeDrops(), pickGerms(), sew(), stickPlaster();
    }

private:
    void clean(const std::string& tool, const std::vector<std::string>& names) {
        take(tool);
        for (const std::string& name : names)
            for (const Rect& item : AllShown(name)) bringTipTo(item.centre()), app_.player.seconds(0.75);
        lift();
    }

    RealApp& app_;
    Rect size_;
    Point tip_;  // from the finger, in parts of the tool
    double wobble_ = 4;
};

TEST(Doctor, TheToolBoxLeavesTheBannersStripFreeAndTheHandItsShape) {
    const Layout layout(768, 1280, 1, 100);
    EXPECT_EQ(layout.toolBox, (Rect{468, 0, 300, 1180}));
    EXPECT_EQ(layout.bases[STITCH_TOOL_POS_INDEX], (Rect{620, 1121, 146, 12}));
    EXPECT_EQ(layout.slots[BLOOD_TOOL_POS_INDEX], (Rect{498, 284, 90, 212}));
    EXPECT_EQ(layout.slots[GERMS_TOOL_POS_INDEX], (Rect{513, 732, 90, 354}));
    EXPECT_NEAR(layout.hand.x, 15, 0.01);
    EXPECT_NEAR(layout.hand.height, 606.1, 0.01);
}

TEST(Doctor, AHitSharesMoreThanHalfOfEither) {
    EXPECT_FALSE(IsHit({0, 0, 10, 10}, {5, 0, 10, 10}));
    EXPECT_TRUE(IsHit({0, 0, 10, 10}, {4, 0, 100, 100}));
    EXPECT_TRUE(IsHit({4, 0, 100, 100}, {0, 0, 10, 10}));
}

TEST(Doctor, AStitchIsSewnFromEndToEndInOneTouch) {
    const struct {
        std::string way;  // s, m, e: the first stitch's squares; S, M: the second's; ^: the finger lifts
        bool isSewn, showsHalf;
    } CASES[] = {{"sme", true, false},   {"ems", true, false},  {"ssmme", true, false}, {"se", false, false},
                 {"sm^e", false, false}, {"sms", false, false}, {"sm", false, true},    {"me", false, false},
                 {"smSe", false, false}, {"smM", false, true},  {"smem", true, false}};
    for (const auto& [way, isSewn, showsHalf] : CASES) {
        Seam seam({{0, 0, 140, 200}, {300, 0, 140, 200}});
        for (const char step : way) {
            const std::size_t square = std::string_view("smeSM").find(step);
            step == '^' ? seam.Lift() : seam.Touch(seam.square(square / 3, Seam::Role(square % 3)));
        }
        EXPECT_EQ(seam.isSewn(0), isSewn) << way;
        EXPECT_EQ(seam.half().has_value(), showsHalf) << way;
    }
}

TEST(Doctor, TheFirstPlayEndsAtAGiftAndTheSecondHasNoHintsAndCompletes) {
    RealApp app("doctor", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    Child(app).treat();
    EXPECT_EQ(StoredCount(HINTS), 2);
    ASSERT_TRUE(app.waitFor(IsAtGifts, 3));
    app.play({"seconds 1", "back"});
    ASSERT_TRUE(app.comesBackToGames(3));

    app.open("doctor");
    app.play({"seconds 3.1"});
    EXPECT_TRUE(AllShown("help_hand").empty());
    app.player.press(AllShown("w_1").at(0).centre(), 1);  // a palm rests on the wound
    Child(app).treat();
    EXPECT_TRUE(app.comesBackToGames(3));
    EXPECT_EQ(app.events("activity_"), 0);
}

TEST(Doctor, ItsGiftIsOnItsBoardAfterARestart) {
    ExpectALastingGift("doctor", [](RealApp& app) { Child(app).treat(); });
}

TEST(Doctor, TheSwabWorksOnceTheHandHasGrownAndTheWoundStaysOnTheStage) {
    EvenRun app("doctor");
    const Rect swab = AllShown("blood_tool_on").at(0), wound = AllShown("w_1").at(0);
    app.playUntil(2);
    app.player.drag(swab.centre(), Point{300, 1000});
    EXPECT_EQ(AllShown("blood_tool_on").at(0), swab);

    app.playUntil(3.1);
    EXPECT_NEAR(AllShown("w_1").at(0).x, wound.x, 0.01);
    EXPECT_NEAR(AllShown("w_1").at(0).width, 1.5 * wound.width, 0.01);
    EXPECT_EQ(AllShown("help_hand").size(), 1u);
    app.player.drag(swab.centre(), Point{300, 1000});
    EXPECT_NEAR(AllShown("blood_tool_on").at(0).y, 1000 - 0.8 * swab.height, 0.01);
    EXPECT_TRUE(AllShown("help_hand").empty());

    app.playUntil(5.1);
    EXPECT_EQ(app.sounding("ow_"), 1);
    app.play({"tap back"});
    EXPECT_EQ(app.over.size(), 1u);
    app.game<DoctorActivity>().StopAnimation();
    EXPECT_EQ(app.sounding("ow_"), 0);
    EXPECT_EQ(StoredCount(HINTS), 0);
}

TEST(Doctor, ADropThatIsLeftEarlyWaitsAndOneThatIsNearlyGoneFadesAlone) {
    EvenRun app("doctor");
    app.playUntil(3.1);
    Child child(app);
    child.take("blood");
    const Point drop = AllShown("blood").at(0).centre();
    for (const auto& [seconds, left] : {std::pair{0.6, 7u}, {0.15, 6u}}) {
        child.bringTipTo({drop.x, drop.y + 20});
        app.player.seconds(seconds);
        child.bringTipTo({300, 1000});
        app.player.seconds(2);
        EXPECT_EQ(AllShown("blood").size(), left);
    }
}

TEST(Doctor, WithTheGermsGoAllSoundsAndAPopupComesBeforeTheGift) {
    StandInPopup popup;
    EvenRun app("doctor", {.device = {.manufacturer = "linux"},
                           .moreTypes = {{"doctor", [&popup](const Xml& xml) {
                                              return std::make_unique<DoctorActivity>(xml, &popup);
                                          }}}});
    EXPECT_TRUE(popup.isLoaded);
    app.playUntil(3.1);
    Child child(app);
    child.wipeDrops();
    EXPECT_TRUE(app.waitFor([&app] { return app.sounding("giggle") == 1; }, 4));
    child.pickGerms();
    app.player.seconds(0.3);
    EXPECT_FALSE(app.waitFor([&app] { return app.sounding("doctor/") > 0; }, 8));

    child.sew();
    child.stickPlaster();
    app.player.seconds(2);
    ASSERT_TRUE(popup.finish);
    EXPECT_FALSE(IsAtGifts());
    std::exchange(popup.finish, nullptr)();
    EXPECT_TRUE(app.waitFor(IsAtGifts, 2));
    EXPECT_TRUE(app.over.empty());
    EXPECT_FALSE(popup.isLoaded);
}

}  // namespace
}  // namespace game::doctor
