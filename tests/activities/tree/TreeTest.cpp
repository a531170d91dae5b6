#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "activities/tree/Layouts.h"
#include "activities/tree/TreeActivity.h"
#include "tests/activities/common/BuildingError.h"
#include "tests/activities/common/EvenRun.h"

namespace game::tree {
namespace {

using support::EvenRun;
using support::RealApp;

/// The names of the places that show the framed picture, or of the others.
std::vector<std::string> Places(RealApp& app, bool copies = true) {
    const auto textureOf = [&](const std::string& name) {
        return static_cast<Image&>(*app.shown(name)).texture();
    };
    std::vector<std::string> names;
    for (std::size_t place = 0; place < PLACES; ++place)
        if ((textureOf(PlaceName(place)) == textureOf("framed")) == copies) names.push_back(PlaceName(place));
    return names;
}

Point PlaceOf(RealApp& app, const char* name) { return {app.shown(name)->x(), app.shown(name)->y()}; }

TEST(Tree, ExactlyThreeOfElevenAreTheFramedOneAndMayHangAnywhere) {
    Loop loop({});
    std::set<std::size_t> places;
    for (std::size_t draw = 0; draw < 50; ++draw) {
        const std::size_t items = 2 + draw % 7;
        const Riddle riddle = DrawRiddle(items);
        ASSERT_EQ(riddle.hanging.size(), 11u);
        EXPECT_EQ(std::ranges::count(riddle.hanging, riddle.framed), 3);
        EXPECT_LT(std::ranges::max(riddle.hanging), items);
        for (std::size_t place = 0; place < PLACES; ++place)
            if (riddle.hanging[place] == riddle.framed) places.insert(place);
    }
    EXPECT_EQ(places.size(), PLACES);
}

TEST(Tree, ItIsDeafUntilTheFrameIsUpThenEachCopyBringsAKidOut) {
    EvenRun app("tree");
    const Point peeping[] = {PlaceOf(app, "boy_3"), PlaceOf(app, "boy_2"), PlaceOf(app, "boy_4")};
    const std::vector<std::string> copies = Places(app);
    ASSERT_EQ(copies.size(), 3u);
    app.playUntil(5);
    app.player.tap(app.shown(copies[2])->bounds().centre());
    ASSERT_TRUE(app.shown(copies[2]));
    EXPECT_EQ(app.shown("frame")->y(), 1280);

    app.playUntil(7.2);
    EXPECT_NEAR(app.shown("frame")->bounds().bottom(), 1280, 0.01);
    app.player.tap(Places(app, false)[0]);
    app.player.tap(Point{384, 1150});  // the trunk
    app.player.seconds(1.1);
    EXPECT_EQ(PlaceOf(app, "boy_3"), (Point{peeping[0].x - 250, peeping[0].y + 250}));

    const char* const KIDS[] = {"boy_3", "boy_2", "boy_4"};
    double tappedAt = 0;
    for (std::size_t found = 0; found < 3; ++found) {
        EXPECT_GT(PlaceOf(app, KIDS[found]).y, peeping[found].y + 200);
        app.player.tap(copies[2 - found]);
        tappedAt = app.now();
        EXPECT_FALSE(app.shown(copies[2 - found]));
        EXPECT_EQ(app.sounding("giggle"), 1);
        app.player.seconds(1.1);
        EXPECT_NEAR(PlaceOf(app, KIDS[found]).x, peeping[found].x, 0.01);
        EXPECT_NEAR(PlaceOf(app, KIDS[found]).y, peeping[found].y, 0.01);
    }
    EXPECT_EQ(app.sounding("praise"), 1);
    app.player.seconds(3);
    ASSERT_EQ(app.over.size(), 1u);
    EXPECT_NEAR(app.over[0], tappedAt + 3, 0.05);
}

TEST(Tree, AQuickChildHearsTheNameOnce) {
    EvenRun app("tree");
    app.playUntil(9);
    for (const std::string& copy : Places(app)) app.player.tap(copy);
    app.player.seconds(0.55);
    EXPECT_EQ(app.sounding("en/tree/"), 1);
}

TEST(Tree, ItsBannerLeavesWithTheChildWhoComesAgainAndFindsAllThree) {
    RealApp app("tree", {.device = {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340}});
    app.play({"seconds 1", "journal", "tap back"});
    EXPECT_NE(app.out.str().find("ad shown adaptive banner"), std::string::npos);
    app.out.str("");
    ASSERT_TRUE(app.comesBackToGames(1));
    app.play({"journal"});
    EXPECT_NE(app.out.str().find("ad hidden adaptive banner"), std::string::npos) << app.out.str();
    app.open("tree");
    app.player.seconds(7.2);
    for (const std::string& copy : Places(app)) app.player.tap(copy);
    EXPECT_TRUE(app.comesBackToGames(4));
    EXPECT_EQ(app.events("activity_"), 0);
}

TEST(Tree, TheBuiltInTreeAndFrameServeAWideStage) {
    RealApp app("tree",
                {.device = {.manufacturer = "linux", .stageWidth = 1280, .stageHeight = 768},
                 .changeEntry =
                     [](const Xml& entry) {
                         for (const char* name : {"tree_dialog", "border"}) entry.child(name).remove();
                         entry.set("back_btn", "buttons/back.png");
                     },
                 .change = [](const Xml& data) { data.set("width", "1280"), data.set("height", "768"); }});
    app.player.seconds(7.2);
    EXPECT_NEAR(app.shown("tree_up")->bounds().right(), 1152, 0.01);
    EXPECT_NEAR(app.shown("tree_up")->bounds().bottom(), 768, 0.01);
    EXPECT_NEAR(app.shown("1")->bounds().x, 1152 - 725 + 395, 0.01);
    EXPECT_EQ(app.shown("frame")->x(), 128);
    const std::string copy = Places(app)[0];
    app.player.tap(copy);
    EXPECT_FALSE(app.shown(copy));
    app.player.tap("back");
    EXPECT_TRUE(app.comesBackToGames(1));
}

TEST(Tree, DataThatBreakItsLimitsAreNamed) {
    const std::pair<const char*, support::Harm> CASES[] = {
        {"<type name=\"lone\">",
         [](const Xml& entry) {
             entry.child("tree_types").add(Xml::parse(R"(<type name="lone"><item texture="back"/></type>)"));
         }},
        {"<tree_types>", [](const Xml& entry) { entry.child("tree_types").remove(); }},
        {"<tree_dialog> lacks the position \"11\"",
         [](const Xml& entry) { entry.child("tree_dialog").children().back().remove(); }},
        {"<page_dialog>", [](const Xml& entry) { entry.add("page_dialog"); }},
    };
    const RealApp app("");
    for (const auto& [element, harm] : CASES)
        EXPECT_TRUE(support::BuildingError<TreeActivity>("tree", harm).starts_with(element)) << element;
}

}  // namespace
}  // namespace game::tree
