#pragma once

namespace engine {
class DisplayObject;
struct Touch;
}  // namespace engine

namespace game {

/// Keeps a dragged object above a showing ad banner.
void AvoidBannerOverlapping(engine::DisplayObject& object, const engine::Touch& touch);

}  // namespace game
