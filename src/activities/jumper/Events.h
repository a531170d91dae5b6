#pragma once

namespace game::jumper {

// The pieces of a game send these up to the stage, where the others listen.

namespace GamePlayEvents {
inline constexpr const char* GAME_OVER = "game_over";
inline constexpr const char* CHARACTER_TOUCHED_SPIKE = "character_touched_spike";
}  // namespace GamePlayEvents

namespace TilesEvents {
inline constexpr const char* TILES_STARTED_MOVING = "tiles_started_moving";
inline constexpr const char* TILES_STOPPED_MOVING = "tiles_stopped_moving";
inline constexpr const char* TILES_JUMPER_COLLISION = "tiles_collided";  // {shouldBeDizzy}
inline constexpr const char* TILE_ADDED = "tile_added";
inline constexpr const char* NEW_TILE_REACHED = "new_tile_reached";  // {tile}, in levels also {prevTile}
inline constexpr const char* CRACKED_TILE_FINISHED = "cracked_tile_finished";  // {tile}
inline constexpr const char* COIN_COLLECTED = "coin_collected";                // {tile}
}  // namespace TilesEvents

namespace JumperEvents {
inline constexpr const char* JUMP = "jumper_jumped";
inline constexpr const char* START = "jumper_start";  // a scroll is over: the character falls
}  // namespace JumperEvents

}  // namespace game::jumper
