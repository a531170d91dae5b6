#pragma once

#include <functional>
#include <vector>

#include "activities/spinner/Prizes.h"
#include "framework/stage/needs/Needed.h"

namespace game::spinner {

/// The wheel that hangs out of the top right corner, with its rim, its bulbs and its pointer.
/// Each new one has its prizes in another order.
class Wheel {
public:
    struct Files {
        NeededPicture border, face;
        NeededSheet sheet;
        NeededSound tick;
    };
    Wheel(const Files& files, Container& layer, Clock& clock);

    void TurnTo(Prize prize, std::function<void()> onStop);
    bool isTurning() const { return turn_.busy(); }
    Prize prize() const { return sectors_[static_cast<std::size_t>(current_)]; }  // where the turn ends

    double bottom() const { return bottom_; }  // of the room that it takes
    Point pointerTip() const;

private:
    void AddLights(Container& layer, double radius);
    void AddSectors(double radius);
    void AddPointer(Container& layer, double rimRadius);
    void TickOnceATurn();

    const Files files_;
    Clock& clock_;
    const ContainerPtr disc_ = std::make_shared<Container>();  // all that turns
    ImagePtr pointer_;
    double bottom_ = 0;

    std::vector<Prize> sectors_;  // clockwise, from 30 degrees below the right
    int current_ = 3;             // under the pointer
    double lastRotation_ = 0;
    Scope life_{nullptr}, turn_{&life_};
};

}  // namespace game::spinner
