#include "activities/common/Backdrops.h"

#include "framework/features/info/GameInfo.h"

namespace game {

Backdrops::Backdrops(Needs& needs, const std::string& prefix, std::size_t count) {
    for (std::size_t n = 1; n <= count; ++n) files_.push_back(prefix + std::to_string(n) + ".png");
    if (count > 0) needs.Other(*this);
}

std::string Backdrops::Path(const std::string& file) const {
    return GameInfo::gloablGameInfo().assets().globalAssetsPath() + "/" + file;
}

void Backdrops::Load(Scope& scope, const std::function<void()>& onLoadComplete) {
    // All are tried, but none stays decoded: that would be forty megabytes.
    const auto decode = [](const Bytes& bytes) {
        const BitmapPtr picture = Bitmap::decode(bytes);
        if (picture) picture->rest();
        return picture;
    };
    // Reads end in the order in which they were asked for.
    for (const std::string& file : files_) {
        const auto take = [this, file, onLoadComplete](BitmapPtr picture) {
            if (!picture) throw Error(file + " can't be loaded");
            pictures_.push_back(std::move(picture));
            if (pictures_.size() == files_.size()) onLoadComplete();
        };
        Loop::current().files().read<BitmapPtr>(scope, Folder::application, Path(file), decode, take);
    }
}

void Backdrops::MakeTexture(Scope& scope, std::size_t index,
                            const std::function<void(TexturePtr)>& ready) const {
    Loop::current().files().picture(scope, Folder::application, Path(files_.at(index)),
                                    [life = &scope, ready](const BitmapPtr& picture) {
                                        if (picture) Texture::load(*life, picture, ready);
                                    });
}

}  // namespace game
