/*
 * Checks that a flying coin reaches its goal and vanishes even if its caller is gone, and that
 * removeCoins clears coins without reporting a landing.
 */
#include "framework/features/coins/Coins.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(Coins, LandAlsoWhenNobodyWaits) {
    support::TestApp app;
    const TexturePtr texture = Texture::from(std::make_shared<Bitmap>(4, 4));
    Stage& stage = app.loop.stage();
    int landed = 0;
    Scope gone{nullptr};
    Utils::AnimateCoin(app.scope, texture, stage, 0, 0, 100, 100, [&landed] { ++landed; });
    Utils::AnimateCoin(gone, texture, stage, 0, 0, 100, 100, [&landed] { ++landed; });
    // Ending the scope silences the callback alone: both coins fly on, but one landing is counted.
    gone.end();
    app.run(0.5);
    EXPECT_EQ(stage.childCount(), 2);
    // Half of the one-second flight is half of the way from 0 to 100.
    EXPECT_NEAR(stage.childAt(0)->bounds().centre().y, 50, 1);
    app.run(0.6);
    EXPECT_EQ(stage.childCount(), 0);
    EXPECT_EQ(landed, 1);

    Utils::AnimateCoin(app.scope, texture, stage, 0, 0, 100, 100, [&landed] { ++landed; });
    Utils::removeCoins();
    EXPECT_EQ(stage.childCount(), 0);
    app.run(2);
    EXPECT_EQ(landed, 1);
}

}  // namespace
}  // namespace game
