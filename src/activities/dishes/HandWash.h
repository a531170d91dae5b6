#pragma once

#include <vector>

#include "activities/dishes/Play.h"
#include "activities/dishes/Tap.h"
#include "framework/stage/touch/DragDropTracker.h"
#include "framework/stage/widgets/ProgressBar.h"

namespace game::dishes {

/// At the sink: a hand brings each dish, the child scrubs and rinses it, and gives it to another hand.
class HandWash {
public:
    static constexpr unsigned CLEANING_TIME = 180;  // moves of the sponge over a dish
    static constexpr unsigned RINSING_DROPS = 50;
    static constexpr unsigned FEWEST_DISHES = 7;

    HandWash(Play play, unsigned dishesToClean, double progressBarTop);

    void PickDish();  // the next one, or the bubbles

private:
    Rect AddSink();
    void StartPlaying(unsigned dishesToClean);
    ContainerPtr CreateBubblesSprite(unsigned dishNumber) const;
    void AddLeftHand();
    void PutDishInLeftHand();

    void AddSponge();
    void onStartDrag();
    void onObjMove();
    void onStopDrag();

    void OpenWaterClicked();
    void CloseWaterClicked();

    void AddTakeDishHand();
    void ShowHandOverHint();
    void onDishStartDrag();
    void onDishStopDrag(const Touch* touch);
    void CleanDishSuccess();
    void CleanDishFailed(bool isLifeLeft);
    void RemoveHands();

    struct Dish {
        unsigned number = 0;  // from 1
        ContainerPtr sprite;
        ImagePtr dirt;
    };
    /// One dish's way through the child's hands.
    struct Turn {
        Dish dish;
        ContainerPtr leftHand, soap, rightHand;
        ImagePtr handImage, sponge;
        DisplayPtr dropArea;
        unsigned moves = 0, landings = 0;
        bool showHint = false;
    };

    const Play play_;
    Scope life_{nullptr};  // before the sink, whose scenery moves for it
    const Rect sink_;
    Tap tap_;
    std::shared_ptr<ProgressBar> progressBar_;
    std::vector<Dish> dishes_;  // still to come, the next one last
    Turn now_;
    bool isSqueaking_ = false;

    DragDropTracker spongeTracker_{[this] { onStartDrag(); }, [this] { onStopDrag(); },
                                   [this] { onObjMove(); }};
    DragDropTracker dishDragTracker_{
        [this] { onDishStartDrag(); },
        [this](const DisplayPtr&, DragDropTracker&, const Touch* touch) { onDishStopDrag(touch); }};
};

}  // namespace game::dishes
