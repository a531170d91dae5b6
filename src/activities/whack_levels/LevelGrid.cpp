#include "activities/whack_levels/LevelGrid.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "framework/stage/display/Display.h"

namespace game::whack_levels {

namespace {

constexpr double ROW_GAP = 25, NUMBER_TOP = 15, STAR_MARGIN = 10;  // design units

void AddStars(const NeededSheet& sheet, Container& tile, const Rect& face, int numStars) {
    for (int i = 0; i < STARS_NUM; ++i) {
        const ImagePtr star =
            sheet.MakeImage(i < numStars ? "Levels/level_star_full" : "Levels/level_star_empty");
        star->setScale((face.width / STARS_NUM - 2 * STAR_MARGIN) / star->width());
        const double arch = i == 1 ? 2 : 1.5;  // star heights above the margin
        star->setPlace(face.centre().x + (i - 1.5) * star->width(),
                       face.height - STAR_MARGIN - arch * star->height());
        tile.addChild(star);
    }
}

ContainerPtr LevelSprite(const NeededSheet& sheet, int levelNum, bool isOpened, int numStars) {
    const ContainerPtr tile = NamedContainer("level_" + std::to_string(levelNum + 1));
    tile->addChild(sheet.MakeImage("Levels/level_bg"));
    const Rect face = tile->bounds();
    if (isOpened) {
        const ContainerPtr number =
            Utils::Number2Image(std::to_string(levelNum + 1), sheet.textures("s_", 10));
        number->setScale(sheet.texture("s_0")->height() / number->height());
        number->setPlace(face.centre().x - number->width() / 2, NUMBER_TOP);
        tile->addChild(number);
        AddStars(sheet, *tile, face, numStars);
    } else {
        const ImagePtr lock = sheet.MakeImage("Levels/lock");
        CentreOn(*lock, face.centre());
        tile->addChild(lock);
    }
    return Scaled(tile);
}

}  // namespace

LevelGrid::LevelGrid(const NeededSheet& sheet, const LevelsManager& levels, double top, double bottom,
                     const std::function<void(const Level&)>& onLevelSelected) {
    const int cols = levels.cols();
    const double gapY = ROW_GAP * DesignScale();
    for (int num = 0; num < levels.GetNumLevels(); ++num) {
        const bool isOpened = num <= levels.GetCurrentLevel().num;
        const ContainerPtr tile = LevelSprite(sheet, num, isOpened, levels.numStars(num));
        const double gapX = (StageWidth() - cols * tile->width()) / (cols + 1);
        const int row = num / cols, col = num % cols;
        tile->setPlace(col * (tile->width() + gapX), row * (tile->height() + gapY));
        addChild(tile);
        if (isOpened)
            OnRelease(life(), *tile,
                      [onLevelSelected, level = levels.GetLevel(num)] { onLevelSelected(level); });
    }
    setScale(std::min(1.0, (bottom - top - gapY) / height()));
    CentreOn(*this, {StageWidth() / 2, (top + bottom) / 2});
}

}  // namespace game::whack_levels
