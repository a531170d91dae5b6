/*
 * Builds the palace for one level: the whole picture at the back, the open windows in a layer of
 * their own, and in front a wall texture from which the same windows are erased. OpenWindows()
 * serves both the pictures and the holes, so the two coincide. The wall stays with this object
 * until Dispose() or the next PalaceSprites().
 */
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

}  // namespace

WitchPalace::WitchPalace(Needs& needs, const std::string& folderPath)
    : palace_(needs.Picture(folderPath + "palace.png")),
      window_(needs.Picture(folderPath + "window_1.png")) {}

void WitchPalace::PalaceSprites(Container& back, Container& front, Container& windows, unsigned level) {
    if (level >= WINDOWS_NUM_INVALID) throw Error("invalid level id!! " + std::to_string(level));
    const ImagePtr palace = palace_.MakeImage();
    back.addChild(palace);
    for (const ImagePtr& window : OpenWindows(level)) windows.addChild(window);

    wall_.emplace(static_cast<int>(palace->width()), static_cast<int>(palace->height()));
    // Runs again whenever the texture reports its content lost. The palace comes first, since
    // erasing works on what is already drawn. The windows are made afresh, so the blend mode does
    // not reach those on show.
    const auto draw = [this, level] {
        wall_->draw(*palace_.MakeImage());
        for (const ImagePtr& opening : OpenWindows(level)) {
            opening->setBlend(Blend::erase);
            wall_->draw(*opening);
        }
    };
    draw();
    wall_->lost.listen(life_, draw);
    const auto wall = std::make_shared<Image>(wall_->texture());
    wall->setSmoothing(Smoothing::trilinear);
    front.addChild(wall);
}

void WitchPalace::Dispose() { wall_.reset(); }

std::vector<ImagePtr> WitchPalace::OpenWindows(unsigned level) const {
    std::vector<ImagePtr> open;
    const int palaceWidth = static_cast<int>(palace_.texture()->width());
    for (int column = 0; column < NUM_WINDOWS_IN_ROW; ++column) {
        for (int row = 0; row < NUM_WINDOWS_IN_COL; ++row) {
            // The table goes by row, level, column: level 0 reads .o. / o.o / .o. from the top,
            // four windows, and level 5 opens all nine.
            if (OPEN[row][level][column] != 'o') continue;
            const ImagePtr& window = open.emplace_back(window_.MakeImage());
            window->name = "window";
            window->touchable = false;
            window->setSmoothing(Smoothing::trilinear);
            const Point place = WindowPlace(column, row, palaceWidth, static_cast<int>(window->width()),
                                            static_cast<int>(window->height()));
            window->setPlace(place.x, place.y);
        }
    }
    return open;
}

// The gaps share what margins and windows leave. A palace of 768 with windows of 150 has 768 - 100
// - 450 = 218 to spare, so gaps of 109, and column 2 starts at 50 + 2 * 259 = 568. Windows that
// are too wide get no gap and run past the right margin.
Point WitchPalace::WindowPlace(int column, int row, int palaceWidth, int windowWidth, int windowHeight) {
    const int spare = palaceWidth - 2 * START_X - NUM_WINDOWS_IN_ROW * windowWidth;
    const int spaceX = std::max(0, spare / (NUM_WINDOWS_IN_ROW - 1));
    return {static_cast<double>(START_X + column * (spaceX + windowWidth)),
            static_cast<double>(START_Y + row * (SPACE_Y + windowHeight))};
}

}  // namespace game::witch
