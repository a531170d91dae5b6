#pragma once

#include <functional>

#include "framework/Common.h"

/// Little movements for any object, on the shared clock. They turn and grow about the object's own points,
/// without moving it on the screen first. To stop one, end its scope or remove the object's tweens.
namespace game::AnimationColllection {

using Done = std::function<void()>;

void Jump(Scope& scope, DisplayObject& obj, Done onComplete = nullptr);
void JumpDown(Scope& scope, DisplayObject& obj, double targetY, Done onComplete = nullptr,
              bool withJumpTime = true);
void RollForthAndBack(Scope& scope, DisplayObject& obj, double targetX, Done onComplete = nullptr);
/// onComplete2 comes as the roll ends, onComplete after 2 s.
void RollForth(Scope& scope, DisplayObject& obj, double targetX, double fullScreenAnimationTime,
               Done onComplete = nullptr, Done onComplete2 = nullptr);
void ExitScreen(Scope& scope, DisplayObject& obj, double fullScreenAnimationTime, bool loop);
void PumpOnce(Scope& scope, DisplayObject& obj, Done onComplete = nullptr, double scale = 1.2);
void PumpForever(Scope& scope, DisplayObject& obj, double scale = 1.2, double time = 0.75);
void PumpTwice(Scope& scope, DisplayObject& obj);

}  // namespace game::AnimationColllection
