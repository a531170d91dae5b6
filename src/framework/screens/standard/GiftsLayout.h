#pragma once

#include "framework/Common.h"

namespace game {

/// Where the parts of the gifts scene stand, in stage pixels. The title overlaps the top of the board;
/// grid and dots lie on the board, the strip under it.
struct GiftsLayout {
    GiftsLayout(double stageWidth, double stageHeight, double scale, double bannerHeight);

    Rect title, board, grid, dots, strip;
    int rows, columns;  // a page of the grid
};

}  // namespace game
