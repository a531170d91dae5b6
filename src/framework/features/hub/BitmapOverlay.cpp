#include "framework/features/hub/BitmapOverlay.h"

#include "engine/display/RenderTexture.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/display/Display.h"

namespace game {

void BitmapOverlay::Add() {
    Remove();
    GlobalGameInfo& info = GameInfo::gloablGameInfo();
    try {
        still_ = std::make_shared<Image>(Texture::from(pictureOf(info.stage())));
        still_->name = "bitmap_overlay";
        info.stage().over().addChild(still_);
    } catch (const std::exception& error) {
        info.ReportEvent(std::string("AddBitmapOverlay:") + error.what());
    }
}

void BitmapOverlay::Remove() {
    if (still_) Utils::Destroy(std::exchange(still_, nullptr), true);
}

}  // namespace game
