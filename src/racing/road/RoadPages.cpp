/*
 * Builds a road's two pages from its XML, fills them with pictures and puts them on and off the
 * stage. The layouts and the sheet are ordered through `needs_` in the constructor and must be
 * loaded before AddPagesObjects, which fills the pages and stacks them. The sound is registered at
 * construction but played and stopped on its own.
 */
#include "racing/road/RoadPages.h"

#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

Xml PageLayout(const Xml& road, std::size_t index) {
    const auto layouts = road.children("page_positioner");
    if (index >= layouts.size()) throw Error("<" + road.name() + "> lacks two <page_positioner>");
    return layouts[index];
}

}  // namespace

// The pages take their layouts from `needs_`, so it must stay declared before them.
RoadPages::RoadPages(const Xml& xml)
    : page1_{needs_.Layout(PageLayout(xml, 0))}, page2_{needs_.Layout(PageLayout(xml, 1))} {
    if (xml.has("spritesheet_path")) sheet_ = needs_.Sheet(xml.attribute("spritesheet_path"));
    if (xml.has("bg_sound_effect"))
        backgroundSoundIndex_ = GameInfo::gloablGameInfo().soundMngr().AddXmlSound(
            Required(xml, "bg_sound_effect"), SoundMngr::GLOBAL_SCENE_ID);
}

void RoadPages::AddPagesObjects(Container& sprite) {
    for (Page* page : {&page1_, &page2_}) {
        Fill(*page);
        page->sprite->touchable = false;
        sprite.addChild(page->sprite);
    }
    page1().setPlace(0, 0);
    // One stage height up, so its lower edge meets the first page's upper edge.
    page2().setPlace(0, -GameInfo::gloablGameInfo().stage().stageHeight());
}

void RoadPages::Fill(Page& page) {
    page.positions.AddAssetsToSprite(*page.sprite);
    if (!sheet_) return;
    for (const std::string& name : page.positions.OrderedPositionNames()) {
        // What the layout has placed itself goes first. The road's own sheet fills the other
        // positions, with the picture of the same name if there is one.
        if (page.positions.GetObjectAtPosition(name)) continue;
        if (const TexturePtr texture = sheet_->atlas()->texture(name))
            page.positions.AssignObjectToSprite(name, std::make_shared<Image>(texture), *page.sprite);
    }
}

void RoadPages::RemovePagesObjects() {
    // Taking the pages away also ends the sound, so a race needn't do both.
    StopSoundEffect();
    for (Page* page : {&page1_, &page2_}) {
        page->positions.RemoveObjectsFromParent(true);
        page->sprite->removeChildren();
        page->sprite->removeFromParent();
    }
}

void RoadPages::PlaySoundEffect() {
    if (backgroundSoundIndex_ != NONE)
        bgSoundChannel_ = GameInfo::gloablGameInfo().soundMngr().PlaySound(backgroundSoundIndex_);
}

void RoadPages::StopSoundEffect() {
    // The member is emptied before the stop, so a second call finds nothing to do.
    if (const ChannelPtr channel = std::exchange(bgSoundChannel_, nullptr)) channel->stop();
}

}  // namespace game
