/*
 * Builds the screen on which a level is chosen, stacked from back to front: background, scenery,
 * tiles, star total, top bar and the leaping figure. ShowTiles must run before ShowTotal, which
 * looks up the first tile to find its own height. Progress is read from NewFisherInfo during
 * construction, so a map shows the state at that moment and has to be built anew to show later
 * wins. Taps and the leap timer hang on life_, which Close ends.
 */
#include "activities/fishing/LevelMap.h"

#include "activities/common/NamedContainer.h"
#include "activities/common/Placing.h"
#include "activities/common/Taps.h"
#include "activities/common/corners/TopBar.h"
#include "activities/fishing/NewFisherInfo.h"
#include "activities/fishing/StarsInfo.h"
#include "framework/base/utils/Names.h"
#include "framework/base/utils/Random.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"

namespace game::fishing {

namespace {

constexpr int DOLPHIN = 29;
constexpr double LEAP_PERIOD_MS = 4500, LEAP_SPEED = 0.8;

constexpr double TILE_ASPECT = 1.064, TILE_PADDING = 0.1;    // of a cell's width
constexpr double STARS_LEFT = 15, STARS_BOTTOM = 14.0 / 15;  // design units; of a tile's height

// A fixed text that does not follow the rows and columns of the setup, so it has to be changed
// along with the number of levels.
constexpr const char* ALL_STARS = "45";
constexpr double TOTAL_Y = 104;  // design units, its middle; higher where the tiles begin higher
constexpr double WON_AT = 0.42, ALL_AT = 0.785;  // the numbers' middles, of its width

// Level 3 gives "1lvl_3". The grid is asked for a tile's place by this name, and ShowTotal finds
// the first tile by it, so it must keep matching the grid's objName.
std::string NameOf(int level) { return "1lvl_" + std::to_string(level); }

/// A tile: its number, or a lock, and the stars that were won on it.
ContainerPtr LevelUnit(const Kit& kit, int level, bool opened) {
    // Where the sheet has no "lvl_locked", a closed level stands on the open ground and only the
    // lock tells it apart.
    const ImagePtr ground = kit.MakeImage(opened || !kit.sheet.has("lvl_locked") ? "lvl_1" : "lvl_locked");
    const ImagePtr sign = kit.MakeImage(opened ? "l_" + std::to_string(level) : "lock");
    const auto stars = std::make_shared<StarsInfo>(kit, NewFisherInfo::GetRank(level), "star_1");
    CentreOn(*sign, ground->bounds().centre());
    // Sets the top so that the stars' lower edge lies at 14/15 of the ground: with a ground 150
    // high and stars 30 high, the top is 140 - 30 = 110.
    stars->setPlace(STARS_LEFT * DesignScale(), STARS_BOTTOM * ground->height() - stars->height());

    const ContainerPtr tile = NamedContainer(NameOf(level));
    tile->addChild(ground);
    tile->addChild(sign);
    tile->addChild(stars);
    return tile;
}

}  // namespace

LevelMap::LevelMap(const Kit& kit, Clock& clock, Container& parent, const Setup& setup)
    : kit_(kit), dolphin_(kit.MakeFigure(DOLPHIN)), leaps_(Loop::current().time(), LEAP_PERIOD_MS) {
    layer_->name = "level_map";
    parent.addChild(layer_);
    layer_->addChild(OverStage(kit.mapBackground.MakeImage()));
    kit.mapScenery.Show(clock, life_, *layer_);
    ShowTiles(setup);
    ShowTotal();
    TopBar::Show(life_, *layer_, kit.sheet.texture("back_btn"), setup.onBack, false);

    dolphin_->name = "dolphin";
    // It is added last and so lies over the tiles and the back button; if it took touches, it
    // could catch their taps.
    dolphin_->touchable = false;
    dolphin_->setY(StageHeight());  // at rest it lies below its origin
    layer_->addChild(dolphin_);
    leaps_.ticked.listen(life_, [this] { Leap(); });
    leaps_.start(life_);
}

void LevelMap::ShowTiles(const Setup& setup) {
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    const int levels = setup.rows * setup.columns;
    // Only the number of entries matters here: levels 1 to that number are open. The list is never
    // empty, so a new player finds level 1 open.
    const auto opened = std::ssize(NewFisherInfo::GetOpenedLevels());
    // One column and one row more than needed leave a margin around the grid. With 5 columns and 3
    // rows on a stage of 1000 by 700, the cell is min(1000 / 6, 700 / 4) = 166.7, the padding
    // 16.7, and a tile 150 by 160.7.
    const double cell = std::min(StageWidth() / (setup.columns + 1), StageHeight() / (setup.rows + 1));
    const double padding = TILE_PADDING * cell;
    const auto grid = AssetsPositionerInfo::CreateEmptyPostioner(1, 1)->GenerateFullPageGridPositioner(
        {.rows = setup.rows,
         .numObjects = levels,
         .scaleX = info.scaleX(),
         .scaleY = info.scaleY(),
         .imageWidth = cell - padding,
         .imageHeight = TILE_ASPECT * cell - padding,
         .padding = padding,
         .center = true,
         .objName = "1lvl"});

    for (int level = 1; level <= levels; ++level) {
        const ContainerPtr tile = LevelUnit(kit_, level, level <= opened);
        grid->GetAssetPosition(tile->name)->Fit(*tile, {.fill = false});
        layer_->addChild(tile);
        // Closed tiles listen too, so that a tap on them is answered with a sound. The open ones
        // hold their own copy of onLevel, because setup is only a reference lent to the
        // constructor.
        if (level <= opened)
            OnTap(life_, tile, [level, onLevel = setup.onLevel] { onLevel(level); });
        else
            OnTap(life_, tile, [] { GameInfo::gloablGameInfo().soundMngr().PlayIncorrectSound(); });
    }
}

void LevelMap::ShowTotal() {
    const ImagePtr frame = kit_.MakeImage("total_stars");
    const double tilesTop = layer_->childNamed(NameOf(1))->bounds().y;
    // The smaller middle wins, so the frame's lower edge does not reach below the top of the first
    // tile. With scaleY 1, tiles from 120 and a frame 60 high, it is min(104, 90) = 90; with tiles
    // from 150 it stays at 104.
    CentreOn(*frame, {StageWidth() / 2, std::min(TOTAL_Y * GameInfo::gloablGameInfo().scaleY(),
                                                 tilesTop - frame->height() / 2)});
    layer_->addChild(frame);
    // The numbers are placed in the layer, not in the frame, hence the frame's own x is added: for
    // a frame at 100 and 200 wide, the middles come to 184 and 257.
    const auto show = [this, box = frame->bounds()](const char* name, const std::string& digits, double at) {
        const DisplayPtr number = kit_.MakeNumber(digits);
        number->name = name;
        CentreOn(*number, {box.x + at * box.width, box.centre().y});
        layer_->addChild(number);
    };
    show("rank_current", Utils::AddLeadingZero(NewFisherInfo::GetTotalRank(), 2), WON_AT);
    show("rank_total", ALL_STARS, ALL_AT);
}

// Negating scaleX turns the figure round for each leap while its size stays. The sound is held in
// splash_ so that Close can let go of it.
void LevelMap::Leap() {
    dolphin_->setScaleX(-dolphin_->scaleX());
    dolphin_->setX(Utils::RandomRange(0, StageWidth()));
    dolphin_->PlayAnimation("animtion0", 1, LEAP_SPEED);
    splash_ = kit_.leap.Play();
}

// life_ ends first, so that no tick or tap reaches a layer that is already disposed.
void LevelMap::Close() {
    life_.end();
    splash_ = {};
    layer_->dispose();
}

}  // namespace game::fishing
