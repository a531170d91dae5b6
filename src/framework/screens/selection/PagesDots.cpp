#include "framework/screens/selection/PagesDots.h"

#include "framework/screens/scenes/Scene.h"

namespace game {

PagesDots::PagesDots(const Xml& xml, Scene& scene)
    : scene_(scene), picture_(xml), startPageIndex_(xml.natural("start_page_index")) {}

void PagesDots::AddImage(unsigned pageIndex) {
    Dispose();
    const std::string name = picture_.name + std::to_string(pageIndex + startPageIndex_);
    const TexturePtr texture = scene_.AtlasTextureFromName(picture_.atlasId, name);
    if (!texture) return;
    picture_.AssignTexture(texture);
    picture_.image()->name = name;
    picture_.image()->touchable = false;
    scene_.gameInfo().gameStage().addChild(picture_.image());
}

}  // namespace game
