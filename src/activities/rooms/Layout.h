#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "activities/rooms/Screen.h"

/// A room's layout is a table: a row for each piece of furniture, from back to front, and one for each item.
///
///     {"table", {560, 300}, Centred(), Bottom(1000)},
///     {0, {160, 130}, In("table", 0.1), On("table")},  // item 0 stands on it, a tenth of the way along
///
/// The background is stretched with the stage and the pieces are not. So what stands on painted ground is
/// placed by its `Bottom`, and what stands on furniture by that furniture.
namespace game::rooms {

/// What a row is about: an item by its number, or furniture by its picture.
struct Piece {
    constexpr Piece() = default;
    constexpr Piece(int number) : item(number) {}
    constexpr Piece(const char* picture) : furniture(picture) {}
    bool operator==(const Piece&) const = default;

    int item = -1;
    std::string_view furniture;
};

/// In design units, by the stage's smaller factor unless it says otherwise.
struct Extent {
    enum Stretch { none, across, acrossKeepingShape };
    double width, height;
    Stretch stretch = none;
};

/// Where a left or a top edge lies: the sum of its parts.
struct Rule {
    double across = 0, down = 0, uniform = 0;  // design units, by scaleX, scaleY and scale
    double own = 0;                            // shares of the piece's own width or height
    Piece base = {};                           // an earlier row, from whose edge it counts
    double share = 0;                          // of that row's width or height
};

constexpr Rule Across(double x) { return {.across = x}; }
constexpr Rule Down(double y) { return {.down = y}; }
constexpr Rule Uniform(double distance) { return {.uniform = distance}; }
constexpr Rule Centred() { return {.across = Screen::DESIGN_WIDTH / 2, .own = -0.5}; }
constexpr Rule Right(double margin) {
    return {.across = Screen::DESIGN_WIDTH, .uniform = -margin, .own = -1};
}
constexpr Rule BeyondRight(double share) { return {.across = Screen::DESIGN_WIDTH, .own = share - 1}; }
constexpr Rule Bottom(double line) { return {.down = line, .own = -1}; }
/// It begins at that share of another piece, and so much further.
constexpr Rule In(Piece base, double share, double further = 0) {
    return {.uniform = further, .base = base, .share = share};
}
/// It ends there.
constexpr Rule On(Piece base, double share = 0, double further = 0) {
    return {.uniform = further, .own = -1, .base = base, .share = share};
}
/// It begins above furniture that is as wide as the stage.
constexpr Rule Above(Piece base, double distance) { return {.across = -distance, .base = base}; }

struct Row {
    Piece piece;
    Extent size;
    Rule x, y;
};

/// A layout in stage pixels.
struct Arrangement {
    struct Furniture {
        std::string_view picture;
        Rect place;
    };
    std::vector<Furniture> furniture;  // from back to front
    std::vector<Rect> items;           // by their numbers
};

Arrangement Arrange(std::span<const Row> layout, const Screen& screen);

}  // namespace game::rooms
