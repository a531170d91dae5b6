#pragma once

#include "framework/stage/touch/DragDropImageTracker.h"

namespace game::pizza {

/// A plate that never runs out: each drag takes the next of its pictures. What nobody takes flies back.
class Plate {
public:
    using Taker = std::function<bool(const DisplayPtr& topping)>;

    /// What is on its way lies in `air`, which stands at the stage's origin.
    Plate(Clock& clock, const DisplayPtr& plate, std::vector<TexturePtr> pictures, const ContainerPtr& air,
          Taker take);

private:
    ImagePtr NextPicture();
    void OnTopDrag(DisplayObject& topping);
    void OnTopDrop(const DisplayPtr& topping);

    Clock& clock_;
    const std::vector<TexturePtr> pictures_;
    const Taker take_;
    std::size_t taken_ = 0;
    Point home_;  // of the one that is dragged
    DragDropImageTracker tracker_;
    Scope life_{nullptr};
};

}  // namespace game::pizza
