#include "activities/witch/WitchPalace.h"

#include "activities/witch/Difficulty.h"

namespace game::witch {

namespace {

constexpr int START_X = 50, START_Y = 200, SPACE_Y = 40;

// clang-format off
constexpr std::string_view OPEN[WitchPalace::NUM_WINDOWS_IN_COL][WINDOWS_NUM_INVALID] = {
    {".o.", "o.o", "ooo", "ooo", "ooo", "ooo"},
    {"o.o", ".o.", "...", ".o.", "o.o", "ooo"},
    {".o.", "o.o", "ooo", "ooo", "ooo", "ooo"},
};
// clang-format on

void CutOut(Bitmap& wall, const Bitmap& shape, int left, int top) {
    for (int y = 0; y < shape.height(); ++y) {
        for (int x = 0; x < shape.width(); ++x) {
            if (shape.pixel(x, y) >> 24) wall.setPixel(left + x, top + y, 0);
        }
    }
}

}  // namespace

WitchPalace::WitchPalace(Needs& needs, const std::string& folderPath)
    : palace_(needs.Picture(folderPath + "palace.png")),
      window_(needs.Picture(folderPath + "window_1.png")) {}

void WitchPalace::PalaceSprites(Container& back, Container& front, Container& windows, unsigned level) {
    if (level >= WINDOWS_NUM_INVALID) throw Error("invalid level id!! " + std::to_string(level));
    back.addChild(palace_.MakeImage());
    front.addChild(MakeWallImage(front_));
    for (int column = 0; column < NUM_WINDOWS_IN_ROW; ++column) {
        for (int row = 0; row < NUM_WINDOWS_IN_COL; ++row) {
            WindowInfo& window = windows_[column * NUM_WINDOWS_IN_COL + row];
            if (OPEN[row][level][column] == 'o')
                windows.addChild(window.windowImage());
            else
                front.addChild(window.palacePieceImage());
        }
    }
}

void WitchPalace::Dispose() {
    front_ = nullptr;
    windows_.clear();
}

Point WitchPalace::WindowPlace(int column, int row, int palaceWidth, int windowWidth, int windowHeight) {
    const int spare = palaceWidth - 2 * START_X - NUM_WINDOWS_IN_ROW * windowWidth;
    const int spaceX = std::max(0, spare / (NUM_WINDOWS_IN_ROW - 1));
    return {static_cast<double>(START_X + column * (spaceX + windowWidth)),
            static_cast<double>(START_Y + row * (SPACE_Y + windowHeight))};
}

void WitchPalace::CutWindows() {
    const BitmapPtr palace = palace_.bitmap(), window = window_.bitmap();
    front_ = std::make_shared<Bitmap>(palace->width(), palace->height());
    std::ranges::copy(std::as_const(*palace).pixels(), front_->pixels().begin());
    for (int column = 0; column < NUM_WINDOWS_IN_ROW; ++column) {
        for (int row = 0; row < NUM_WINDOWS_IN_COL; ++row) {
            const Point place = WindowPlace(column, row, palace->width(), window->width(), window->height());
            const int x = static_cast<int>(place.x), y = static_cast<int>(place.y);
            windows_.emplace_back(*palace, x, y, window_.texture());
            CutOut(*front_, *window, x, y);
        }
    }
}

}  // namespace game::witch
