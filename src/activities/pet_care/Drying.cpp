#include "activities/pet_care/Drying.h"

namespace game::pet_care {

namespace {

constexpr const char *TOWEL = "hairdryer_1", *DRYER = "hairdryer_2";

}  // namespace

Drying::Drying(Bath& bath) : RubbingStep(bath, {.prefix = "hairdryer_", .columns = 2}, TOWEL) {
    bath.pet->Repeat("clean_idle");
}

void Drying::Selected(const Image& item) {
    if (wetness_.done()) return;
    toolName_ = item.name;
    HandOut(item, 0);
}

void Drying::Rubbed() {
    if (wetness_.done()) return;
    if (wetness_.Move()) {
        if (const DisplayPtr drop = bath_.drops->childAt(0)) drop->dispose();
        bath_.bar->setValue(wetness_.progress());
    }
    if (toolName_ == DRYER) PlayToolSound(bath_.play.host.kit.sounds.dryer);
    bath_.pet->React(toolName_ == TOWEL ? "clean_wepping" : "clean_hair_drier", "clean_idle");
    if (!wetness_.done()) return;
    bath_.drops->dispose();
    bath_.pet->Repeat("clean_idle");
    Done();
}

void Drying::LetGo() {
    if (!wetness_.done()) return;
    tool_->removeFromParent();
    SlideStripAway();
}

}  // namespace game::pet_care
