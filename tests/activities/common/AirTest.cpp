#include "activities/common/falling/Air.h"

#include <gtest/gtest.h>

#include "tests/support/TestApp.h"

namespace game {
namespace {

TEST(Air, AFingerTakesTheOneThatItSeesOrElseTheTopmostThatIsThere) {
    support::TestApp app;
    Stage& stage = app.loop.stage();
    Bitmap halfPainted(200, 200);
    for (int y = 0; y < 200; ++y)
        for (int x = 0; x < 100; ++x) halfPainted.setPixel(x, y, 0xff'00'00'00);
    const TexturePtr texture = Texture::from(std::make_shared<Bitmap>(halfPainted));
    for (const double x : {300, 200}) {
        const auto picture = std::make_shared<Image>(texture);
        picture->name = x == 200 ? "top" : "below";
        picture->setX(x);
        Air(stage).addChild(picture);
    }
    EXPECT_EQ(stage.under({250, 100})->name, "top");
    EXPECT_EQ(stage.under({350, 100})->name, "below") << "through the other's clear half";
    EXPECT_EQ(stage.under({450, 100})->name, "below") << "its own clear half";
    EXPECT_EQ(stage.under({195, 100}).get(), &stage) << "beside them";
}

}  // namespace
}  // namespace game
