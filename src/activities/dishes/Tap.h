#pragma once

#include <functional>

#include "activities/dishes/Play.h"

namespace game::dishes {

/// The tap on the sink: its handle, the pointer that asks for a touch, and the water.
class Tap {
public:
    Tap(const Play& play, const Rect& sink);

    double left() const { return tapMc_->x(); }

    void AddTapPointer();                            // nothing while it is there
    void AwaitTouch(std::function<void()> onClick);  // with the pointer; once

    void OpenWater(std::function<void()> onLanding);  // of each drop
    void StopWaterDrops();

private:
    const Play& play_;
    const Rect sink_;
    const ClipPtr tapMc_;
    ImagePtr pointer_;
    ContainerPtr waterDrops_;
    Scope pointing_{nullptr}, running_{nullptr};
};

}  // namespace game::dishes
