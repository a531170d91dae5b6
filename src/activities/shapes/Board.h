#pragma once

#include <array>

#include "activities/shapes/Puzzle.h"
#include "framework/stage/needs/Needed.h"

namespace game::shapes {

/// Of all that stands on the board, and of the turtle with its paper; times the design scale.
inline constexpr double PICTURE_SCALE = 0.8;

/// The blackboard with its headers and a question mark in each cell. It begins above the stage.
class Board : public Container {
public:
    using Headers = std::array<TexturePtr, SIDE>;
    Board(const NeededSheet& sheet, const Headers& columns, const Headers& rows, Point pitch);

    double RestingY(double turtleTop) const;

    const ImagePtr& QuestionMark(unsigned cell) const { return questionMarks_[cell]; }
    void AddChildOnTopOf(const DisplayPtr& shape, unsigned cell);  // at its question mark's place and size

private:
    std::array<ImagePtr, CELLS> questionMarks_;
};

}  // namespace game::shapes
