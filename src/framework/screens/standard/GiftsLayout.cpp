/*
 * Computes the rectangles of the gifts scene from the stage size, the scale and the banner's
 * height. Strip and title come first, the board fills what is left between them, and dots and grid
 * are then fitted into the board, so the order of the steps matters.
 */
#include "framework/screens/standard/GiftsLayout.h"

#include <cmath>

namespace game {

namespace {

// In design units.
struct Measures {
    double strip, margin, dotsOverBottom;
    int rows, columns;
};
constexpr Measures UPRIGHT = {.strip = 200, .margin = 50, .dotsOverBottom = 70, .rows = 4, .columns = 4};
constexpr Measures LYING = {.strip = 180, .margin = 30, .dotsOverBottom = 50, .rows = 2, .columns = 6};
constexpr double TITLE_WIDTH = 510, TITLE_HEIGHT = 160;
constexpr double DOTS_HEIGHT = 30, GRID_GAP = 30;
constexpr double TITLE_OVER_BOARD = 0.625;  // of its height

}  // namespace

GiftsLayout::GiftsLayout(double stageWidth, double stageHeight, double scale, double bannerHeight) {
    // A square stage counts as upright.
    const Measures& measures = stageWidth > stageHeight ? LYING : UPRIGHT;
    const auto whole = [scale](double units) { return std::trunc(units * scale); };
    rows = measures.rows;
    columns = measures.columns;

    const double stripHeight = measures.strip * scale;
    strip = {0, stageHeight - stripHeight - bannerHeight, stageWidth, stripHeight};

    const double margin = whole(measures.margin);
    title = {(stageWidth - whole(TITLE_WIDTH)) / 2, margin, whole(TITLE_WIDTH), whole(TITLE_HEIGHT)};

    // For a stage of 800 by 1200, scale 1 and no banner, the strip starts at 1000 and the title
    // spans 50 to 210. The board then spans 150 to 950, the dots start at 880, and the grid spans
    // 240 to 850.
    const double boardTop = std::trunc(margin + TITLE_OVER_BOARD * title.height);
    board = {0, boardTop, stageWidth, std::trunc(strip.y - margin - boardTop)};
    dots = {0, board.bottom() - measures.dotsOverBottom * scale, stageWidth, whole(DOTS_HEIGHT)};

    const double gridTop = title.bottom() + GRID_GAP * scale;
    grid = {0, gridTop, stageWidth, dots.y - GRID_GAP * scale - gridTop};
}

}  // namespace game
