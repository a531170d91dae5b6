#include "framework/stage/touch/DoubleTap.h"

#include "engine/display/Touches.h"
#include "framework/Common.h"
#include "framework/stage/touch/ButtonClickTracker.h"

namespace game {

namespace {

constexpr double A_MOMENT = 0.5;
constexpr double REACH = 0.15;  // of the stage's shorter side: a child doesn't hit the same spot twice

// A second half comes within that time of the first one's begin, or of the end of a slow one.
constexpr double FROM_BEGIN = 0.36, FROM_END = 0.15;

}  // namespace

void IgnoreSecondHalf() {
    DoubleTapGuard& guard = Loop::current().stage().touches().guard;
    guard.raiseAroundLastTouch(ButtonClickTracker::MAX_DRAG_DIST(),
                               std::max(FROM_BEGIN - guard.sinceLastTouch(), FROM_END));
}

void IgnoreDoubleTap() {
    Stage& stage = Loop::current().stage();
    stage.touches().guard.raiseAroundLastTouch(REACH * std::min(stage.stageWidth(), stage.stageHeight()),
                                               A_MOMENT);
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
