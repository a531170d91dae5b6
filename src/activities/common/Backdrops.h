#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/stage/needs/Needs.h"

namespace game {

/// Large pictures of which a child sees one at a time. They are loaded with the other needs, but take room on
/// the graphics side only while somebody keeps a texture made from them.
class Backdrops {
public:
    Backdrops(Needs& needs, const std::string& prefix, std::size_t count);  // PREFIX1.png, PREFIX2.png ...
    Backdrops(const Backdrops&) = delete;
    Backdrops& operator=(const Backdrops&) = delete;

    const std::vector<BitmapPtr>& pictures() const { return pictures_; }  // while they are loaded
    /// Of one of them, without a stall: it is decoded beside the game.
    void MakeTexture(Scope& scope, std::size_t index, const std::function<void(TexturePtr)>& ready) const;

    // The needs' side.
    void Load(Scope& scope, const std::function<void()>& onLoadComplete);
    void Unload() { pictures_.clear(); }

private:
    std::string Path(const std::string& file) const;

    std::vector<std::string> files_;
    std::vector<BitmapPtr> pictures_;
};

}  // namespace game
