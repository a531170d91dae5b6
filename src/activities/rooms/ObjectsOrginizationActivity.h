#pragma once

#include <functional>
#include <string>
#include <vector>

#include "activities/common/Scenery.h"
#include "framework/features/activity/AnimationInterface.h"
#include "framework/stage/pictures/AtlasItemInfo.h"
#include "framework/stage/strips/ImagesSliderSelector.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game::rooms {

/// A room whose things wait in a ribbon: the child drags each onto its shadow. A subclass says where they
/// belong. In the sheet, item i is the picture `item_prefix` + (2i + 1), and its shadow the next one.
class ObjectsOrginizationActivity : public AnimationInterface {
public:
    ObjectsOrginizationActivity(const Xml& xml, std::vector<Rect> itemsRect, unsigned attributes = 0);

protected:
    void Run() override;
    void Stopped() override;

    virtual void InitialDisplayObjects();
    /// Furniture: above the background and the back button, below all else.
    virtual void AddMMoreInitialBackgroundDisplayObjects(Container& /*sprite*/,
                                                         const NeededSheet& /*atlas*/) {}
    virtual void BackButtonClicked();
    virtual void ActivityIsDone();  // the ribbon is empty
    void Leave();                   // at once

    std::function<void(const DisplayPtr& object)> CorrectDropHandler;
    const NeededSheet sheet_;
    const NeededSound completeSound_;

private:
    ImagesSliderSelectorInfo RibbonInfo();
    void AddItems();
    enum class Picture { object = 1, shadow = 2 };
    ImagePtr InsertImage(std::size_t item, Picture picture) const;
    bool ImageDrapStopped(const DisplayPtr& object);

    const std::vector<Rect> itemsRect_;  // on the stage
    const std::string itemPrefix_, background_;
    const Scenery scenery_;
    const AtlasItemInfo backButtonInfo_;
    const NeededSound correctSound_, incorrectSound_;

    std::vector<ImagePtr> itemsImagesShadow_;  // none for an item that stands from the start
    ImagesSliderSelector slider_;
    ButtonClickTracker backButtonTracker_{[this] { BackButtonClicked(); }};
};

}  // namespace game::rooms
