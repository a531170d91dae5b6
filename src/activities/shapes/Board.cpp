#include "activities/shapes/Board.h"

#include "activities/common/Placing.h"

namespace game::shapes {

namespace {

// Design units.
constexpr Rect PICTURE{564, 14, 692, 743};
constexpr Point GRID{PICTURE.x + 55, PICTURE.y + 40};
constexpr double BELOW_BACK_BUTTON = 130;

constexpr double WIDE_RESTING_Y = 10;  // stage pixels

}  // namespace

Board::Board(const NeededSheet& sheet, const Headers& columns, const Headers& rows, Point pitch) {
    const double s = DesignScale();
    const ImagePtr picture = Sized(sheet.MakeImage("board"), PICTURE.width, PICTURE.height);
    picture->setPlace(PICTURE.x * s, PICTURE.y * s);
    addChild(picture);

    const auto put = [&](const TexturePtr& texture, std::string label, unsigned column, unsigned row) {
        const ImagePtr image = Scaled(std::make_shared<Image>(texture), PICTURE_SCALE);
        image->name = std::move(label);
        image->setPlace((GRID.x + pitch.x * column) * s, (GRID.y + pitch.y * row) * s);
        addChild(image);
        return image;
    };
    for (unsigned i = 0; i < SIDE; ++i) {
        put(columns[i], "column_" + std::to_string(i), i + 1, 0);
        put(rows[i], "row_" + std::to_string(i), 0, i + 1);
    }
    for (unsigned cell = 0; cell < CELLS; ++cell)
        questionMarks_[cell] =
            put(sheet.texture("q_mark"), "cell_" + std::to_string(cell), cell % SIDE + 1, cell / SIDE + 1);

    setPlace(IsStageWide() ? 0 : StageWidth() / 2 - PICTURE.centre().x * s, -2 * height());
}

double Board::RestingY(double turtleTop) const {
    if (IsStageWide()) return WIDE_RESTING_Y;
    return (BELOW_BACK_BUTTON * DesignScale() + turtleTop) / 2 - PICTURE.centre().y * DesignScale();
}

void Board::AddChildOnTopOf(const DisplayPtr& shape, unsigned cell) {
    const Rect place = questionMarks_[cell]->bounds();
    Stretched(shape, place);
    addChild(shape);
    questionMarks_[cell]->setVisible(false);  // it would show around a star
}

}  // namespace game::shapes
