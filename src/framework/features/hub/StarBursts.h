#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

/// Clips of stars, of which one by chance plays once over an object. This app has no `stars_spritesheet`.
class StarBursts {
public:
    explicit StarBursts(const Xml& starsSpritesheet);

    void Load(Scope& scope, std::function<void()> onComplete);
    void Unload();

    void PlayAt(const DisplayObject& object);

private:
    void MakeClips();

    std::unique_ptr<AtlasLoader> sheet_;  // or none
    const std::string prefixes_;
    std::vector<ClipPtr> clips_;
    Scope life_{nullptr};
};

}  // namespace game
