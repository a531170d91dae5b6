#include "activities/rooms/Layout.h"

namespace game::rooms {

namespace {

Rect PlaceOf(const Piece& piece, const Arrangement& room) {
    if (piece == Piece{}) return {};
    if (piece.item >= 0) return room.items.at(static_cast<std::size_t>(piece.item));
    const auto found = std::ranges::find(room.furniture, piece.furniture, &Arrangement::Furniture::picture);
    if (found == room.furniture.end())
        throw Error("A layout has no " + std::string(piece.furniture) + " yet");
    return found->place;
}

double Edge(const Rule& rule, const Screen& screen, double ownSize, double baseEdge, double baseSize) {
    return baseEdge + rule.share * baseSize + rule.own * ownSize + rule.across * screen.scaleX() +
           rule.down * screen.scaleY() + rule.uniform * screen.scale();
}

}  // namespace

Arrangement Arrange(std::span<const Row> layout, const Screen& screen) {
    Arrangement room;
    room.items.resize(static_cast<std::size_t>(
        std::ranges::count_if(layout, [](const Row& row) { return row.piece.item >= 0; })));
    for (const auto& [piece, size, x, y] : layout) {
        const double width = size.width * (size.stretch == Extent::none ? screen.scale() : screen.scaleX());
        const double height =
            size.height * (size.stretch == Extent::acrossKeepingShape ? screen.scaleX() : screen.scale());
        const Rect left = PlaceOf(x.base, room), top = PlaceOf(y.base, room);
        const Rect place{Edge(x, screen, width, left.x, left.width),
                         Edge(y, screen, height, top.y, top.height), width, height};
        if (piece.item >= 0) {
            room.items.at(static_cast<std::size_t>(piece.item)) = place;
        } else {
            room.furniture.push_back({piece.furniture, place});
        }
    }
    return room;
}

}  // namespace game::rooms
