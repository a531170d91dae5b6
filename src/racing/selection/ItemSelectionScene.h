#pragma once

#include "framework/screens/selection/ChallengesSliderScene.h"
#include "framework/stage/dialogs/Dialog.h"

namespace game {

/// The child picks a vehicle, or a map. What isn't open yet is bought with the race's coins.
class ItemSelectionScene : public ChallengesSliderScene {
public:
    ItemSelectionScene(unsigned id, const Xml& xml, GameBase& game, GameInfo& gameInfo);

    void AddSceneObjects() override;
    void RemoveSceneObjects() override;
    void SetCurrentPage(unsigned page) { currentPageIndex_ = page; }  // to open next time, once

protected:
    void Init() override;
    void UpdateChallengesSprites(const Sprites& cards) override;
    unsigned UpdateCurrentPage() override { return std::exchange(currentPageIndex_, NONE); }
    void ChallengeClicked(const DisplayPtr& card) override;

private:
    bool IsLocked(unsigned index) const;
    unsigned Price(unsigned index) const { return unsignedFrom(costs_.at(index)); }
    void LockedItemClicked(unsigned index);
    void GeneralHandler(const std::string& control);
    void Buy(unsigned index);

    void ShowRewardedVideo();
    void AnimateCoins();
    void CoinAnimationComplete();
    void ShowCoins();

    const std::string itemType_;  // "vehicle", "map"
    std::vector<std::string> costs_;
    std::string tagPrefix_;
    bool isPaidByVideo_ = false;

    Dialog confirmation_, notEnoughCoins_, layout_;
    unsigned clickedItemIndex_ = NONE;
    unsigned currentPageIndex_ = 0;
    unsigned coinSound_ = 0;

    Point flightStart_, flightEnd_;
    Scope film_{nullptr};  // some networks tell its reward when the child has left
};

}  // namespace game
