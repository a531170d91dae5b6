/*
 * Keeps the stands in a list from the bottom up, tests them for a landing and scrolls them. A
 * subclass supplies new stands through AddTile(). A scroll starts in JumperAboveMiddle(), takes
 * one step a frame in RunListener() and ends in Stop(). Layout() has to come first, because the
 * lookups fall back on the first stand of the list.
 */
#include "activities/jumper/stands/InfiniteTiles.h"

#include <algorithm>

#include "activities/jumper/Events.h"

namespace game::jumper {

InfiniteTiles::InfiniteTiles(JumperGameInfo& info) : info_(info), pool_(info) {
    // A plank that has fallen leaves the display but keeps its place in tiles_.
    sprite_->listenTo(TilesEvents::CRACKED_TILE_FINISHED, life_,
                      [](Event& event) { event.sender->removeFromParent(); });
}

InfiniteTiles::~InfiniteTiles() = default;

// With H 800, stands are added until the newest is at -800 or higher. AddTile() has to put a stand
// into tiles_, or this loop would not end.
void InfiniteTiles::Layout(Container& parent) {
    while (tiles_.empty() || tiles_.back()->y() > -info_.constants.H) AddTile();
    parent.addChild(sprite_);
}

void InfiniteTiles::Place(const TilePtr& tile, double x, double firstY, const TileOptions& options) {
    // Y grows downward, so a rise is subtracted: after a stand at 300, a YOffset of 80 gives 220.
    tile->setPlace(x, (tiles_.empty() ? firstY : tiles_.back()->y()) - options.YOffset);
    tile->JumpHeight = options.JumpHeight;
    sprite_->addChild(tile);
    tiles_.push_back(tile);
    if (options.MovingHorizontally) tile->MoveHorizontally();
}

// Landing

std::optional<InfiniteTiles::Landing> InfiniteTiles::FindLanding(Jumper& jumper) const {
    // The lowest hit wins, and stands above it are not tested. That matters because WillCollide()
    // can act by itself, as when it takes a coin.
    for (std::size_t i = 0; i < tiles_.size(); ++i) {
        if (tiles_[i]->IsFlying()) continue;
        const CollisionResult result = tiles_[i]->WillCollide(jumper);
        if (result != CollisionResult::NO_COLLISION) return Landing{i, tiles_[i], result};
    }
    return std::nullopt;
}

void InfiniteTiles::SendNewTileReached(const TilePtr& tile, const TilePtr& prevTile) const {
    const Value data = Value::map();
    data.set("tile", tile);
    data.set("prevTile", prevTile);
    sprite_->send(TilesEvents::NEW_TILE_REACHED, data);
}

TilePtr InfiniteTiles::GetNextUnreachedTile(const TilePtr& stand) const {
    const Constants& c = info_.constants;
    const auto isInReach = [&c](const TilePtr& tile) {
        return tile->IsSafe() && tile->y() >= c.CHARACTER_HEIGHT && tile->y() < c.H;
    };
    // A stand that is no longer in the list makes this search start at the end and find nothing,
    // so the wider searches below decide.
    auto found = std::find_if(std::ranges::find(tiles_, stand), tiles_.end(),
                              [&](const TilePtr& tile) { return !tile->Collided && isInReach(tile); });
    if (found == tiles_.end()) found = std::ranges::find_if(tiles_, isInReach);
    if (found == tiles_.end()) found = std::ranges::find_if(tiles_, &TileBase::IsSafe);
    return found == tiles_.end() ? tiles_.front() : *found;
}

TilePtr InfiniteTiles::GetNextTile(const TilePtr& stand) const {
    auto found = std::ranges::find(tiles_, stand);
    return found == tiles_.end() || ++found == tiles_.end() ? tiles_.front() : *found;
}

// Scrolling

void InfiniteTiles::JumperAboveMiddle(double heightToMove) {
    // With nothing to scroll, Stop() still runs, so that its events go out.
    heightToMove > 0 ? Run(heightToMove, info_.constants.MAX_DOWN_SPEED) : Stop();
}

void InfiniteTiles::Run(double height, double speed) {
    heightLeft_ = height;
    speed_ = speed;
    sprite_->send(TilesEvents::TILES_STARTED_MOVING);
    sprite_->frame.listen(scrolling_.anew(), [this] { RunListener(); });
}

void InfiniteTiles::RunListener() {
    if (isPaused_) return;
    if (heightLeft_ <= 0) return Stop();
    // The last step is not shortened: a height of 25 at speed 10 takes three steps and moves the
    // stands by 30.
    heightLeft_ -= speed_;
    // New stands are placed by the last one's y and then share this frame's step, so the gaps
    // hold.
    ReplaceLeavers();
    for (const TilePtr& tile : tiles_) tile->setY(tile->y() + speed_);
    Scrolled(speed_);
}

void InfiniteTiles::ReplaceLeavers() {
    const std::size_t count = tiles_.size();
    // Backwards, so that erasing one does not shift those still to be visited.
    for (std::size_t i = count; i-- > 0;) {
        const TilePtr tile = tiles_[i];
        // With H 800, a stand 30 high leaves once its y passes 790.
        if (tile->y() + tile->height() / 3 <= info_.constants.H) continue;
        tile->IsCracked() ? tile->dispose() : pool_.PutTile(tile);
        tile->removeFromParent();
        tiles_.erase(tiles_.begin() + static_cast<std::ptrdiff_t>(i));
    }
    while (tiles_.size() < count) AddTile();
}

void InfiniteTiles::Stop() {
    scrolling_.end();
    sprite_->send(TilesEvents::TILES_STOPPED_MOVING);
    if (!EndCarrying()) sprite_->send(JumperEvents::START);
}

}  // namespace game::jumper
