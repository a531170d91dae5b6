/*
 * Brings up the tests' app without a game, on an invisible screen, and loads the shelf atlas
 * before a test's first line runs. Tests then place its textures on the stage and touch them with
 * pull() and lift(), which let the loop run a round after each step of a finger.
 */
#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <sstream>

#include "framework/stage/pictures/AtlasLoader.h"
#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace support {

/// The tests' app with its sheet of fruit, toys, bars and hearts, and fingers.
struct ShelfApp : TestApp {
    using Point = engine::Point;

    explicit ShelfApp(engine::Device device = {})
        : TestApp(std::move(device), {}, input(), engine::Screen::invisible) {
        loader.Load(scope, [this] { sheet = loader.Atlas(); });
        // Waiting runs the loop, which the loading needs to finish; texture() relies on the sheet
        // being there.
        EXPECT_TRUE(waitFor([this] { return sheet != nullptr; }));
    }

    engine::Stage& stage() { return loop.stage(); }
    engine::TexturePtr texture(std::string_view name) const { return sheet->texture(name); }
    engine::Rect seen(const engine::DisplayPtr& object) { return object->boundsIn(stage()); }

    /// The finger stays down at the end of its way.
    void pull(Point from, Point to, int finger = 0) {
        // Ten equal moves with a round after each, so that the app sees a drag and not a jump:
        // from 0 to 50 it passes 5, 10, 15 and so on.
        constexpr int STEPS = 10;
        player.press(from, finger);
        loop.round();
        for (int i = 1; i <= STEPS; ++i) {
            player.move({from.x + (to.x - from.x) * i / STEPS, from.y + (to.y - from.y) * i / STEPS}, finger);
            loop.round();
        }
    }
    void lift(int finger = 0) {
        player.lift(finger);
        loop.round();
    }

    game::AtlasLoader loader{"shelf"};
    engine::AtlasPtr sheet;
    std::ostringstream printed;
    tools::Player player{loop, printed};
};

// The tolerance holds for each axis, not for the distance: with `by` 1, a point off by 1 both ways
// still passes.
inline testing::AssertionResult isNear(engine::Point found, engine::Point wanted, double by = 0.01) {
    if (std::abs(found.x - wanted.x) <= by && std::abs(found.y - wanted.y) <= by) {
        return testing::AssertionSuccess();
    }
    return testing::AssertionFailure()
           << found.x << ", " << found.y << " instead of " << wanted.x << ", " << wanted.y;
}

}  // namespace support
