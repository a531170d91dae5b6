#pragma once

#include "tests/support/RealApp.h"

/// A studio at its largest: on a tall phone, with six photos in its gallery.
namespace support {

inline engine::Device TallPhone() {
    return {.manufacturer = "android", .stageWidth = 1080, .stageHeight = 2340};
}

inline void FillAlbum(RealApp& app, const std::string& gallery, int side) {
    const engine::Bytes png = engine::Bitmap(side, side).png();
    for (int n = 0; n < 6; ++n) {
        const std::string file = "assets/global/" + gallery + "/" + std::to_string(n) + ".png";
        app.loop.files().write(engine::Folder::storage, file, png);
    }
}

/// Ends the running game, and tells how many megabytes of textures went with it. Mipmaps are not counted.
inline double MegabytesGivenBack(RealApp& app) {
    const double before = engine::Texture::bytes();
    auto& game = app.game<game::AnimationInterface>();
    game.StopAnimation();
    game.Unload();
    return (before - engine::Texture::bytes()) / 1e6;
}

}  // namespace support
