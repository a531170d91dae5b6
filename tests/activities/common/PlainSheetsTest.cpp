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
             Case{"cake", "cake/orchard/cake.xml", "happy_birthday_banner_2", {"tap next", "wait balloon"}},
         }) {
        SCOPED_TRACE(card);
        content.rename(sheet, std::string("name=\"") + picture, "name=\"-");
        RealApp app(card, {.device = {.application = content.folder()}});
        Go(app, way);
        EXPECT_TRUE(tools::WayFinder::RunningActivity());
    }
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
