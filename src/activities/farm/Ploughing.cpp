/*
 * Lays hidden groove tiles over each row and uncovers them as the tractor passes. Ride moves the
 * tractor and calls Moved, which shows the tiles up to its left edge. When a row is left, the
 * remaining tiles are shown too.
 */
#include "activities/farm/Ploughing.h"

#include "activities/common/Placing.h"

namespace game::farm {

namespace {

constexpr double TRACTOR_SCALE = 0.6, TRACTOR_FPS = 8;
constexpr double FAR_ENOUGH_TO_LET_GO = 0.9;  // of the way to the right edge

}  // namespace

Ploughing::Ploughing(Field& field, NeededSound engine, std::function<void()> onDone)
    : Ride(field, std::move(onDone)), tileWidth_(field.sheet.MakeImage("groove")->width() * field.scaleY) {
    for (FarmingRowInfo& strip : field.rows) {
        strip.grooves = std::make_shared<Container>();
        field.ground->addChild(strip.grooves);
        // Tiles of 100 on a stage of 1024 make 11, the last one reaching past the edge.
        for (int i = 0; i * tileWidth_ < StageWidth(); ++i) {
            const ImagePtr tile = field.sheet.MakeImage("groove");
            tile->setScale(field.scaleY);
            tile->setPlace(i * tileWidth_, strip.y);
            tile->setVisible(false);
            strip.grooves->addChild(tile);
        }
    }
    const ClipPtr tractor = field.sheet.MakeClip("tractor_", TRACTOR_FPS);
    tractor->setScale(TRACTOR_SCALE * field.scaleY);
    field.clock.add(running_, *tractor);
    engine.PlayLoop(running_);
    Start(tractor);
}

bool Ploughing::IsThrough(bool isReleased) const {
    // With a stage of 1000, a tractor of 200 and tiles of 100, the way is 800: the row is done at
    // 750, or already at 720 if the finger lets go.
    const double way = StageWidth() - width();
    return machine().x() >= way - tileWidth_ / 2 ||
           (isReleased && machine().x() >= FAR_ENOUGH_TO_LET_GO * way);
}

void Ploughing::LeavesRow() { UncoverUpTo(StageWidth()); }

void Ploughing::UncoverUpTo(double x) const {
    // Visibility is worked out afresh for the whole row, so it does not depend on how far the last
    // move went.
    for (const DisplayPtr& tile : row().grooves->children()) tile->setVisible(tile->x() < x);
}

}  // namespace game::farm
