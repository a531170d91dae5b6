#include "framework/screens/selection/SectionSelectionScene.h"

#include "framework/screens/scenes/GameBase.h"
#include "framework/screens/selection/CardParts.h"

namespace game {

SectionSelectionScene::SectionSelectionScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo)
    : AdScene(id, xml, game, gameInfo) {}

void SectionSelectionScene::Init() {
    AdScene::Init();
    clickSound_ = gameInfo().soundMngr().AddXmlSound(Needed("click_sound", "Missing Sections Click Sound"),
                                                     virtualSceneId());
    sections_ = std::make_unique<SectionsInfo>(xml(), gameInfo(),
                                               [this](const DisplayPtr& obj) { SectionClicked(obj); });
    gridInfo_.emplace(Needed("grid", "Missing Sections Grid Info"), isAdBannerEnabled_);
    if (gridInfo_->bgAssetIndex() != NONE) {
        plate_ = AddSceneAsset(SceneAssetInfo(gridInfo_->bgAssetIndex()), false);
    }
    if (const Xml dots = xml().child("page_dots")) dots_.emplace(dots, *this);
}

Xml SectionSelectionScene::Needed(const char* child, const char* message) const {
    const Xml found = xml().child(child);
    if (!found) throw Error(message);
    return found;
}

void SectionSelectionScene::AddSceneObjects() {
    AdScene::AddSceneObjects();
    AddGrid();
    ReorderAssets();
    if (currentLoad() > 1 && !interstitialWasShown()) RateWrapper::instance().Show(true);
}

void SectionSelectionScene::AddGrid() {
    DisposeGrid();  // first: it would take the new cards with it
    std::vector<DisplayPtr> cards = sections_->InitSectionsSprites(*this);
    UpdateSectionsSprites();
    const ImagePtr plate = plate_ == NONE ? nullptr : image(plate_);
    const unsigned page = UpdateCurrentPage();

    grid_ = gridInfo_->InstantiateGrid(std::move(cards), plate);
    if (isBannerAvailable() || gridInfo_->isFullTouchScreenDisabled())
        grid_->DisableFullScreenTouchTracking();
    grid_->onCurrentPageIndexChange = onCurrentPageIndexChangeHandler;
    grid_->SetCurrentPage(page == NONE ? pageLeft_ : page);
    grid_->pagesDots(dots_ ? &*dots_ : nullptr);
    ShowGrid(grid_, plate);
}

void SectionSelectionScene::AddEventsListners() {
    AdScene::AddEventsListners();
    sections_->StartSectionsTracking();
    if (grid_) grid_->AddEventsListener();
}

void SectionSelectionScene::RemoveEventsListners() {
    AdScene::RemoveEventsListners();
    sections_->StopSectionsTracking();
    if (grid_) grid_->RemoveEventsListener();
}

void SectionSelectionScene::SectionClicked(const DisplayPtr& obj) {
    SectionInfo& section = *sections_->Section(obj->name);
    if (section.isVelnorAd()) return VelnorAdClicked(section);
    ReportChoice(section);
    PlayClickSound();
    gameInfo().gameState = GameInfo::RANDOM_GAME;
    gameInfo().challengeId = section.id();
    gameInfo().lastUnlockedChallengeId.clear();
    RemoveEventsListners();
    game().LoadNextScene();
}

void SectionSelectionScene::PlayClickSound() { gameInfo().soundMngr().PlaySound(clickSound_); }

void SectionSelectionScene::ReportChoice(const SectionInfo& section) const {
    gameInfo().analyticsWrapper().LogEvent(sections_->sectionsName(), {{"id", section.id()}});
}

void SectionSelectionScene::RemoveSceneObjects() {
    pageLeft_ = currentPageIndex();
    AdScene::RemoveSceneObjects();
}

void SectionSelectionScene::Unload(bool peformSafeUnloadOnly) {
    AdScene::Unload(peformSafeUnloadOnly);
    DisposeGrid();
    if (dots_) dots_->Dispose();
    sections_->Dispose();
}

void SectionSelectionScene::DisposeGrid() {
    if (grid_) grid_->dispose();
    grid_ = nullptr;
}

}  // namespace game
