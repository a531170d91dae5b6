#pragma once

#include "activities/witch/WindowInfo.h"
#include "framework/stage/needs/Needs.h"

namespace game::witch {

/// Makes three layers of one plain palace and one window. The openings are cut out of the front one in the
/// window's shape: whoever is in the middle layer shows only through them.
class WitchPalace {
public:
    static constexpr int NUM_WINDOWS_IN_ROW = 3, NUM_WINDOWS_IN_COL = 3;

    WitchPalace(Needs& needs, const std::string& folderPath);

    void CutWindows();  // once its pictures are loaded
    /// Fills empty layers, in palace pixels. The children of `windows` are the level's open ones.
    void PalaceSprites(Container& back, Container& front, Container& windows, unsigned level);
    void Dispose();  // what it has cut

    static Point WindowPlace(int column, int row, int palaceWidth, int windowWidth, int windowHeight);

private:
    const NeededPicture palace_, window_;
    BitmapPtr front_;
    std::vector<WindowInfo> windows_;  // column by column
};

}  // namespace game::witch
