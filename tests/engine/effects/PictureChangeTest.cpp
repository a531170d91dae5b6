#include "engine/effects/PictureChange.h"

#include <gtest/gtest.h>

#include "engine/display/Quad.h"
#include "engine/host/Loop.h"

namespace engine {
namespace {

TEST(PictureChangeTest, EveryKindEndsWithTheNewPictureInPlace) {
    Loop loop({});
    Scope scope(nullptr);
    for (const ChangeKind kind :
         {ChangeKind::crossFade, ChangeKind::flip, ChangeKind::cube, ChangeKind::slide})
        for (const Side side : {Side::left, Side::right, Side::up, Side::down}) {
            auto holder = std::make_shared<Container>();
            loop.stage().addChild(holder);
            auto from = std::make_shared<Quad>(10, 10), to = std::make_shared<Quad>(20, 20);
            to->setPlace(3, 4);
            int ended = 0;
            changePictures(scope, holder, from, to, kind, side, 0.5, [&ended] { ++ended; });
            for (int i = 0; i < 29; ++i) loop.round();
            EXPECT_EQ(ended, 0);
            loop.clock().purge();
            if (side == Side::up) holder->removeFromParent();
            for (int i = 0; i < 3; ++i) loop.round();
            EXPECT_EQ(ended, 1);
            EXPECT_EQ(from->parent(), nullptr);
            EXPECT_EQ(holder->childCount(), 1);
            EXPECT_EQ(to->boundsIn(*holder), (Rect{3, 4, 20, 20}));
        }
}

}  // namespace
}  // namespace engine
