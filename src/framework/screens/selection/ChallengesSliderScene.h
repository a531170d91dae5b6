#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/screens/scenes/AdScene.h"
#include "framework/screens/selection/PagesDots.h"
#include "framework/stage/pictures/AtlasInfo.h"
#include "framework/stage/strips/CardsGrid.h"
#include "framework/stage/touch/LongTouchTracker.h"

namespace game {

/// The child swipes through cards and picks one: its name is handed on as the game's `challengeId`.
/// The cards are named one by one in the element, or are the pictures of one sheet.
class ChallengesSliderScene : public AdScene {
public:
    using Sprites = std::vector<ContainerPtr>;

    ChallengesSliderScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo,
                          SceneSequence* sceneSequence = nullptr);

    void LoadAtlasesAsync(Scope& scope, std::function<void()> onLoadComplete) override;
    void AddSceneObjects() override;
    void RemoveSceneObjects() override;
    void Unload(bool peformSafeUnloadOnly) override;
    void AddEventsListners() override;
    void RemoveEventsListners() override;

    void AddChallengesGrid();
    void AdjustGridHeight(double bannerHeight);  // for good, from the next visit on
    /// Hears page changes with all cards; set before a visit.
    void onCurrentPageIndexChange(std::function<void(const Sprites&, unsigned pageIndex)> handler) {
        onPageChange_ = std::move(handler);
    }

    unsigned numChallenges() const { return static_cast<unsigned>(cards_.size()); }
    const std::string& sceneName() const { return listName_; }  // the event of a tap
    const std::string& ChallengeId(unsigned index) const { return cards_.at(index).name; }
    unsigned tableSize() const { return static_cast<unsigned>(grid_.num_rows * grid_.num_cols); }
    unsigned currentPageIndex() const;

protected:
    void Init() override;

    // What a subclass may change.
    virtual void ChallengeClicked(const DisplayPtr& obj);  // a tap; the card's name is the challenge's
    virtual void UpdateChallengesSprites(const Sprites& /*challengeSprite*/) {}  // built, not yet laid out
    virtual unsigned UpdateCurrentPage() { return NONE; }     // the page to open; NONE: the one left last
    virtual unsigned TextureIndex(unsigned gridIndex) const;  // of the sheet's pictures
    /// Whether a card advertises another app of ours: such a one may be behind the grown-ups' gate.
    virtual bool IsChallengeBelongToVelnor(const std::string& /*challengeId*/, unsigned /*index*/) {
        return false;
    }
    virtual void VelnorAdLongTouchStart(const DisplayPtr& /*obj*/) {}
    virtual void VelnorAdLongTouchStop(const DisplayPtr& /*obj*/) {}

    void PlayClickSound() { gameInfo().soundMngr().PlayClickSound(); }
    void RequireSheet() const;  // for who takes more from it than the cards: `challenges` won't do
    AtlasPtr GridAtlas() const { return sheet_.loader ? sheet_.loader->Atlas() : nullptr; }
    const Sprites& ChallengeSprite() const { return sprites_; }  // in the grid's order
    /// The card's place in the grid, or none for what is no card of this scene.
    std::optional<unsigned> ChallengeIndex(const DisplayPtr& obj) const;
    const std::shared_ptr<CardsGrid>& challengeSelectionGrid() const { return challengeSelectionGrid_; }

private:
    struct Card {
        std::string name;
        unsigned file = NONE;  // a scene asset, or else
        std::unique_ptr<AtlasItemInfo> picture{};
        std::vector<unsigned> innerFiles{};
        std::vector<std::unique_ptr<AtlasItemInfo>> innerPictures{};
        std::unique_ptr<ButtonClickTracker> tap{};
        std::unique_ptr<LongTouchTracker> hold{};  // instead
    };
    struct Sheet {
        std::unique_ptr<AtlasInfo> loader;
        std::string prefix, cardBackground;
        double backgroundScale = 0;     // 0: as it is
        std::vector<unsigned> order;    // from 1; empty: the sheet's own
        std::vector<unsigned> ignored;  // positions
    };

    void ReadChallenges(const Xml& list);
    void ReadSheet(const Xml& list);
    void ReadGrid(const Xml& grid);
    unsigned AddFile(const std::string& file);
    void Track(Card& card, bool isGated);
    void FillFromSheet();
    void FillFromList();
    void AddInnerPictures(const Card& card, Container& sprite);
    void DisposeCards();
    void UnloadSheet();

    std::string listName_;
    std::vector<Card> cards_;
    Sheet sheet_;
    CardsGrid::Layout grid_{.grid_height = 0.8, .starting_y = 0.2, .num_rows = 1, .num_cols = 1};
    unsigned plate_ = NONE;
    bool isSwipeAreaSmall_ = false;
    std::unique_ptr<PagesDots> dots_;
    std::function<void(const Sprites&, unsigned)> onPageChange_;

    Sprites sprites_;
    std::shared_ptr<CardsGrid> challengeSelectionGrid_;
    unsigned pageLeft_ = 0;
};

}  // namespace game
