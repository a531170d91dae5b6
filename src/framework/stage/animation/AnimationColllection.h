#pragma once

#include <functional>

#include "framework/Common.h"

/// Little movements for any object, on the given clock. They turn and grow about the object's own points,
/// without moving it on the screen first. To stop one, end its scope or remove the object's tweens.
/// What changes the size there and back is left out while the size changes already: begun on the way, it
/// would not come back to the right one. So is a roll on the way of another. The end is told all the same.
namespace game::AnimationColllection {

using Done = std::function<void()>;

void Jump(Clock& clock, Scope& scope, DisplayObject& obj, Done onComplete = nullptr);
void JumpDown(Clock& clock, Scope& scope, DisplayObject& obj, double targetY, Done onComplete = nullptr,
              bool withJumpTime = true);
void RollForthAndBack(Clock& clock, Scope& scope, DisplayObject& obj, double targetX,
                      Done onComplete = nullptr);
/// onComplete2 comes as the roll ends, onComplete after 2 s.
void RollForth(Clock& clock, Scope& scope, DisplayObject& obj, double targetX, double fullScreenAnimationTime,
               Done onComplete = nullptr, Done onComplete2 = nullptr);
void ExitScreen(Clock& clock, Scope& scope, DisplayObject& obj, double fullScreenAnimationTime, bool loop);
void PumpOnce(Clock& clock, Scope& scope, DisplayObject& obj, Done onComplete = nullptr, double scale = 1.2);
void PumpForever(Clock& clock, Scope& scope, DisplayObject& obj, double scale = 1.2, double time = 0.75);
void PumpTwice(Clock& clock, Scope& scope, DisplayObject& obj);

}  // namespace game::AnimationColllection
