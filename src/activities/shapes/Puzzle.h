#pragma once

#include <vector>

#include "engine/data/Geometry.h"

/// The rules of the shapes board, without a screen.
namespace game::shapes {

inline constexpr unsigned SIDE = 3, CELLS = SIDE * SIDE;  // cells count along the rows

/// Shapes head the columns, colours the rows; none comes twice.
struct Puzzle {
    std::vector<unsigned> families, colours;
    std::vector<unsigned> showOrder;  // of the cells

    unsigned FamilyAt(unsigned cell) const { return families[cell % SIDE]; }
    unsigned ColourAt(unsigned cell) const { return colours[cell / SIDE]; }
};

Puzzle DrawPuzzle(std::size_t families, std::size_t colours);

/// More than two thirds of the cell, across and down.
bool Covers(const engine::Rect& shape, const engine::Rect& cell);

}  // namespace game::shapes
