#include "framework/stage/touch/DoubleTap.h"

#include "engine/display/Touches.h"
#include "framework/Common.h"

namespace game {

namespace {

constexpr double REACH = 0.15;  // of the stage's shorter side: a child doesn't hit the same spot twice

}  // namespace

void IgnoreDoubleTap(double seconds) {
    Stage& stage = Loop::current().stage();
    stage.touches().guard.raiseAroundLastTouch(REACH * std::min(stage.stageWidth(), stage.stageHeight()),
                                               seconds);
}

void IgnoreLateTaps() {
    Stage& stage = Loop::current().stage();
    stage.touches().guard.raiseOver({0, 0, stage.stageWidth(), stage.stageHeight()}, A_MOMENT);
}

void LetFingersGo() {
    Loop::current().stage().touches().letGo();
    IgnoreDoubleTap();
}

}  // namespace game
