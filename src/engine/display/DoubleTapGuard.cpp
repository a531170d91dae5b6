#include "engine/display/DoubleTapGuard.h"

namespace engine {

void DoubleTapGuard::raiseAroundLastTouch(double reach, double seconds) {
    raiseOver(last_ ? Rect{last_->x - reach, last_->y - reach, 2 * reach, 2 * reach} : Rect{}, seconds);
}

void DoubleTapGuard::raiseOver(const Rect& area, double seconds) {
    area_ = area;
    end_ = time_ + seconds;
}

}  // namespace engine
