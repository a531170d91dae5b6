#pragma once

#include <optional>

#include "engine/display/RenderTexture.h"
#include "framework/stage/needs/Needs.h"

namespace game::witch {

/// Makes three layers of one plain palace and one window. The openings are cut out of the front one in the
/// window's shape: whoever is in the middle layer shows only through them.
class WitchPalace {
public:
    static constexpr int NUM_WINDOWS_IN_ROW = 3, NUM_WINDOWS_IN_COL = 3;

    WitchPalace(Needs& needs, const std::string& folderPath);

    /// Fills empty layers, in palace pixels. The children of `windows` are the level's open ones.
    void PalaceSprites(Container& back, Container& front, Container& windows, unsigned level);
    void Dispose();  // the front wall

    static Point WindowPlace(int column, int row, int palaceWidth, int windowWidth, int windowHeight);

private:
    std::vector<ImagePtr> OpenWindows(unsigned level) const;

    const NeededPicture palace_, window_;
    std::optional<RenderTexture> wall_;
    Scope life_{nullptr};
};

}  // namespace game::witch
