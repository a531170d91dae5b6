#include "activities/common/Backdrops.h"

#include "framework/state/GameInfo.h"

namespace game {

Backdrops::Backdrops(Needs& needs, const std::string& prefix, std::size_t count) {
    for (std::size_t n = 1; n <= count; ++n) files_.push_back(prefix + std::to_string(n) + ".png");
    if (count > 0) needs.Other(*this);
}

void Backdrops::Load(Scope& scope, const std::function<void()>& onLoadComplete) {
    // Read and tried, but not kept decoded: that is worth a hundred megabytes.
    const auto decode = [](const Bytes& file) {
        const BitmapPtr picture = Bitmap::decode(file);
        if (picture) picture->rest();
        return picture;
    };
    const std::string folder = GameInfo::gloablGameInfo().assets().globalAssetsPath() + "/";
    for (const std::string& file : files_) {
        Loop::current().files().read<BitmapPtr>(
            scope, Folder::application, folder + file, decode,
            [this, file, onLoadComplete](BitmapPtr picture) {
                if (!picture) throw Error(file + " can't be loaded");
                pictures_.push_back(
                    std::move(picture));  // reads end in the order in which they were asked for
                if (pictures_.size() == files_.size()) onLoadComplete();
            });
    }
}

}  // namespace game
