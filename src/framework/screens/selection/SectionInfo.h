#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

class Scene;

/// What stands between a tap on a section and its opening.
struct EntryType {
    enum : unsigned { NOTHING, NEW, VIDEO, VIDEO_COST, AD };
    static unsigned GetType(std::string_view text);  // in lower case
};

/// What a section is built from.
struct SectionInfoInput {
    ButtonClickTracker::Handler clickHandler;
    Xml sectionXml;
    bool isVelnorAd;  // it promotes another app
};

/// One card of a section scene: a picture of the scene's sheets, perhaps with more pictures on it.
class SectionInfo {
public:
    explicit SectionInfo(const SectionInfoInput& input);

    const std::string& id() const { return sprite_->name; }
    unsigned priority() const { return priority_; }  // the lowest comes first
    bool isVelnorAd() const { return isVelnorAd_; }
    const AtlasItemInfo& atlasItemInfo() const { return picture_; }

    struct Badge {
        std::string spritesheet, texture;
    };
    unsigned entryType() const { return entryType_; }
    const std::string& EntrySpritesheet() const { return entrySpritesheet_; }  // "": none
    unsigned Cost() const { return cost_; }                                    // coins
    std::optional<Badge> CostInfo() const;

    const ContainerPtr& sprite() const { return sprite_; }  // named by the id; the picture comes first in it
    void InitSprite(Scene& scene);                          // anew at every visit
    void Dispose();

    ButtonClickTracker& sectionClickTracker() { return tap_; }
    void StartSectionTracking() { tap_.StartTracking(sprite_); }
    void StopSectionTracking() { tap_.StopTracking(); }

private:
    const unsigned priority_, cost_;
    const bool isVelnorAd_;
    unsigned entryType_ = EntryType::NOTHING;
    std::string entrySpritesheet_, costInfo_;

    AtlasItemInfo picture_;
    std::vector<AtlasItemInfo> innerPictures_;
    const ContainerPtr sprite_ = std::make_shared<Container>();
    ButtonClickTracker tap_;
};

}  // namespace game
