/*
 * Reads a list of files by their endings into three maps and reports once when the last has ended,
 * well or badly. Each reader counts itself off through Ended(); a picture that failed shows up as
 * null from texture(), and the owner decides whether it can do without.
 */
#include "framework/app/splash/SplashFiles.h"

namespace game {

SplashFiles::SplashFiles(std::string folder, const std::vector<std::string>& files,
                         std::function<void()> onLoaded)
    : folder_(std::move(folder)), onLoaded_(std::move(onLoaded)), left_(files.size()) {
    // left_ holds the full count before the first read, so an early answer can't end the list too
    // soon; an empty list is never reported.
    for (const std::string& file : files) Read(file);
}

void SplashFiles::Read(const std::string& file) {
    Loop& loop = Loop::current();
    const std::string path = folder_ + "/" + file;
    if (file.ends_with(".mp3")) {
        sounds_[file] = loop.sounds().sound(Folder::application, path);
        sounds_[file]->load(loading_, [this] { Ended(); });
    } else if (file.ends_with(".xml")) {
        const auto parse = [](const Bytes& bytes) {
            return Xml::parse(std::string(bytes.begin(), bytes.end()));
        };
        loop.files().read<Xml>(loading_, Folder::application, path, parse, [this, file](const Xml& list) {
            if (list) lists_[file] = list;
            Ended();
        });
    } else {
        loop.files().picture(loading_, Folder::application, path, [this, file](BitmapPtr picture) {
            // Each way out has to reach Ended() exactly once, or onLoaded_ comes early or not at
            // all.
            if (!picture) return Ended();
            Texture::load(loading_, std::move(picture), [this, file](TexturePtr texture) {
                pictures_[file] = std::move(texture);
                Ended();
            });
        });
    }
}

void SplashFiles::Ended() {
    // loaded() is already true inside onLoaded_.
    if (--left_ == 0) onLoaded_();
}

TexturePtr SplashFiles::texture(const std::string& file) const {
    const auto found = pictures_.find(file);
    return found == pictures_.end() ? nullptr : found->second;
}

AtlasPtr SplashFiles::MakeAtlas(const std::string& name) const {
    const TexturePtr picture = texture(name + ".png");
    const auto list = lists_.find(name + ".xml");
    return picture && list != lists_.end() ? std::make_shared<Atlas>(picture, list->second) : nullptr;
}

ChannelPtr SplashFiles::Play(const std::string& file) const {
    const auto found = sounds_.find(file);
    return found == sounds_.end() ? nullptr : found->second->play();
}

void SplashFiles::Unload() {
    // First, so that no late answer fills the maps again; users of the textures must be off the
    // stage by now.
    loading_.end();
    for (const auto& [file, picture] : pictures_) picture->release();
    pictures_.clear();
    sounds_.clear();
}

}  // namespace game
