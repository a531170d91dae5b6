#pragma once

#include <map>
#include <optional>

#include "activities/common/PagedStrip.h"
#include "activities/pet_care/GamePlay.h"
#include "activities/pet_care/PetHint.h"
#include "framework/features/coins/ItemsCostManager.h"
#include "framework/features/coins/offers/FeedbackDialog.h"
#include "framework/features/rewards/BlowBubbles.h"

namespace game::pet_care {

/// After the bath: a hat, glasses and a buckle, then a photograph, which is only a show, and bubbles with
/// coins. The outfit is remembered when the last bubble has gone.
class DressScene : public MiniSceneInterface {
public:
    DressScene(GamePlay& play, PetPtr pet);

    void Start() override;
    void End() override;
    bool AsksBeforeLeaving() const override { return true; }

private:
    struct Category {
        PagedStripPtr strip;
        bool needsHint = true;  // until something of it is worn, or its strip is scrolled
    };

    void Furnish();
    void GenerateScroller(const std::string& category);
    void AddItem(PagedStrip& strip, const std::string& itemName, const ImagePtr& image);
    void CategoryClicked(const DisplayPtr& obj, bool isUserClick);
    void PlaceStrip();  // on the ad banner, or without one on the stage's bottom
    void onClothClicked(const std::string& item);
    void StopItemHint();
    void ShowCameraHint();

    void AddCamera();
    void CallPhotographer();
    void BlowReward();
    void FinishLevel();
    void DevelopPhoto();

    GamePlay& play_;
    const PetPtr pet_;
    Dialog tabs_;
    ItemsCostManager costs_;
    std::map<std::string, Category> categories_;
    DisplayPtr openTab_, openStrip_;
    double bannerHeight_ = 0;  // 0 from the photograph on, which hides it
    ImagePtr camera_;
    std::optional<PetHint> itemHint_, cameraHint_;  // until the photograph
    std::optional<BlowBubbles> bubbles_;
    std::optional<FeedbackDialog> feedback_;
    Scope hinting_{&life()}, posing_{&life()};
};

}  // namespace game::pet_care
