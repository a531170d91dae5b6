#pragma once

namespace game {

class GameBase;

/// Each kind has a board of its own in the gifts scene.
enum class GiftKind { stickers, awards, animatedStickers };

/// What a gallery's button does after its click: reports it, and opens the gifts scene only to be looked at.
void OpenGallery(GameBase& game, GiftKind kind, bool pushScene = true);

}  // namespace game
