#include <gtest/gtest.h>

#include "tests/support/RealApp.h"

namespace game {
namespace {

using support::RealApp;

struct Case {
    const char *card, *thing;  // that the hand points at
};

class WaitingGame : public testing::TestWithParam<Case> {};

INSTANTIATE_TEST_SUITE_P(Cards, WaitingGame,
                         testing::Values(Case{"new_cake", "butterfly"}, Case{"frog", "0"},
                                         Case{"pizza", "pizza_dough_3"}),
                         [](const auto& one) { return std::string(one.param.card); });

TEST_P(WaitingGame, AHandTapsOnAThingUntilTheChildDoes) {
    RealApp app(GetParam().card);
    app.play({"wait hint_hand 6", "rounds 2"});
    const Rect hand = app.shown("hint_hand")->boundsIn(app.loop.stage());
    const Rect thing = app.shown(GetParam().thing)->boundsIn(app.loop.stage());
    EXPECT_TRUE(thing.contains({hand.centre().x, hand.y}));
    app.play({std::string("tap ") + GetParam().thing, "seconds 4"});
    EXPECT_FALSE(app.shown("hint_hand"));
}

TEST(TapHint, AnAppWithoutTheHubHasNone) {
    RealApp app("pizza", {.change = [](const Xml& data) { data.child("game_utils").remove(); }});
    app.play({"wait pizza_dough_3", "seconds 6"});
    EXPECT_FALSE(app.shown("hint_hand"));
}

}  // namespace
}  // namespace game
