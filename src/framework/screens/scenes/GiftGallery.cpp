#include "framework/screens/scenes/GiftGallery.h"

#include "framework/screens/scenes/GameBase.h"

namespace game {

void OpenGallery(GameBase& game, GiftKind kind, bool pushScene) {
    using namespace GlobalVariables;
    constexpr const char* BUTTONS[] = {"stickers_gallery", "awards_gallery", "animated_stickers_gallery"};
    GameInfo& info = GameInfo::Instance();
    info.analyticsWrapper().LogEvent("button", {{"id", BUTTONS[static_cast<int>(kind)]}});

    Dictionary& globals = info.Globals();
    globals[GIFT_GALLERY_MODE_ENABLED] = "true";
    globals[STICKERS_GIFT_MODE_ENABLED] = kind == GiftKind::stickers ? "true" : "false";
    // It outlasts the visit, and so decides what is given next when that is no sticker.
    if (kind != GiftKind::stickers) {
        globals[ANIMATED_STICKERS_GIFT_MODE_ENABLED] = kind == GiftKind::animatedStickers ? "true" : "false";
    }
    game.LoadScene(game.giftsSceneId(), pushScene);
}

}  // namespace game
