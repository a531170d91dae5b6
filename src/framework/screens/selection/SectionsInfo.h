#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/screens/selection/SectionInfo.h"

namespace game {

class GameInfo;

/// The sections of a scene in the order in which they are shown: its own (`app_sections`) and, where ads
/// may be shown, those that promote other apps (`velnor_ad_sections`).
class SectionsInfo {
public:
    SectionsInfo(const Xml& sceneXml, GameInfo& gameInfo,
                 const ButtonClickTracker::Handler& sectionClickHandler);

    const std::string& sectionsName() const { return name_; }
    unsigned numSections() const { return static_cast<unsigned>(sections_.size()); }
    std::vector<std::string> OrderedSections() const;   // the ids of its own
    SectionInfo* Section(const std::string& id) const;  // or none
    SectionInfo& SectionByIndex(unsigned index) const { return *sections_.at(index); }
    auto begin() const { return sections_.begin(); }
    auto end() const { return sections_.end(); }

    std::vector<DisplayPtr> InitSectionsSprites(Scene& scene);
    void StartSectionsTracking();
    void StopSectionsTracking();
    void Dispose();

private:
    void Insert(const SectionInfoInput& input);

    std::string name_;
    std::vector<std::unique_ptr<SectionInfo>> sections_;
};

}  // namespace game
