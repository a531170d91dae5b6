/*
 * Plays the surprise egg: GiveGift() cracks the egg, lets a toy out and sends it to the icon,
 * while ShowPanel() opens the shelf of toys won so far. The gift needs the loaded atlas, so EggApp
 * waits for the sheet before a test begins. The toy is recorded well before the callback, so
 * leaving early does not lose it.
 */
#include "framework/features/rewards/ZurodaGift.h"

#include <gtest/gtest.h>

#include <numbers>
#include <optional>
#include <sstream>

#include "framework/stage/pictures/AtlasLoader.h"
#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace game {
namespace {

constexpr double CRACKING = 2.5;  // seconds until the sixth frame comes up

struct EggApp : support::TestApp {
    explicit EggApp(Device device = {}) : TestApp(std::move(device)) {
        // The gift is made in the callback of the load, and the constructor runs the loop until
        // that has happened.
        sheet.Load(scope, [this] { gift.emplace(sheet.Atlas(), icon); });
        waitFor([this] { return gift.has_value(); });
        icon->setPlace(640, 40);
        icon->setVisible(false);
    }

    ImagePtr shown(const std::string& name) const {
        return std::dynamic_pointer_cast<Image>(player.find(name));
    }
    /// The toys that the shelf shows in colour.
    std::vector<std::string> won() {
        // Opens the shelf and leaves it open. Toys not yet won are drawn as shadows with tint 0,
        // so another tint means a won one.
        gift->ShowPanel();
        std::vector<std::string> names;
        for (int toy = 1; toy <= 12; ++toy) {
            const ImagePtr picture = shown("gft_" + std::to_string(toy));
            if (picture->tint() != 0) names.push_back(picture->name);
        }
        return names;
    }

    std::ostringstream out;
    tools::Player player{loop, out};
    AtlasLoader sheet{"surprise"};
    DisplayPtr icon = std::make_shared<Quad>(100, 100, 0xff0000);
    std::optional<ZurodaGift> gift;
};

TEST(ZurodaGift, TheShelfHasFourRowsOfShadowsAndClosesByATapBesideItOrTheBackKey) {
    EggApp app;
    EXPECT_TRUE(app.won().empty());
    const Rect first = app.shown("gft_1")->boundsIn(app.loop.stage());
    const Rect last = app.shown("gft_12")->boundsIn(app.loop.stage());
    // The board starts at 84, 240. Twelve toys in four rows make three columns, with the outer
    // centres at 100 and 500 and rows 177 apart.
    EXPECT_NEAR(first.centre().x, 84 + 100, 0.5);
    EXPECT_NEAR(first.y, 240 + 120, 0.5);
    EXPECT_NEAR(last.centre().x, 84 + 500, 0.5);
    EXPECT_NEAR(last.y - first.y, 3 * 177, 0.5);
    EXPECT_NEAR(last.width, last.height, 0.01);

    // The first tap hits the board and changes nothing; the second, at x = 40, is left of it and
    // closes the shelf.
    app.player.tap(Point{384, 260});
    EXPECT_TRUE(app.shown("gifts_board"));
    app.player.tap(Point{40, 640});
    EXPECT_FALSE(app.shown("gifts_board"));

    BackKey& backKey = GlobalGameInfo::Instance().backKey();
    // With nothing open the key is not used up, so it stays free for others.
    EXPECT_FALSE(backKey.Press());
    app.gift->ShowPanel();
    EXPECT_TRUE(backKey.Press());
    EXPECT_FALSE(app.shown("gifts_board"));
}

TEST(ZurodaGift, TheEggOpensInPlaceAndCallsBackEightSecondsLater) {
    EggApp app;
    int calls = 0;
    app.gift->GiveGift(app.loop.clock(), app.scope, [&calls] { ++calls; });
    EXPECT_TRUE(app.icon->visible() && app.icon->stage());
    app.run(CRACKING - 0.1);
    EXPECT_FALSE(app.shown("zuroda_half_2"));

    app.waitFor([&app] { return app.shown("zuroda_half_2") != nullptr; });
    const ImagePtr lid = app.shown("zuroda_half_2");
    const Rect shell = app.shown("zuroda_half_1")->bounds();
    EXPECT_NEAR(lid->bounds().x, shell.x, 0.01);
    // The lid covers the shell but has its origin at the right edge, so it swings open around that
    // side as on a hinge.
    EXPECT_NEAR(lid->x(), shell.right(), 0.01);
    // The toy lies directly beneath the lid in drawing order, hence the index one lower.
    const DisplayPtr toy = lid->parent()->childAt(lid->parent()->indexOf(*lid) - 1);
    const std::string name = toy->name;

    app.run(3);
    EXPECT_NEAR(lid->rotation(), std::numbers::pi / 4, 1e-9);
    EXPECT_NEAR(toy->alpha(), 1, 0.02);
    app.run(4.9);
    EXPECT_NEAR(toy->width(), 50, 0.01);
    // The toy ends at half the icon's width, over its middle: 640 + 100 / 2 = 690.
    EXPECT_NEAR(toy->bounds().centre().x, 690, 0.01);
    EXPECT_EQ(app.won(), std::vector{name});
    // About 2.5 + 3 + 4.9 = 10.4 seconds have passed, just short of the callback at 10.5.
    EXPECT_EQ(calls, 0);
    app.run(0.2);
    EXPECT_EQ(calls, 1);
}

TEST(ZurodaGift, WhoLeavesWhileTheToyComesOutKeepsIt) {
    const support::TemporaryFolder storage;
    {
        EggApp app({.storage = storage.path});
        app.gift->GiveGift(app.loop.clock(), app.scope, [] { ADD_FAILURE(); });
        app.run(CRACKING + 0.1);
        // The gift goes just after the crack. Its callback must then stay silent, and nothing of
        // the egg may remain on the stage.
        app.gift.reset();
        app.run(9);
        EXPECT_EQ(app.loop.stage().childCount(), 0);
    }
    // The first app has ended with its block, so the toy can come only from the storage folder.
    EggApp app({.storage = storage.path});
    EXPECT_EQ(app.won().size(), 1u);
}

}  // namespace
}  // namespace game
