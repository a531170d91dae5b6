#pragma once

#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

/// Tells a tap from a press that is held for a second.
class LongTouchAndClickTracker : public ButtonClickTracker {
public:
    using ObjectHandler = Callback<const DisplayPtr&>;

    LongTouchAndClickTracker(ObjectHandler onClick, ObjectHandler onLongTouch);

protected:
    void TouchBeginHandler() override;

private:
    void Click(const DisplayPtr& object);
    void Held();

    ObjectHandler onClick_, onLongTouch_;
    Timer hold_{1000, 1};
    Scope pressing_{nullptr};
};

}  // namespace game
