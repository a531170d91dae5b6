/*
 * Lets a tool be dragged over the pet and turns the drag into calls of Rubbed, for moves on the
 * pet, and LetGo, at the release. The hint starts when a tool is handed out or let go and stops
 * when it is picked up. After the first rub it does not come back.
 */
#include "activities/pet_care/RubbingStep.h"

#include "activities/common/corners/KeepInReach.h"

namespace game::pet_care {

RubbingStep::RubbingStep(Bath& bath, const Strip& strip, const char* firstTool)
    : BathStep(bath, strip),
      tool_(bath.play.images().getImage(firstTool)),
      drag_([this] { isHeld_ = true, bath_.hint.Stop(); },
            [this] {
                isHeld_ = false;
                // Comes before the hint, which starts from where the tool is left lying.
                KeepInReach(*tool_);
                ShowMoveHint();
                LetGo();
            },
            [this] {
                if (!bath_.IsOnPet(*tool_)) return;
                needsHint_ = false;
                Rubbed();
            }) {
    tool_->name = "tool";
    Own(tool_);
    drag_.StartTracking(tool_);
}

void RubbingStep::HandOut(const Image& item, double lift) {
    tool_->setTexture(item.texture());
    if (isHeld_) return;  // another finger has picked this one meanwhile
    const Rect tub = bath_.tub->bounds();
    tool_->setPlace(tub.right() - tool_->width(), tub.y - lift * tool_->height());
    bath_.scene.addChild(tool_);
    ShowMoveHint();
}

void RubbingStep::ShowMoveHint() {
    if (needsHint_) bath_.hint.Drag(*tool_, *bath_.pet);
}

}  // namespace game::pet_care
