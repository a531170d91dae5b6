#pragma once

#include "activities/common/Scenery.h"
#include "engine/display/Pile.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/touch/DragDropImageTracker.h"

namespace game::clothesline {

/// Five things come out of the full basket, one at a time, and each is hung on a free peg. No coins, no hints
/// and no questions: it is for the smallest.
class WasherActivity : public AnimationInterface {
public:
    explicit WasherActivity(const Xml& xml);

protected:
    void Run() override;
    void Stopped() override;

private:
    ImagePtr Add(std::string_view picture, const Rect& place);
    void ShowBackButton();
    void ShowRopes();
    void ShowBaskets();

    void LayInBasket(const DisplayPtr& piece);
    ImagePtr Touched() const;
    void ClothesStartDrag(const DisplayPtr& piece);
    void ClothesStopDrag(const DisplayPtr& piece);
    void Hang(DisplayObject& piece, const Rect& peg);
    void StepBasket(int frames) const;
    void ActivityIsDone();

    const NeededSheet sheet_;
    const Scenery scenery_;
    const AtlasItemInfo backButton_;
    const NeededSound correctDrop_, incorrectDrop_;
    DragDropImageTracker basketTracker_;

    struct Play {
        std::vector<Rect> freePegs;
        ContainerPtr clothes;  // in the full basket
        ClipPtr basketFullMovie;
        HeldSound feedbackSound;
    } now_;
};

}  // namespace game::clothesline
