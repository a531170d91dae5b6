/*
 * Registers the picture and the list of each sheet, loads them, and cuts clips and images from the
 * atlases that result. The constructor only registers; Load must have completed before CreateMovie
 * finds any frames. Whatever is created is also kept here, so that DisposeMovies and Unload can
 * dispose it.
 */
#include "framework/stage/animation/MovieXml.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/base/utils/Required.h"

namespace game {

MovieXml::MovieXml(const Xml& xml, unsigned sceneId)
    : id_(xml.attribute("id")), prefix_(xml.attribute("prefix")), fps_(xml.number("fps")) {
    const std::string path = RequiredText(xml, "path");
    const int sheets = xml.has("num_spritesheets") ? std::max(xml.whole("num_spritesheets"), 1) : 1;
    // With path "meteors/sky", two sheets give "meteors/sky0" and "meteors/sky1", while one gives
    // "meteors/sky". A count below 1 is taken as 1, so there is at least one sheet.
    for (int sheet = 0; sheet < sheets; ++sheet) AddSheet(path + (sheets == 1 ? "" : std::to_string(sheet)));

    GlobalGameInfo& info = GlobalGameInfo::Instance();
    dim_.InitFromXml(xml, info.scaleX(), info.scaleX(), info.stage());  // the width decides for both axes
    if (const Xml sound = xml.child("sound")) {
        sound_ = info.soundMngr().AddXmlSound(sound, sceneId);
        soundFrame_ = sound.whole("sound_image_index");
    }
}

void MovieXml::AddSheet(const std::string& path) {
    Assets& assets = GlobalGameInfo::Instance().assets();
    const AssetPtr picture = assets.Asset(assets.AddAsset(path + ".png", false, nullptr, false, false));
    const AssetPtr list = assets.Asset(assets.AddAsset(path + ".xml"));
    files_.push_back({picture, assets.globalAssetsPath()});
    files_.push_back({list, assets.globalAssetsPath()});
    sheets_.push_back(std::make_unique<SheetAtlas>(picture, list));
}

void MovieXml::Load(Scope& scope, std::function<void()> onLoadComplete) {
    loader_.Close();
    // The scope is kept by its address for the second stage, so it must outlive the loading of the
    // files.
    loader_ = AssetsLoader(scope, files_, [this, life = &scope, onLoadComplete] {
        // The sheets share one countdown: with two it goes 2, 1, 0, and the last to finish makes
        // the call, in whatever order they do. The callback is called unchecked and must not be
        // empty.
        const auto left = std::make_shared<std::size_t>(sheets_.size());
        for (const auto& sheet : sheets_)
            sheet->Load(*life, [left, onLoadComplete] {
                if (--*left == 0) onLoadComplete();
            });
    });
}

ClipPtr MovieXml::CreateMovie(const std::optional<std::string>& prefix, double fps) {
    // Only an absent prefix falls back to the element's; an empty string that is given is used as
    // it is.
    const std::string wanted = prefix.value_or(prefix_);
    std::vector<TexturePtr> frames;
    for (const auto& sheet : sheets_) {
        const AtlasPtr atlas = sheet->Atlas();
        if (!atlas) continue;
        // Frames follow the order of the sheets, so an animation may run on from one sheet into
        // the next.
        for (const TexturePtr& frame : atlas->textures(wanted)) frames.push_back(frame);
    }
    if (frames.empty())
        throw Error(Named(dim_.xml()) + " has no pictures " + wanted + "* in " +
                    dim_.xml().attribute("path"));
    const auto movie = std::make_shared<Clip>(std::move(frames), fps > 0 ? fps : fps_);
    dim_.InitDisplayObjectDims(*movie);
    if (sound_ != NONE)
        movie->setFrameSound(soundFrame_,
                             [sound = sound_] { GlobalGameInfo::Instance().soundMngr().PlaySound(sound); });
    return movies_.emplace_back(movie);
}

ImagePtr MovieXml::CreateImage(std::string_view name) {
    for (const auto& sheet : sheets_) {
        const AtlasPtr atlas = sheet->Atlas();
        if (const TexturePtr texture = atlas ? atlas->texture(name) : nullptr)
            return images_.emplace_back(std::make_shared<Image>(texture));
    }
    return nullptr;
}

void MovieXml::DisposeMovies() {
    // The list is emptied before the loop, so no clip is disposed twice if this is called again
    // meanwhile.
    for (const ClipPtr& movie : std::exchange(movies_, {})) {
        movie->stop();
        movie->dispose();
    }
}

void MovieXml::Unload() {
    loader_.Close();
    // Clips and images go before the sheets and files whose textures they show.
    DisposeMovies();
    for (const ImagePtr& image : std::exchange(images_, {})) image->dispose();
    for (const auto& sheet : sheets_) sheet->Release();
    for (const AssetLoadInfo& file : files_) file.asset->Unload();
}

}  // namespace game
