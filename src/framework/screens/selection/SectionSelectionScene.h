#pragma once

#include <optional>

#include "framework/screens/scenes/AdScene.h"
#include "framework/screens/selection/PagesDots.h"
#include "framework/screens/selection/SectionsGridInfo.h"
#include "framework/screens/selection/SectionsInfo.h"

namespace game {

/// Pages of sections. A tap on one is the child's choice, and the game moves on; coming back, the child
/// finds the page that it left.
class SectionSelectionScene : public AdScene {
public:
    SectionSelectionScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo);

    std::vector<std::string> OrderedSections() const { return sections_->OrderedSections(); }

    void AddSceneObjects() override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;

protected:
    void Init() override;

    virtual void UpdateSectionsSprites() {}                // they are built, and not in the grid yet
    virtual unsigned UpdateCurrentPage() { return NONE; }  // to open; NONE: the one that was left
    virtual void SectionClicked(const DisplayPtr& obj);
    virtual void VelnorAdClicked(SectionInfo& /*section*/) {}
    std::function<void(unsigned pageIndex)> onCurrentPageIndexChangeHandler;

    SectionsInfo& sectionsInfo() const { return *sections_; }
    unsigned tableSize() const { return gridInfo_->gridSize(); }
    unsigned currentPageIndex() const { return grid_ ? grid_->GetCurrentPage() : pageLeft_; }
    unsigned ClickSoundIndex() const { return clickSound_; }
    void PlayClickSound();
    void ReportChoice(const SectionInfo& section) const;  // to analytics

private:
    Xml Needed(const char* child, const char* message) const;
    void AddGrid();
    void DisposeGrid();

    std::unique_ptr<SectionsInfo> sections_;
    std::optional<SectionsGridInfo> gridInfo_;
    std::optional<PagesDots> dots_;
    unsigned clickSound_ = 0;
    unsigned plate_ = NONE;  // in the scene's list

    std::shared_ptr<CardsGrid> grid_;
    unsigned pageLeft_ = 0;
};

}  // namespace game
