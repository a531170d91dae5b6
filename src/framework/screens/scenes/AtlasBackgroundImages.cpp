#include "framework/screens/scenes/AtlasBackgroundImages.h"

#include "framework/base/state/GlobalGameInfo.h"
#include "framework/features/info/GameInfo.h"
#include "framework/stage/pictures/AtlasInfo.h"

namespace game {

AtlasBackgroundImages::AtlasBackgroundImages(std::shared_ptr<AtlasInfo> atlas, const Xml& xml)
    : atlas_(std::move(atlas)), hasBackground_(bool(xml.child("background"))) {
    if (hasBackground_) {
        const Stage& stage = GameInfo::gloablGameInfo().stage();
        const AssetDimensions whole(0, 0, stage.stageWidth(), stage.stageHeight());
        items_.emplace_back(Xml(), xml.child("background").attribute("name"), -1, &whole);
    }
    for (const Xml& partial : xml.children("partial_background")) items_.emplace_back(partial);
}

void AtlasBackgroundImages::AddSceneObjects() {
    Dispose();
    const AtlasPtr atlas = atlas_->Atlas();
    if (!atlas) return;
    for (AtlasItemInfo& item : items_) {
        const TexturePtr texture = atlas->texture(item.name);
        if (!texture) {
            FirebaseWrapper::LogError("Backgrounds", "Their sheet has no picture \"" + item.name + "\"");
            continue;
        }
        item.AssignTexture(texture);
        GameInfo::gloablGameInfo().stage().addChild(item.image());
    }
}

void AtlasBackgroundImages::Dispose() {
    for (AtlasItemInfo& item : items_) item.Dispose();
}

ImagePtr AtlasBackgroundImages::GetBackground(std::string_view name) const {
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [name](const AtlasItemInfo& item) { return item.name == name; });
    return found == items_.end() ? nullptr : found->image();
}

}  // namespace game
