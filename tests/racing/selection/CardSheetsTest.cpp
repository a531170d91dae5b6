#include <gtest/gtest.h>

#include "tests/support/RealApp.h"

namespace game {
namespace {

TEST(CardSheets, AListOfChallengesInTheirPlaceIsNamed) {
    for (const std::string scene :
         {"car_selection_scene", "car_bg_selection_scene", "level_selection_scene"}) {
        support::RealApp app(
            "", {.change = [&](const Xml& data) { data.child("scenes").child(scene).add("challenges"); }});
        EXPECT_EQ(app.takeErrors(),
                  std::vector{"<" + scene + "> needs <challenges_spritesheet>, not <challenges>"});
    }
}

}  // namespace
}  // namespace game
