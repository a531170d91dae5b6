#include "activities/common/PagedStrip.h"

#include <gtest/gtest.h>

#include <sstream>

#include "tests/support/TestApp.h"
#include "tools/player/Player.h"

namespace game {
namespace {

/// Twelve cells of 100 at y 1000 to 1100. A copy is out as soon as the finger is above their middle.
struct Shelf : support::TestApp {
    Shelf() {
        strip->setY(1000);
        loop.stage().addChild(strip);
        loop.stage().addChild(copies);
        for (int i = 0; i < 12; ++i) {
            const auto picture = std::make_shared<Image>(Texture::from(std::make_shared<Bitmap>(100, 100)));
            const auto cell = std::make_shared<Container>();
            cell->addChild(picture);
            strip->Add(cell, [this] { ++taps; },
                       {.picture = picture,
                        .parent = copies,
                        .place = [](Image& copy, Point start) { copy.setPlace(start.x, start.y); },
                        .isOut = [](const Image&, Point, Point finger) { return finger.y < 1050; },
                        .onDrop = [this](const ImagePtr& copy) { ++drops, copy->dispose(); }});
        }
    }
    void stroke(const std::vector<Point>& way) {
        player.press(way.front());
        for (const Point& place : way) player.move(place), player.rounds(2);
        player.lift();
        player.seconds(1);
    }

    std::ostringstream out;
    tools::Player player{loop, out};
    const PagedStripPtr strip = std::make_shared<PagedStrip>(PagedStrip::Layout{100, 20, 20, 600});
    const ContainerPtr copies = std::make_shared<Container>();
    int taps = 0, drops = 0;
};

TEST(PagedStrip, ATouchIsATapOrADragOrAScrollAndNeverTwoOfThem) {
    const struct {
        const char* what;
        std::vector<Point> way;
        int taps, drops;
        double position;
    } cases[] = {
        {"a shaky tap", {{550, 1020}, {556, 1005}}, 1, 0, 0},
        {"out, then sideways", {{550, 1080}, {550, 900}, {400, 900}, {100, 900}}, 0, 1, 0},
        {"out and back again", {{550, 1080}, {550, 900}, {550, 1080}}, 0, 1, 0},
        {"sideways", {{550, 1080}, {490, 1080}, {100, 1070}}, 0, 0, 600},
    };
    for (const auto& given : cases) {
        SCOPED_TRACE(given.what);
        Shelf shelf;
        shelf.stroke(given.way);
        EXPECT_EQ(shelf.taps, given.taps);
        EXPECT_EQ(shelf.drops, given.drops);
        EXPECT_EQ(shelf.strip->position(), given.position);
        EXPECT_EQ(shelf.copies->childCount(), 0);
    }
}

TEST(PagedStrip, ACopyUnderWayGoesWithItsStrip) {
    Shelf shelf;
    shelf.player.press({550, 1080});
    shelf.player.move({550, 900});
    shelf.player.rounds(2);
    ASSERT_EQ(shelf.copies->childCount(), 1);
    shelf.strip->dispose();
    shelf.player.lift();
    shelf.player.rounds(2);
    EXPECT_EQ(shelf.copies->childCount(), 0);
    EXPECT_EQ(shelf.drops, 0);
}

}  // namespace
}  // namespace game
