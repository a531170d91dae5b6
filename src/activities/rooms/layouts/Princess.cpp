#include "activities/rooms/layouts/Princess.h"

#include <cmath>

namespace game::rooms {

namespace {

constexpr double BOARD_WIDTH = 515, BOARD_HEIGHT = 873;
constexpr double BOARD_LEFT_LIMIT = 305;  // on a narrow stage it slides beyond the right edge instead
constexpr double BOARD_RIM = 15;          // may be hidden without moving anything
constexpr double BOARD_FIRST_MIDDLE = 134, BOARD_SECOND_MIDDLE = 383;

/// Three bottles on the upper shelf, a casket on the lower one.
void FillShelves(std::vector<Rect>& items, const Rect& board, const Rect& upper, const Rect& lower) {
    constexpr double HEADROOM = 0.95;
    double width = upper.width / 3.25, height = std::min(width * 155 / 79, HEADROOM * (upper.y - board.y));
    for (int i = 0; i < 3; ++i)
        items.push_back({upper.x + 1.125 * i * width, upper.y - height, width, height});

    width = 0.75 * lower.width, height = std::min(width * 75 / 201, HEADROOM * (lower.y - upper.bottom()));
    items.push_back({lower.centre().x - width / 2, lower.y - height, width, height});
}

/// Four slim things on its ledge.
void FillMirror(std::vector<Rect>& items, const Rect& mirror) {
    const double width = 260. / 284 * mirror.width / 4.3, height = width * 132 / 50;
    const Point first{mirror.x + 12. / 284 * mirror.width, mirror.y + 311. / 325 * mirror.height - height};
    for (int i = 0; i < 4; ++i) items.push_back({first.x + 1.1 * i * width, first.y, width, height});
}

/// Two columns. The second moves left by half of what is hidden, and so stays on the stage.
void FillBoard(std::vector<Rect>& items, const Rect& board, double unvisibleWidth, double scale) {
    const double first = BOARD_FIRST_MIDDLE, second = BOARD_SECOND_MIDDLE - unvisibleWidth / 2 / scale;
    const auto stand = [&](double middle, double bottom, double width, double height) {
        items.push_back({board.x + (middle - width / 2) * scale, board.y + (bottom - height) * scale,
                         width * scale, height * scale});
    };
    constexpr double WALL = -0.25 * 144, HATS = 230, RAIL = 279, BAGS = 700,
                     SHOES = 859;                                   // from the board's top
    stand(first, WALL, 141, 144);                                   // picture
    stand(second, WALL, 141, 144);                                  // bow
    stand(first, HATS - 71, 153, 93);                               // tiara
    stand(first, HATS, 218, 71);                                    // its cushion
    stand(second, HATS, 164, 130);                                  // hat
    stand(first, RAIL + 229, 226, 229);                             // boa
    stand(first - 226. / 2 + 70 + 157. / 2, RAIL + 229, 157, 229);  // dress, 70 from the boa's left
    stand(second, RAIL + 288, 145, 288);                            // gown
    stand(first, BAGS, 145, 135);                                   // handbag
    stand(second, BAGS, 147, 103);                                  // fan
    stand(first, SHOES, 142, 126);                                  // shoe
    stand(second, SHOES, 136, 135);                                 // boot
}

}  // namespace

Arrangement Arrange(DressingRoom, const Screen& screen) {
    const double s = screen.scale(), floor = screen.bannerStartY();
    const double flush = screen.width - BOARD_WIDTH * s;
    const Rect board{std::max(flush, std::trunc(BOARD_LEFT_LIMIT * screen.scaleX())),
                     floor - BOARD_HEIGHT * s, BOARD_WIDTH * s, BOARD_HEIGHT * s};
    const auto beside = [&](double top, double width, double height) {
        return Rect{(board.x - width * s) / 2, top, width * s, height * s};
    };
    const Rect sofa = beside(floor - 190 * s, 268, 190);
    const Rect mirror = beside(sofa.y - 30 * screen.scaleY() - 325 * s, 284, 325);
    const Rect upper = beside(board.y + 160 * s, 268, 14), lower = beside(board.y + 285 * s, 268, 14);

    Arrangement room{
        {{"board", board}, {"sofa", sofa}, {"mirror", mirror}, {"shelf", upper}, {"shelf", lower}}, {}};
    FillShelves(room.items, board, upper, lower);
    FillMirror(room.items, mirror);
    FillBoard(room.items, board, std::max(board.x - flush - BOARD_RIM * s, 0.0), s);
    return room;
}

}  // namespace game::rooms
