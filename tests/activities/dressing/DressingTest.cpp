/*
 * Plays the dressing game by touch at an even pace: items are dragged from the shelf to the hippo
 * or dropped beside it, and the tests look at where they end up. Nearly every test goes through
 * Drop, which finds the item on offer, lets it go at a point and hands it back, so that the same
 * picture can be followed after the shelf has moved on. Times given to playUntil count from the
 * start of the game, while "seconds" steps count from the moment they are played.
 */
#include <gtest/gtest.h>

#include "activities/dressing/DressingActivity.h"
#include "tests/activities/common/EvenRun.h"

namespace game::dressing {
namespace {

using support::EvenRun;

/// A second into the game: sooner, a touch on a shelf where the card was tapped is half of a double tap.
struct Wardrobe : EvenRun {
    explicit Wardrobe(const Setup& setup = {.device = {.manufacturer = "linux"}})
        : EvenRun("dressing", setup) {
        playUntil(1);
    }
};

/// The one on the shelf: worn and falling ones take no touch.
ImagePtr Offered(EvenRun& app, const std::string& kind) {
    // Items and the hippo's head share one parent, so the head's siblings include worn, falling
    // and offered items alike; the touchable flag tells them apart.
    for (const DisplayPtr& child : app.shown("head")->parent()->children())
        if (child->name == kind && child->touchable) return std::static_pointer_cast<Image>(child);
    // Null means that the shelf has nothing of this kind to offer, which one test expects after
    // the single hat is worn.
    return nullptr;
}

/// Lets its centre go at that place.
ImagePtr Drop(EvenRun& app, const std::string& kind, Point at) {
    // Fetched before the drag, because afterwards the shelf may offer another picture of the same
    // kind.
    const ImagePtr item = Offered(app, kind);
    const auto words = [](double x, double y) { return std::to_string(x) + " " + std::to_string(y); };
    app.play({"press " + words(item->x(), item->y()), "move " + words(at.x, at.y), "lift"});
    return item;
}

// HEAD is the place where a worn hat sits; FLOOR is far enough below it to count as a wrong drop.
constexpr Point HEAD{384, 298}, FLOOR{384, 1100};

/// A sheet's prefix that only one hat has.
EvenRun::Setup WithOneHat() {
    return {.device = {.manufacturer = "linux"}, .changeEntry = [](const Xml& entry) {
                for (const Xml& object : entry.child("body_positioner").children())
                    if (object.attribute("name") == "hat") object.set("texture_prefix", "hat_1");
            }};
}

TEST(Dressing, TheHippoWearsAllSixKindsWithTheShirtUnderItsHead) {
    Wardrobe app;
    const std::pair<std::string, double> kinds[] = {{"glasses", 447}, {"accessories", 768}, {"hat", 298},
                                                    {"shirt", 785},   {"mustache", 590},    {"soks", 997}};
    const DisplayPtr head = app.shown("head");
    for (const auto& [kind, y] : kinds) {
        // Let go 26 to the right and 30 below its place, the item must still snap to the exact
        // spot.
        const ImagePtr worn = Drop(app, kind, {410, y + 30});
        EXPECT_EQ((Point{worn->x(), worn->y()}), (Point{384, y})) << kind;
        // A lower index is drawn earlier, so the shirt has to come before the head and the other
        // five kinds after it.
        EXPECT_EQ(head->parent()->indexOf(*worn) < head->parent()->indexOf(*head), kind == "shirt") << kind;
        EXPECT_NE(Offered(app, kind), worn);
    }
    EXPECT_GE(app.sounding("dressing/"), 1);
    app.play({"tap back"});
    EXPECT_EQ(app.over.size(), 1u);
}

TEST(Dressing, WhatIsTakenOffComesRoundAgain) {
    Wardrobe app;
    const ImagePtr first = Drop(app, "hat", HEAD);
    Drop(app, "hat", HEAD);
    // The second hat took the place of the first, which has therefore left the stage.
    EXPECT_FALSE(first->parent());
    Drop(app, "hat", HEAD);
    Drop(app, "hat", HEAD);
    // Four hats have been dropped by now, and the fifth offer is the first one again, back at its
    // shelf size and standing on the shelf.
    EXPECT_EQ(Offered(app, "hat"), first);
    EXPECT_NEAR(first->width(), 0.75 * app.shown("shelf_2")->width(), 1e-6);
    EXPECT_NEAR(first->bounds().bottom(), app.shown("shelf_2")->y(), 1e-6);
}

TEST(Dressing, FromTheFourthWrongDropItsPlaceBlinksUntilOneIsWorn) {
    Wardrobe app;
    // Half of 240 is 120, so 121 beside the centre is a miss, and 119 further down is a hit.
    const ImagePtr missed = Drop(app, "hat", {HEAD.x + 121, HEAD.y});  // it is 240 wide
    app.play({"seconds 1.1"});
    EXPECT_FALSE(missed->parent());
    Drop(app, "hat", FLOOR);
    Drop(app, "hat", FLOOR);
    // Three wrong drops so far: one beside the head and two on the floor.
    EXPECT_FALSE(app.shown("item_hint"));
    Drop(app, "hat", FLOOR);
    app.play({"seconds 1.1"});
    EXPECT_TRUE(app.shown("item_hint"));
    app.play({"seconds 0.2"});
    // Gone 0.2 s after it was seen, so the hint blinks instead of staying on.
    EXPECT_FALSE(app.shown("item_hint"));

    Drop(app, "hat", {HEAD.x + 119, HEAD.y});
    // This would be the fifth miss in all, but the hat worn just before has ended the hint.
    Drop(app, "hat", FLOOR);
    EXPECT_FALSE(app.shown("item_hint"));
}

TEST(Dressing, AnOnlyPictureComesBackFromItsFallAndLeavesAnEmptyShelfWhenWorn) {
    Wardrobe app(WithOneHat());
    const ImagePtr hat = Offered(app, "hat");
    const Rect onShelf = hat->bounds();
    Drop(app, "hat", FLOOR);
    app.play({"seconds 1.5"});
    // An assertion that stops the test, since the drops that follow need this very picture back on
    // the shelf.
    ASSERT_EQ(Offered(app, "hat"), hat);
    EXPECT_NEAR(hat->bounds().y, onShelf.y, 1e-6);

    Drop(app, "hat", HEAD);
    EXPECT_FALSE(Offered(app, "hat"));
    // Pulls at the worn hat where it sits; it takes no touch and must stay there.
    app.play({"drag 384,298 384,1100 0.1"});
    EXPECT_EQ(hat->y(), HEAD.y);
}

TEST(Dressing, ThePointerRunsNineSecondsAndNeverAgainOnceSomethingWasWorn) {
    Wardrobe app;
    app.playUntil(3.5);
    // This is the shirt's place on the hippo.
    EXPECT_EQ((Point{app.shown("pointer")->x(), app.shown("pointer")->y()}), (Point{384, 785}));
    // Wearing something does not cut the running pointer short: it is still there at 8.9 s and
    // gone at 9.1 s.
    Drop(app, "hat", HEAD);
    app.playUntil(8.9);
    EXPECT_TRUE(app.shown("pointer"));
    app.playUntil(9.1);
    EXPECT_FALSE(app.shown("pointer"));

    EXPECT_TRUE(app.loop.stores().named("dressing_activity").get("itemSuccefullyWeared").toBool());
    // The stored flag outlasts the round, so the new one starts with a full shelf but without the
    // pointer.
    app.replay();
    EXPECT_TRUE(Offered(app, "hat"));
    EXPECT_FALSE(app.shown("pointer"));
}

}  // namespace
}  // namespace game::dressing
