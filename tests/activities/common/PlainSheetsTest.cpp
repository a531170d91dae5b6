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
    const char *card, *sheet, *extra;  // the beginning of a picture's name that other sheets may lack
    std::vector<std::string> way;      // to where it would be shown
};

/// Hands and cloths are extras: another app's sheets for the same game don't have them.
TEST(PlainSheets, AGamePlaysOnWithoutWhatItOnlyAdornsItselfWith) {
    const HarmedContent content(engine::builtContent());
    for (const auto& [card, sheet, extra, way] : {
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
         }) {
        SCOPED_TRACE(card);
        content.rename(sheet, std::string("name=\"") + extra, "name=\"-");
        RealApp app(card, {.device = {.application = content.folder()}});
        for (const std::string& command : way) app.player.command(command);
        EXPECT_TRUE(tools::WayFinder::RunningActivity());
    }
}

}  // namespace
}  // namespace game
