#include "framework/screens/selection/SectionsInfo.h"

#include "framework/base/utils/Required.h"
#include "framework/features/info/GameInfo.h"

namespace game {

namespace {

bool MayPromote(const Xml& list, GameInfo& gameInfo) {
    const ParentsControl* gate = gameInfo.parentsControl();
    if (!gameInfo.setting().isAdsEnabled() || (gate && gate->IsVelnorAdsControlled())) return false;
    return gameInfo.setting().gameInvokationCounter() > 1 ||
           list.attribute("is_enabled_on_installation") != "false";
}

}  // namespace

SectionsInfo::SectionsInfo(const Xml& sceneXml, GameInfo& gameInfo,
                           const ButtonClickTracker::Handler& sectionClickHandler) {
    const Xml own = sceneXml.child("app_sections");
    if (!own) throw Error("Missing app sections description!! " + Named(sceneXml) + " lacks <app_sections>");
    name_ = own.attribute("name");
    for (const Xml& section : own.children("section")) Insert({sectionClickHandler, section, false});

    const Xml promoted = sceneXml.child("velnor_ad_sections");
    if (!MayPromote(promoted, gameInfo)) return;
    for (const Xml& section : promoted.children("section")) Insert({sectionClickHandler, section, true});
}

/// Of equal priorities the later one comes first.
void SectionsInfo::Insert(const SectionInfoInput& input) {
    auto section = std::make_unique<SectionInfo>(input);
    if (Section(section->id())) throw Error("The section id should be unique!!! " + section->id());
    const auto place = std::ranges::lower_bound(sections_, section->priority(), {}, &SectionInfo::priority);
    sections_.insert(place, std::move(section));
}

std::vector<std::string> SectionsInfo::OrderedSections() const {
    std::vector<std::string> ids;
    for (const auto& section : sections_) {
        if (!section->isVelnorAd()) ids.push_back(section->id());
    }
    return ids;
}

SectionInfo* SectionsInfo::Section(const std::string& id) const {
    const auto found = std::ranges::find(sections_, id, &SectionInfo::id);
    return found == sections_.end() ? nullptr : found->get();
}

std::vector<DisplayPtr> SectionsInfo::InitSectionsSprites(Scene& scene) {
    std::vector<DisplayPtr> sprites;
    for (const auto& section : sections_) {
        section->InitSprite(scene);
        sprites.push_back(section->sprite());
    }
    return sprites;
}

void SectionsInfo::StartSectionsTracking() {
    for (const auto& section : sections_) section->StartSectionTracking();
}

void SectionsInfo::StopSectionsTracking() {
    for (const auto& section : sections_) section->StopSectionTracking();
}

void SectionsInfo::Dispose() {
    for (const auto& section : sections_) section->Dispose();
}

}  // namespace game
