#pragma once

#include "activities/jumper/stands/TilesPool.h"

namespace game::jumper {

/// The stands of one game. It finds where the character lands, and scrolls: what leaves at the bottom is
/// replaced at the top, so the climb never ends.
class InfiniteTiles {
public:
    virtual ~InfiniteTiles();

    void Layout(Container& parent);  // fills the stage, and as much again above it

    virtual bool JumperMovedDown() = 0;  // true: it has landed
    void JumperAboveMiddle(double heightToMove);

    const std::vector<TilePtr>& tiles() const { return tiles_; }  // the lowest first
    /// The first safe stand on the screen, from this one on, that was not landed on; else the lowest safe
    /// one.
    TilePtr GetNextUnreachedTile(const TilePtr& stand) const;
    TilePtr GetNextTile(const TilePtr& stand) const;  // after the last, the first

    // Of the scroll: stands slide on.
    void Pause() { isPaused_ = true; }
    void Resume() { isPaused_ = false; }

protected:
    struct Landing {
        std::size_t index;
        TilePtr stand;
        CollisionResult result;
    };

    explicit InfiniteTiles(JumperGameInfo& info);

    virtual void AddTile() = 0;
    virtual void Scrolled(double way) = 0;        // one frame's
    virtual bool EndCarrying() { return false; }  // true: the character rode with this scroll

    void Place(const TilePtr& tile, double x, double firstY, const TileOptions& options);
    std::optional<Landing> FindLanding(Jumper& jumper) const;
    void SendNewTileReached(const TilePtr& tile, const TilePtr& prevTile = nullptr) const;
    void Run(double height, double speed);

    JumperGameInfo& info_;
    const ContainerPtr sprite_ = std::make_shared<Container>();
    TilesPool pool_;
    std::vector<TilePtr> tiles_;
    double heightLeft_ = -1;

private:
    void RunListener();
    void ReplaceLeavers();
    void Stop();

    double speed_ = 1;
    bool isPaused_ = false;
    Scope life_{nullptr}, scrolling_{&life_};
};

}  // namespace game::jumper
