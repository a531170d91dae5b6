#pragma once

#include <array>
#include <optional>

#include "activities/common/Scenery.h"
#include "activities/manicure/ManicureCatgegories.h"
#include "activities/manicure/ManicureFingers.h"
#include "framework/base/sound/HeldSound.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::manicure {

/// A hand comes down, and the child drags pictures from a strip onto its nails, from nail to nail, and away
/// again. It has no goal and no end.
class ManicureActivity : public AnimationInterface {
public:
    explicit ManicureActivity(const Xml& xml, unsigned attributes = 0);

    const DisplayPtr& PictureOn(unsigned finger) const { return nails_.at(finger).picture; }  // or none

protected:
    void Run() override;
    void Stopped() override;

private:
    struct Nail {
        ImagePtr plain;
        double finalY = 0;   // of the plain one, once the hand has come
        DisplayPtr picture;  // none while a finger carries it
    };

    void AddBannerAndCategories();
    void AddStandardNails();
    void RaiseHand(double by);
    void HandTweenCompleted();
    void BackButtonClicked();

    void CategorySelectionHandler(ManicureCategory& category);
    unsigned ManicureItemStopHandler(const DisplayPtr& picture);
    void CurrManicureMoveStartHandler(const DisplayPtr& picture);
    void CurrManicureMoveStopHandler(const DisplayPtr& picture);
    void PutOn(unsigned finger, const DisplayPtr& picture);

    const NeededSheet sheet_;
    const Scenery scenery_;
    const AtlasItemInfo backButton_;
    const NeededSound categorySelectSound_;
    SoundsGroupInterface* const fingerMatchSounds_;  // or none
    const Rect handRect_;                            // where it comes to rest
    const ManicureFingers fingers_;
    ButtonClickTracker backTracker_;

    ImagePtr hand_, back_;
    std::optional<ManicureCatgegories> categories_;
    std::array<Nail, NUM_FINGERS> nails_;
    HeldSound fingerMatchSound_;
};

}  // namespace game::manicure
