#pragma once

#include <memory>
#include <optional>

#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// What every road is made of: two pages as high as the stage, one above the other, and perhaps a sound.
/// How they move is up to each race.
class RoadPages {
public:
    explicit RoadPages(const Xml& xml);  // two `page_positioner`s; `spritesheet_path`, `bg_sound_effect`
    virtual ~RoadPages() = default;

    Needs& needs() { return needs_; }
    virtual void AddPagesObjects(Container& sprite);
    virtual void RemovePagesObjects();

    void PlaySoundEffect();
    void StopSoundEffect();

protected:
    AtlasPtr OwnAtlas() const { return sheet_ ? sheet_->atlas() : nullptr; }
    Container& page1() const { return *page1_.sprite; }  // begins on the stage
    Container& page2() const { return *page2_.sprite; }  // begins above it

private:
    struct Page {
        AssetsPositionerInfo& positions;
        ContainerPtr sprite = std::make_shared<Container>();
    };
    void Fill(Page& page);

    Needs needs_;
    Page page1_, page2_;
    std::optional<NeededSheet> sheet_;
    unsigned backgroundSoundIndex_ = NONE;
    ChannelPtr bgSoundChannel_;
};

}  // namespace game
