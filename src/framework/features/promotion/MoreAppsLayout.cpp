#include "framework/features/promotion/MoreAppsLayout.h"

#include <cmath>

namespace game {

namespace {

// In design units.
struct Design {
    Rect panel, poster;
    double margin;  // of title and close button, by the panel's width
};
constexpr Design UPRIGHT = {{23, 39, 722, 1202}, {24, 80, 720, 1080}, 0};
constexpr Design ON_ITS_SIDE = {{39, 23, 1202, 722}, {65, 54, 1155, 660}, 17.0 / 1200};
constexpr Point TITLE = {444, 97}, BADGE = {405, 120.5};
constexpr double EXIT_SIZE = 63;
constexpr double ABOVE_GRID = 10, BELOW_GRID = 30;
constexpr int CELLS_ACROSS = 3;  // the panel's shorter side

}  // namespace

MoreAppsLayout::MoreAppsLayout(const Stage& stage, double scaleX, double scaleY) {
    const bool isWide = stage.stageWidth() > stage.stageHeight();
    const Design& design = isWide ? ON_ITS_SIDE : UPRIGHT;
    const double scale = std::min(scaleX, scaleY);
    const auto scaled = [&](const Rect& r) {
        return AssetDimensions::CreateScaledDim(r.x, r.y, r.width, r.height, scaleX, scaleY);
    };
    panel = scaled(design.panel);
    poster = scaled(design.poster);

    const double margin = design.margin * panel.width;
    const auto centred = [&](Point size, double top) {
        return AssetDimensions(panel.x + (panel.width - size.x * scale) / 2, top, size.x * scale,
                               size.y * scale);
    };
    const auto cornerOf = [&](const AssetDimensions& picture) {
        const double size = EXIT_SIZE * scale;
        return AssetDimensions(picture.x + picture.width - margin - size, picture.y + margin, size, size);
    };
    title = centred(TITLE, panel.y + margin);
    badge = centred(BADGE, poster.y + poster.height - BADGE.y * scale / 2);
    panelExit = cornerOf(panel);
    posterExit = cornerOf(poster);

    const double shape = panel.width / (panel.height - title.height);
    const int cellsAlong = static_cast<int>(std::ceil(CELLS_ACROSS * (isWide ? shape : 1 / shape)));
    grid.num_rows = isWide ? CELLS_ACROSS : cellsAlong;
    grid.num_cols = isWide ? cellsAlong : CELLS_ACROSS;
    const double top = title.y + title.height + ABOVE_GRID * scale;
    grid.starting_y = top / stage.stageHeight();
    grid.grid_height = (panel.y + panel.height - BELOW_GRID * scale - top) / stage.stageHeight();
    grid.grid_width = (panel.width - 2 * margin) / stage.stageWidth();
}

}  // namespace game
