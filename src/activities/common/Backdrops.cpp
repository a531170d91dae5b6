#include "activities/common/Backdrops.h"

#include "framework/state/GameInfo.h"

namespace game {

Backdrops::Backdrops(Needs& needs, const std::string& prefix, std::size_t count) {
    for (std::size_t n = 1; n <= count; ++n) {
        const std::string file = prefix + std::to_string(n) + ".png";
        needs.Other([this, file](Scope& scope, const auto& done) { Load(scope, file, done); },
                    [this] { pictures_.clear(); });
    }
}

void Backdrops::Load(Scope& scope, const std::string& file, const std::function<void()>& onLoadComplete) {
    const std::string path = GameInfo::gloablGameInfo().assets().globalAssetsPath() + "/" + file;
    Loop::current().files().picture(scope, Folder::application, path,
                                    [this, path, onLoadComplete](const BitmapPtr& picture) {
                                        if (!picture) throw Error(path + " can't be loaded");
                                        picture->rest();
                                        pictures_.push_back(picture);
                                        onLoadComplete();
                                    });
}

}  // namespace game
