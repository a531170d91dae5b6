#include "activities/doctor/Tool.h"

#include "activities/common/Placing.h"
#include "activities/common/corners/KeepInReach.h"
#include "framework/base/assets/ImageRect.h"

namespace game::doctor {

bool IsHit(const Rect& workingEnd, const Rect& item) {
    return SharedArea(workingEnd, item) > 0.5 * std::min(Area(workingEnd), Area(item));
}

Tool::Tool(const NeededSheet& sheet, Container& layer, const std::string& name, const Rect& slot)
    : on_(Smoothed(sheet.MakeImage(name + "_tool_on"))), off_(Smoothed(sheet.MakeImage(name + "_tool_off"))) {
    for (const ImagePtr& image : {on_, off_}) {
        ImageRect(slot.x, slot.y, slot.width, slot.height)
            .InsertImage(*image, 1, ImageRect::HORIZINTAL_CENTER, ImageRect::VETRICAL_BOTTOM);
        layer.addChild(image);
    }
    off_->touchable = false;  // a tool that was left behind it can still be taken
    SetActive(false);
}

void Tool::SetActive(bool isActive) const {
    on_->setVisible(isActive);
    off_->setVisible(!isActive);
}

Point Tool::PointAt(Point parts) const {
    return {on_->x() + parts.x * on_->width(), on_->y() + parts.y * on_->height()};
}

void Tool::StartTracking(const Handling& handling, Worker work) {
    const auto grip = [this, at = handling.grip](const DisplayPtr&, DragDropTracker&, const Touch* touch) {
        on_->setPlace(touch->global.x - at.x * on_->width(), touch->global.y - at.y * on_->height());
    };
    const auto update = [this, end = handling.workingEnd, work](bool isReleased) {
        const Point corner = PointAt({end.x, end.y});
        work({corner.x, corner.y, end.width * on_->width(), end.height * on_->height()}, isReleased);
    };
    drag_.emplace(
        grip, [this, update] { update(true), KeepInReach(*on_); }, [update] { update(false); });
    drag_->StartTracking(on_);
}

Tween Tool::Return(Clock& clock, Scope& scope, double seconds) {
    if (drag_) drag_->StopTracking();
    return clock.tween(scope, *on_, seconds).x(off_->x()).y(off_->y());
}

}  // namespace game::doctor
