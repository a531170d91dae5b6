#include <gtest/gtest.h>

#include "engine/host/Words.h"
#include "tests/support/HarmedContent.h"
#include "tests/support/RealApp.h"
#include "tests/support/TestApp.h"

namespace game {
namespace {

using support::HarmedContent;
using support::RealApp;

struct Case {
    const char *card, *sheet, *picture;  // the beginning of a picture's name that another app's sheet lacks
    std::vector<std::string> way;        // to where it would be shown
};

void Go(RealApp& app, const std::vector<std::string>& way) {
    for (const std::string& command : way) app.player.command(command);
}

/// Hands and cloths are extras: another app's sheets for the same game don't have them.
TEST(PlainSheets, AGamePlaysOnWithoutWhatItOnlyAdornsItselfWith) {
    const HarmedContent content(engine::builtContent());
    for (const auto& [card, sheet, picture, way] : {
             Case{"airplane_war", "airplane/airplane.xml", "hand", {"seconds 6"}},
             Case{"helicopter_bomb", "helicopter/helicopter.xml", "hand", {"wait basket", "seconds 2"}},
             Case{"nelbo_nahol", "activities/honey_run/nahol.xml", "hand", {"wait drops_left"}},
             Case{"washing_dishes",
                  "activities/dishes/washing_dishes.xml",
                  "child_means",
                  {"wait child_cloud"}},
             Case{"style_manicure",
                  "nail_studio/assets.xml",
                  "filing_cloth",
                  {"wait nail_type", "seconds 1", "tap nail_type", "wait nail_file"}},
             Case{"style_manicure", "nail_studio/assets.xml", "click_hint", {"wait nail_type", "seconds 1"}},
             Case{"doctor", "activities/doctor/doctor.xml", "sleeve", {}},
             Case{"new_cake", "cake/shop/cake.xml", "hand_pointer_side", {}},
             Case{"cake", "cake/orchard/cake.xml", "happy_birthday_banner_2", {"tap next", "wait balloon"}},
             Case{"frog",
                  "activities/frog/frog_activity.xml",
                  "puff_",
                  {"seconds 1", "tap frog_figure", "seconds 1", "tap 384 640", "wait level_1"}},
             Case{"new_fisher", "activities/fishing/fisher_activity.xml", "lvl_locked", {"wait 1lvl_2"}},
             Case{"penguine_jump", "activities/penguine_jump/main.xml", "night_frame", {"wait play_jumpy"}},
             Case{"hunt_animals_new",
                  "activities/whack_levels/main.xml",
                  "task/sign",
                  {"seconds 1", "tap Play", "seconds 1", "tap 150 500", "wait start_task"}},
             Case{"hunt_animals_new",
                  "activities/whack_levels/main.xml",
                  "num_",
                  {"wait hammer1", "seconds 1", "tap hammer1", "wait hammer6"}},
             Case{"animal_wash",
                  "activities/animal_wash/food_scene.xml",
                  "crate",
                  {"seconds 1", "tap eat_button", "wait fridge_2", "seconds 1", "tap fridge_2",
                   "wait offered_food_2"}},
         }) {
        SCOPED_TRACE(card);
        content.rename(sheet, std::string("name=\"") + picture, "name=\"-");
        // With the usual seed the party would draw the garland that is there.
        RealApp app(card, {.device = {.application = content.folder()}, .seed = 4});
        Go(app, way);
        EXPECT_TRUE(tools::WayFinder::RunningActivity());
    }
}

TEST(PlainSheets, AGameNeedsNoneOfThisAppsScenery) {
    const HarmedContent content(engine::builtContent());
    for (const auto& [card, picture] : {
             std::pair{"style_manicure", "nail_studio/salon.png"},
             {"washing_dishes", "activities/dishes/furniture.png"},
             {"new_washer", "activities/washer/stage_1/rug.png"},
         }) {
        SCOPED_TRACE(card);
        content.harm(picture, HarmedContent::missing);
        const auto undecorate = [&](const Xml& entry) {
            for (const std::string& attribute : entry.attributes())
                if (entry.attribute(attribute) + ".png" == picture) entry.removeAttribute(attribute);
            for (const Xml& child : entry.children())
                if (child.name() == "scenery" || child.child("prop")) child.remove();
        };
        RealApp app(card, {.device = {.application = content.folder()}, .changeEntry = undecorate});
        app.play({"seconds 2"});
        EXPECT_TRUE(tools::WayFinder::RunningActivity());
    }
}

TEST(PlainSheets, WithoutOneOfItsThingsItPlaysOnAndSaysSoOnce) {
    const HarmedContent content(engine::builtContent());
    for (const auto& [card, sheet, picture, way] : {
             Case{"cake", "cake/orchard/cake.xml", "sw_", {"tap next", "wait balloon"}},
             Case{"new_cake",
                  "cake/shop/candies.xml",
                  "candle_",
                  {"tap candle", "tap candle", "seconds 1", "drag candle top"}},
             Case{"new_cake", "cake/shop/candies.xml", "cherries", {"tap up", "seconds 1", "tap strawberry"}},
             Case{"style_manicure",
                  "nail_studio/hand.xml",
                  "hand_3",
                  {"wait hand_color_btn", "tap hand_color_btn", "seconds 1", "tap hand_color_btn",
                   "seconds 1", "tap nail_type", "wait nail_file"}},
             Case{"style_dressing", "dress_up_studio/first_page.xml", "prn_3", {"seconds 1", "tap prn_1"}},
         }) {
        SCOPED_TRACE(card);
        content.rename(sheet, std::string("name=\"") + picture, "name=\"-");
        RealApp app(card, {.device = {.manufacturer = "linux", .application = content.folder()}});
        Go(app, way);
        EXPECT_TRUE(tools::WayFinder::RunningActivity());
        EXPECT_EQ(app.takeErrors().size(), 1u);
    }
}

/// What it needs later is missed as it starts, not at each touch.
TEST(PlainSheets, AGameThatCouldNotBePlayedDoesNotBegin) {
    const HarmedContent content(engine::builtContent());
    for (const auto& [card, sheet, picture, way] : {
             Case{"new_cake", "cake/shop/cake.xml", "trash_", {}},
             Case{"numblaze_activity", "math_bonus/math_bonus.xml", "ball_4", {}},
             Case{"helicopter_bomb", "helicopter/helicopter.xml", "bomb_", {}},
             Case{"alliens", "aliens/alliens.xml", "boom_", {}},
             Case{"meteors", "meteors/meteors.xml", "boom_", {}},
         }) {
        SCOPED_TRACE(card);
        content.rename(sheet, std::string("name=\"") + picture, "name=\"-");
        RealApp app("", {.device = {.manufacturer = "ios", .application = content.folder()}});
        EXPECT_THROW(app.open(card), engine::Error);
        EXPECT_TRUE(tools::WayFinder::IsAtGames());
        EXPECT_EQ(app.takeErrors().size(), 1u);
        EXPECT_EQ(app.events("activity_completion"), 0);
    }
}

/// An iPhone has no back key, and half a screen has no back button.
TEST(PlainSheets, APhaseThatCannotBeginLeadsBackToTheCardsWithOneMessage) {
    const HarmedContent content(engine::builtContent());
    for (const auto& [card, sheet, picture, way] : {
             Case{"new_fisher", "activities/fishing/fisher_activity.xml", "star_3", {"tap 1lvl_1"}},
             Case{"witch", "witch/witch1.xml", "witch_alive", {"tap play_act_btn"}},
             Case{"penguine_jump", "activities/penguine_jump/main.xml", "spring_", {"tap play_jumpy"}},
             Case{"cake", "cake/orchard/cake.xml", "bal_", {"tap next"}},
             Case{"washing_dishes",
                  "activities/dishes/washing_dishes.xml",
                  "sink_2",
                  {"tap 400 1000", "wait hand_wash", "seconds 1", "tap hand_wash"}},
             Case{"animal_wash",
                  "activities/animal_wash/wash_scene.xml",
                  "bathtub_01",
                  {"seconds 1", "tap bath_button"}},
             Case{"hunt_animals_new",
                  "activities/whack_levels/main.xml",
                  "task/start_task",
                  {"seconds 1", "tap Play", "seconds 1", "tap 150 500"}},
             Case{"style_manicure", "nail_studio/assets.xml", "coloring_btn", {}},
             Case{"style_manicure",
                  "nail_studio/assets.xml",
                  "forward_btn",
                  {"wait nail_type", "seconds 1", "tap nail_type"}},
             Case{"style_dressing",
                  "dress_up_studio/buttons.xml",
                  "prog_bar_line",
                  {"seconds 1", "tap prn_1"}},
         }) {
        SCOPED_TRACE(card);
        content.rename(sheet, std::string("name=\"") + picture, "name=\"-");
        RealApp app(card, {.device = {.manufacturer = "ios", .application = content.folder()}});
        Go(app, way);
        EXPECT_TRUE(app.comesBackToGames(12));
        EXPECT_EQ(app.takeErrors().size(), 1u);
        app.open(card);  // the run has left nothing behind
    }
}

TEST(PlainSheets, AGameSaysWhichPieceOfItsSceneryIsMissingAndPlaysOn) {
    const HarmedContent content(engine::builtContent());
    content.rename("nail_studio/salon.xml", "name=\"vase", "name=\"-");
    RealApp app("style_manicure", {.device = {.application = content.folder()}});
    app.play({"wait nail_type"});
    EXPECT_EQ(app.takeErrors(), std::vector<std::string>{"The sheet nail_studio/salon has no picture vase"});
}

TEST(PlainSheets, WithoutTheHubsCoinsNoHandPoints) {
    const struct {
        const char* card;
        std::vector<std::string> way;
    } games[] = {
        {"washing_dishes", {}},
        {"new_cake", {}},
        {"animal_wash", {"seconds 1", "tap bath_button", "wait pet_bath"}},
        {"style_manicure", {"wait nail_type", "seconds 1", "tap nail_type", "wait nail_file"}},
        {"style_dressing", {"seconds 1", "tap prn_1", "wait progress"}},
    };
    for (const auto& [card, way] : games) {
        SCOPED_TRACE(card);
        RealApp app(card,
                    {.change = [](const Xml& data) { data.child("game_utils").child("coins").remove(); }});
        Go(app, way);
        EXPECT_TRUE(tools::WayFinder::RunningActivity());
    }
}

}  // namespace
}  // namespace game
