#include <gtest/gtest.h>

#include "activities/rooms/layouts/Cars.h"
#include "activities/rooms/layouts/Dinosaurs.h"
#include "activities/rooms/layouts/Kids.h"
#include "activities/rooms/layouts/Princess.h"

namespace game::rooms {
namespace {

constexpr Screen DESIGN{768, 1280}, TALL{1080, 2340}, WIDE{1536, 1280};

void ExpectAt(const Rect& found, const Rect& wanted) {
    EXPECT_NEAR(found.x, wanted.x, 0.06);
    EXPECT_NEAR(found.y, wanted.y, 0.06);
    EXPECT_NEAR(found.width, wanted.width, 0.06);
    EXPECT_NEAR(found.height, wanted.height, 0.06);
}

TEST(RoomLayout, PlacesFollowTheirAxisAndSizesTheSmallerFactor) {
    ExpectAt(Arrange(kids1, DESIGN).items[0], {533, 81, 158, 139});
    ExpectAt(Arrange(kids1, TALL).items[0], {749.5, 148.1, 222.2, 195.5});
    EXPECT_NEAR(Arrange(dino1, TALL).items[0].right(), 1073, 0.06);
    ExpectAt(Arrange(dino1, WIDE).items[0], {1076, 525, 455, 350});
    EXPECT_DOUBLE_EQ(Arrange(dino5, TALL).items[3].bottom(), 1100 * TALL.scaleY());
    EXPECT_DOUBLE_EQ(Arrange(dino7, WIDE).items[0].right(), 1536 + 46);
    ExpectAt(Arrange(kids3, WIDE).furniture[0].place, {0, 805 - 554, 1536, 554});
    EXPECT_DOUBLE_EQ(Arrange(kids3, WIDE).items[4].y, 805 - 554 - 320);
    ExpectAt(Arrange(princess4, WIDE).furniture[2].place, {0, 945, 1536, 170});
}

TEST(RoomLayout, RowsLeanOnEarlierOnes) {
    const Arrangement garage = Arrange(car1, DESIGN);
    ExpectAt(garage.items[4], {224, 641, 325, 283});
    ExpectAt(garage.items[2], {29, 767, 425, 140});
    ExpectAt(garage.items[5], {395, 942, 132, 43});

    constexpr Row tooEarly[] = {{0, {10, 10}, Across(0), On("table")},
                                {"table", {10, 10}, Across(0), Down(0)}};
    EXPECT_THROW(Arrange(tooEarly, DESIGN), Error);
}

TEST(RoomLayout, TheBoardOfTheDressingRoomSlidesBeyondANarrowStage) {
    const Arrangement narrow = Arrange(princess1, DESIGN);
    ExpectAt(narrow.furniture[0].place, {305, 257, 515, 873});
    ExpectAt(narrow.items[2], {18.5 + 2.25 * 82.46, 265, 82.46, 152});
    EXPECT_DOUBLE_EQ(narrow.items[3].bottom(), narrow.furniture[4].place.y);
    ExpectAt(narrow.items[14], {396, 536, 157, 229});
    EXPECT_DOUBLE_EQ(narrow.items[19].centre().x, 305 + 383 - 18.5);

    const Arrangement wide = Arrange(princess1, WIDE);
    EXPECT_DOUBLE_EQ(wide.furniture[0].place.right(), 1536);
    EXPECT_DOUBLE_EQ(wide.items[19].centre().x, 1021 + 383);

    const Arrangement almost = Arrange(princess1, {840, 1280});  // 8 are hidden
    EXPECT_DOUBLE_EQ(almost.items[19].centre().x, 333 + 383);
}

}  // namespace
}  // namespace game::rooms
