/*
 * Decorates the cake of the "cake" activity by dragging items onto it, and checks which of them
 * stay, how they are tapped off again and what changes once "next" has started the party. Drop
 * does the dragging and tells by its result whether the item stayed. The named points are places
 * on a desktop stage, so the tests that use them run without a device of their own.
 */
#include <gtest/gtest.h>

#include "tests/activities/cake/Kitchen.h"

namespace game::cake {
namespace {

using support::EvenRun;
using support::RealApp;

// On a desktop's 768 x 1280. An item hangs up and left of the finger that drags it.
constexpr Point STRAWBERRY = {90, 1030}, BEE = {384, 1030}, BLOSSOM = {90, 1195};
constexpr Point TOP = {400, 470}, SIDE = {400, 820}, SKY = {400, 250};

std::vector<DisplayPtr> Decorations(RealApp& app) { return OnLayer(app, "cake", "_cnd_"); }

// Compares the number of decorations before and after, so it also works on a cake that already has
// some. Gives the new one, which lies last, or null if the item did not stay.
DisplayPtr Drop(RealApp& app, Point item, Point place) {
    const std::size_t before = Decorations(app).size();
    app.player.drag(item, place);
    app.play({"rounds 3"});
    return Decorations(app).size() > before ? Decorations(app).back() : nullptr;
}

TEST(Picnic, ADecorationStaysWhereItsKindBelongsUntilItIsTapped) {
    EvenRun app("cake");
    const struct {
        Point item, place;
        bool stays, moves;
    } CASES[] = {
        {STRAWBERRY, TOP, true, false}, {STRAWBERRY, SIDE, false, false}, {STRAWBERRY, SKY, false, false},
        {BEE, TOP, true, true},         {BLOSSOM, SIDE, true, false},     {BLOSSOM, TOP, false, false},
        {BLOSSOM, SKY, false, false},
    };
    for (const auto& [item, place, stays, moves] : CASES) {
        SCOPED_TRACE(testing::Message() << item.x << "," << item.y << " to " << place.y);
        const DisplayPtr decoration = Drop(app, item, place);
        ASSERT_EQ(decoration != nullptr, stays);
        if (!stays) continue;
        EXPECT_EQ(std::dynamic_pointer_cast<Clip>(decoration) != nullptr, moves);
        // The tap takes the decoration off again, so each case starts with an empty cake.
        app.player.tap(decoration->bounds().centre());
        app.play({"rounds 2"});
        EXPECT_TRUE(Decorations(app).empty());
    }
}

TEST(Picnic, ADoubleTapTakesOffOneDecoration) {
    EvenRun app("cake");
    const DisplayPtr below = Drop(app, STRAWBERRY, TOP), above = Drop(app, STRAWBERRY, TOP);
    ASSERT_TRUE(below && above);
    const Point place = above->bounds().centre();
    // Both strawberries lie at the same place. The second tap, six rounds after the first, comes
    // where the lower one is now uncovered and must leave it there.
    for (int half = 0; half < 2; ++half) app.player.tap(place), app.play({"rounds 6"});
    EXPECT_EQ(Decorations(app), std::vector{below});
}

TEST(Picnic, EachStripServesAFingerAlsoIntoTheParty) {
    EvenRun app("cake");
    app.player.press(BEE, 2);  // a palm
    Carry(app, 0, STRAWBERRY, TOP);
    Carry(app, 1, BLOSSOM, SIDE);
    LetGo(app, 2);
    app.player.press(app.shown("next")->bounds().centre(), 2);
    // Finger 2 lifts first and so starts the party while the other two still hold their items,
    // which must stay all the same when dropped.
    for (const int finger : {2, 0, 1}) LetGo(app, finger);
    EXPECT_EQ(Decorations(app).size(), 2u);
    EXPECT_TRUE(Drop(app, BEE, TOP));
}

TEST(Picnic, DuringThePartyOnlyWhatIsPutOnThenCanBeTakenOff) {
    EvenRun app("cake");
    const DisplayPtr early = Drop(app, STRAWBERRY, TOP);
    app.play({"tap next"});
    const DisplayPtr late = Drop(app, BLOSSOM, SIDE);
    ASSERT_TRUE(early && late);
    // Both get the same tap, but the strawberry from before the party stays and only the blossom
    // comes off.
    for (const DisplayPtr& decoration : {early, late}) app.player.tap(decoration->bounds().centre());
    app.play({"rounds 2"});
    EXPECT_EQ(Decorations(app), std::vector{early});
}

TEST(Picnic, ItsPartyGivesNothingAndLeavesTheMusicAsItWas) {
    RealApp app("cake", {.device = TALL_PHONE});
    const MusicMngr& music = GameInfo::gloablGameInfo().musicMngr();
    const double volume = music.CurrentVolume();
    ASSERT_GT(volume, 0);
    app.play({"tap next", "seconds 3", "leave", "return", "seconds 1"});
    EXPECT_EQ(music.CurrentVolume(), 0);
    EXPECT_TRUE(HangsBehind(app, "cake", "dish"));
    PopBalloons(app, "cake", 10);
    EXPECT_TRUE(app.comesBackToGames(5));
    EXPECT_TRUE(app.waitFor([&] { return music.CurrentVolume() == volume; }, 1));  // an ad may come first
    EXPECT_EQ(app.events("CakeActivity"), 1);
    EXPECT_EQ(app.events("activity_start") + app.events("activity_completion"), 0);
}

TEST(Picnic, ItsBackButtonAndTheBackKeyLeaveAtOnce) {
    EvenRun app("cake");
    app.play({"seconds 0.5", "tap back", "rounds 2"});
    EXPECT_EQ(app.over.size(), 1u);
    app.replay();
    app.play({"back", "rounds 2"});
    EXPECT_EQ(app.over.size(), 2u);
}

}  // namespace
}  // namespace game::cake
