#include "activities/shapes/Puzzle.h"

#include "framework/base/utils/Random.h"

namespace game::shapes {

namespace {

std::vector<unsigned> Different(unsigned count, std::size_t among) {
    return Utils::GetRandomIndexes(static_cast<unsigned>(among - 1), static_cast<int>(count));
}

}  // namespace

Puzzle DrawPuzzle(std::size_t families, std::size_t colours) {
    return {Different(SIDE, families), Different(SIDE, colours), Different(CELLS, CELLS)};
}

bool Covers(const engine::Rect& shape, const engine::Rect& cell) {
    const engine::Rect common = shape.common(cell);
    return common.width > cell.width / 1.5 && common.height > cell.height / 1.5;
}

}  // namespace game::shapes
