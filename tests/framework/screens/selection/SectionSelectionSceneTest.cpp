/*
 * Checks how a list of sections is read and put in order, and how the scene built on it shows and
 * chooses them. The reading tests need only an app for its settings and compare the ids in their
 * final order. The scene tests enter the screen and compare bounds, events and the chosen id.
 * Promoted sections come from a list of their own but are sorted in among the others.
 */
#include "framework/screens/selection/SectionSelectionScene.h"

#include <gtest/gtest.h>

#include "tests/support/ChoiceApp.h"

namespace game {
namespace {

using support::ChoiceGame;
using SectionsApp = support::ChoiceApp<SectionSelectionScene>;

// The second text adds attributes to the section and the third goes inside it, for its pictures.
std::string section(const std::string& id, const std::string& more = "", const std::string& inner = "") {
    return "<section id='" + id + "' name='behind' spritesheet_id='cards' width='200' height='200' " + more +
           ">" + inner + "</section>";
}

/// Two cards a page.
std::string scene(const std::string& sections, const std::string& promotion = "") {
    return "<choice><spritesheets><spritesheet id='cards' path='choice'/></spritesheets>"
           "<click_sound file='audio/click.mp3' volume='1'/>"
           "<grid height='0.5' starting_y='0.2' num_rows='1' num_cols='2' margin_percent='0.1'/>"
           "<app_sections name='rooms'>" +
           sections + "</app_sections>" + promotion + "</choice>";
}

// Joins the ids without a separator, so the tests keep them short enough to be read as one word.
std::string order(const std::string& element, GameInfo& info) {
    std::string ids;
    for (const auto& each : SectionsInfo(Xml::parse(element), info, nullptr)) ids += each->id();
    return ids;
}

// Among equals the later stands first, so d precedes c at priority 5. A priority that is no number
// sorts ahead of 5, while '-1' lands behind 7, next to the sections that have none.
TEST(SectionsInfo, TheLowestPriorityComesFirstAndOfEqualOnesTheLater) {
    support::TestApp app;
    const std::string sections = section("a") + section("b") + section("c", "priority='5'") +
                                 section("d", "priority='5'") + section("e", "priority='soon'") +
                                 section("f", "priority='-1'") + section("g", "priority='7'");
    EXPECT_EQ(order(scene(sections), *app.info), "edcgfba");
}

TEST(SectionsInfo, WrongListsAreRefused) {
    support::TestApp app;
    for (const std::string& element :
         {std::string("<choice/>"), scene(section("a", "file='a.png'")),
          scene(section("a", "", "<image name='b'/>")), scene(section("a") + section("a"))}) {
        EXPECT_THROW(order(element, *app.info), Error) << element;
    }
}

TEST(SectionsInfo, PromotionMayWaitForTheSecondStart) {
    const support::TemporaryFolder storage;
    const std::string element =
        scene(section("a", "priority='2'"), "<velnor_ad_sections is_enabled_on_installation='false'>" +
                                                section("x", "priority='2'") + "</velnor_ad_sections>");
    // Both apps use the same storage folder, which is how the second one knows that it is not the
    // first start. Then x comes before a, although both have priority 2.
    for (const char* ids : {"a", "xa"}) {
        support::TestApp app({.storage = storage.path});
        EXPECT_EQ(order(element, *app.info), ids);
    }
}

TEST(SectionInfo, BadgesAreReadOnlyWithAnEntryType) {
    support::TestApp app;
    // Gives the entry type as a number, followed by the sheet and the texture if there is a badge.
    const auto read = [](const std::string& attributes) {
        const SectionInfo info({nullptr, Xml::parse(section("a", attributes)), false});
        const auto badge = info.CostInfo();
        return std::to_string(info.entryType()) +
               (badge ? " " + badge->spritesheet + " " + badge->texture : "");
    };
    // Text ahead of the sheet's key is skipped and the ending of the texture is cut off. The other
    // two have entry type 0, so their cost text yields no badge.
    EXPECT_EQ(read("entry_type='Video_Cost' cost_info='a spritesheet=ui;texture=tag_1.png'"), "3 ui tag_1");
    EXPECT_EQ(read("entry_type='old' cost_info='spritesheet=u-i;texture=tag'"), "0");
    EXPECT_EQ(read("cost_info='spritesheet=ui;texture=tag'"), "0");
}

// Without a size, the board is fitted to 180 x 120 in the 200 x 200 card and centred at (10, 40).
// With a size, the coin keeps its 40 x 20 and is centred too, at (80, 90); its x of 7 has no
// effect.
TEST(SectionSelectionScene, InnerPicturesAreFittedAndCentred) {
    SectionsApp app(
        scene(section("a", "",
                      "<image name='board' spritesheet_id='cards'/>"
                      "<image name='coin_1' spritesheet_id='cards' x='7' width='40' height='20'/>")));
    app.enter();
    EXPECT_EQ(app.shown("board")->bounds(), (Rect{10, 40, 180, 120}));
    EXPECT_EQ(app.shown("coin_1")->bounds(), (Rect{80, 90, 40, 20}));
}

TEST(SectionSelectionScene, ATapChoosesAndThePageIsKept) {
    SectionsApp app(
        scene(section("a", "priority='1'") + section("b", "priority='2'") + section("c", "priority='3'"),
              "<velnor_ad_sections>" + section("ad", "priority='4'") + "</velnor_ad_sections>"));
    // The promoted section is on the grid but not in this list.
    EXPECT_EQ(app.scene().OrderedSections(), (std::vector<std::string>{"a", "b", "c"}));
    app.enter();
    app.run(1);
    // With two cards a page, c and the promoted one are on the second page, so the grid has to be
    // turned first.
    app.player.drag(Point{700, 500}, Point{100, 500});
    app.run(1);
    app.events();
    app.player.tap("ad");
    EXPECT_EQ(app.events(), "");

    app.player.tap("c");
    app.arrive(ChoiceGame::after);
    EXPECT_EQ(app.events(), "rooms id=c; ");
    EXPECT_EQ(app.info->challengeId, "c");

    app.game->LoadPreviousScene();
    app.arrive(ChoiceGame::choice);
    app.run(1);
    // No drag this time: the tap can only find c if the scene has reopened on its second page.
    app.player.tap("c");
    app.arrive(ChoiceGame::after);
}

}  // namespace
}  // namespace game
