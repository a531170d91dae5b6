#include "activities/common/falling/CurvedShower.h"

#include <gtest/gtest.h>

#include "activities/common/falling/AdaptiveRatio.h"

namespace game {
namespace {

TEST(CurvedFall, BulgesToEitherSideAndIsAimedOnHighThrows) {
    Loop loop{{}};
    const Rect thing = {0, 0, 136, 100}, stage = {0, 0, 1536, 2000};

    loop.dice = [] { return 0.25; };
    const CurvedFall stray = RandomCurvedFall(thing, stage, 700);
    EXPECT_DOUBLE_EQ(stray.seconds, 3.825);
    EXPECT_EQ(stray.start, (Point{350, -100}));
    EXPECT_NEAR(stray.control.x, 575, 1e-9);
    EXPECT_EQ(stray.control.y, 1000);
    EXPECT_EQ(stray.target, (Point{350, 2100}));

    loop.dice = [] { return 0.75; };
    const CurvedFall aimed = RandomCurvedFall(thing, stage, 700);
    EXPECT_NEAR(aimed.control.x, 425, 1e-9);
    EXPECT_EQ(aimed.target, (Point{700, 2100}));
}

TEST(AdaptiveRatio, HasAFloorAndNoCeiling) {
    AdaptiveRatio ratio;
    for (const double expected : {1.4, 1.3, 1.2, 1.1, 1.0, 0.9, 0.8, 0.8}) {
        EXPECT_DOUBLE_EQ(ratio.value(), expected);
        ratio.Won();
    }
    for (int loss = 0; loss < 20; ++loss) ratio.Lost();
    EXPECT_DOUBLE_EQ(ratio.value(), 2.8);
}

}  // namespace
}  // namespace game
