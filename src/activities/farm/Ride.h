#pragma once

#include "activities/farm/Field.h"
#include "framework/stage/touch/DragDropTracker.h"

namespace game::farm {

/// A machine's way over the three rows. In each it drives in from the left, is pushed to the right by a
/// finger, never back, and drives out by itself.
class Ride {
public:
    Ride(Field& field, std::function<void()> onDone);
    virtual ~Ride() = default;

protected:
    void Start(const DisplayPtr& machine);  // last, when all is built; measured once

    virtual double WaitingX() const = 0;  // where it stops for the finger
    virtual void Arrived() {}
    virtual void Moved() = 0;
    virtual bool IsThrough(bool isReleased) const = 0;
    virtual void LeavesRow() {}
    virtual void LeftField() = 0;

    std::size_t rowIndex() const { return row_; }
    FarmingRowInfo& row() const { return field_.rows[row_]; }
    const DisplayObject& machine() const { return *machine_; }
    double width() const { return size_.width; }

    Field& field_;

private:
    void DriveIn();
    void Slide(const Touch* touch);
    void DriveOut();

    const std::function<void()> onDone_;
    DisplayPtr machine_;
    Rect size_;
    std::size_t row_ = 0;
    DragDropTracker push_;
    Scope driving_{nullptr};
};

}  // namespace game::farm
