#pragma once

#include <string>
#include <vector>

#include "activities/dishes/Play.h"
#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/touch/ButtonClickTracker.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::dishes {

/// At the machine: a hand brings each dish, the child finds its grey twin in the racks, and at last
/// presses the button.
class DishWasher {
public:
    explicit DishWasher(Play play);

    void PickWasherDish();  // the next one, or the door shuts

private:
    void AddMachine();
    void FillRacks();

    void PutDishInHand();
    Tween SlideHand(double x);
    void StartDragingDish();
    void onStartDragWasher();
    void onStopDragWasher(const Touch* touch);
    void PlaceDish();
    void DishBroken(bool isLifeLeft);

    void WahserLevelFinished();
    void StartTheWasher();
    void StartClicked();

    /// One dish's way from the hand to its place.
    struct Turn {
        std::string position;  // in the layout
        DisplayPtr silhouette;
        ContainerPtr hand;
        ContainerPtr held;  // what is dragged: the dish and its grip
        ImagePtr handImage, dish;
        DisplayPtr grip;  // unseen: a fork alone is too thin for a child's finger
    };

    const Play play_;
    AssetsPositionerInfo washerPositioner_;
    ImagePtr washerBg_, startButton_;
    ClipPtr washerDoorMC_;
    std::vector<std::string> positions_;  // of the dishes still to come, the next one last
    Turn now_;

    DragDropTracker dishDragTracker_{
        [this] { onStartDragWasher(); },
        [this](const DisplayPtr&, DragDropTracker&, const Touch* touch) { onStopDragWasher(touch); }};
    ButtonClickTracker tracker_{[this] { StartClicked(); }};
    Scope life_{nullptr};
};

}  // namespace game::dishes
