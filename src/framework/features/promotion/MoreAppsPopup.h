#pragma once

#include <functional>

#include "framework/features/promotion/MoreAppsLayout.h"
#include "framework/features/promotion/Posters.h"
#include "framework/stage/pictures/AtlasLoader.h"

namespace game {

class Assets;
class GlobalGameInfo;

/// Shows grown-ups the house's other apps, over the whole screen: the large picture of one, or a grid of
/// icons. A tap on either opens that app's store page. Each scene that uses the popup loads it anew.
class MoreAppsPopup {
public:
    static bool isAvailable(const Assets& assets);  // an app without its first sheet has no popup

    MoreAppsPopup(const VelnorApps& apps, unsigned gameId, const std::vector<unsigned>& appsWeights,
                  bool isFamilyModeEnabled, bool isMoreAppsParentControlled);

    // The files are read as the scene loads, the textures made while it already shows.
    void LoadCriticalAssets(Scope& scope, std::function<void()> onLoadComplete, bool isStartScene);
    void LoadRemainingAssets();
    bool isLoadCompleted() const { return state_ == State::loaded; }  // well or not
    void Unload();                                                    // ends what is still loading, too

    /// True: it shows. The back key may open it twice, in family mode once, and never behind the gate.
    bool ShowAd(bool isBackButton, bool largePopupEnabled, bool parentControlConfirmed = false);
    bool isAdActive() const { return layer_ != nullptr; }
    bool isComing() const;  // the back key may open it, once the pictures that are on their way are there
    bool RemoveAd();        // false: it didn't show
    void PlayButtonClicked() { adShowCounter_ = 0; }  // the back key may open it again

private:
    static constexpr unsigned MAX_BACK_BUTTON_SHOW_COUNTER = 2;
    static constexpr unsigned FIRST_PRIORITY_APPS_NUM = 10;  // at most, in the grid
    enum class State { unloaded, reading, building, loaded };
    using Done = std::function<void()>;

    void ReadSheet(AtlasLoader& sheet, Done next);
    void BuildSheet(AtlasLoader& sheet, Done next);
    void GiveUp();

    bool MayShow(bool isBackButton, bool parentControlConfirmed) const;
    void AddLargePopup();
    void AddIconsGrid();
    void TakeIcons(std::vector<unsigned>& candidates, unsigned upTo, std::vector<DisplayPtr>& icons);
    void AddExit(const AssetDimensions& dim);
    ImagePtr Add(const ImagePtr& image, const AssetDimensions& dim);
    ImagePtr MakeImage(const std::string& name);
    void LargePopupClicked();
    void IconClicked(unsigned app);
    void OpenStorePage(unsigned app, const std::string& event);
    void TakeOffStage();

    GlobalGameInfo& info_;
    const VelnorApps& apps_;
    const bool isFamilyModeEnabled_, isMoreAppsParentControlled_, isAdsModeEnabled_;
    const MoreAppsLayout layout_;
    AtlasLoader firstSheet_, secondSheet_, badges_;
    VelnorAppsRandomizer iconsRandomizer_;
    std::vector<unsigned> firstPriorityApps_, secondPriorityApps_;  // that have an icon
    Posters posters_;

    State state_ = State::unloaded;
    Completion<> read_;
    Scope loading_{nullptr};

    ContainerPtr layer_;  // all of one showing
    bool isLargePopupActive_ = false, isBackButton_ = false;
    unsigned adShowCounter_ = 0;  // by the back key
    ButtonClickTracker exitButton_{[this] { RemoveAd(); }};
    ButtonClickTracker largePopupButton_{[this] { LargePopupClicked(); }};
};

}  // namespace game
