#pragma once

#include <string_view>

#include "framework/Common.h"

namespace game::Utils {

double deg2rad(double degrees);

// Another pivot, and the object stays where it is on the screen.
void MovePivot(DisplayObject& object, Point pivot);
/// By so many pixels of the stage, whatever scale its parent has.
void MoveOnStage(DisplayObject& object, Point way);
/// "left", "center", "right"; "top", "center", "bottom" of the object's own bounds.
void AlignPivots(DisplayObject& object, std::string_view horizontalAlign = "center",
                 std::string_view verticalAlign = "center");
void AlignPivotsXY(DisplayObject& object, double pivotX, double pivotY);  // in the parent's units

/// Without a size it gets the design scale; with one side given, the other follows.
ImagePtr CreateImage(const TexturePtr& texture, double x, double y, double width = 0, double height = 0);
ImagePtr CloneImage(const Image& source);

/// The object's scale on the screen.
double GlobalScale(const DisplayObject& object);
/// Under another parent, on top, at the same place and size on the screen.
void ChangeParent(const DisplayPtr& object, Container& newParent);

/// Takes a tree apart: every object off its parent and disposed, with its filter and mask.
void Destroy(const DisplayPtr& root, bool disposeTexture = false);

/// One image per character, left to right. What is no digit shows as 0.
ContainerPtr Number2Image(std::string_view digits, const std::vector<TexturePtr>& digitTextures,
                          unsigned digitColor = 0xffffff, double scale = 1);

/// "slidefromleft", "slidefromtop", "grow", "pop", "flip", "random" or "none", in any letter case.
/// A given tween that is still under way is left alone and given back.
Tween TweenIt(Clock& clock, Scope& scope, DisplayObject& object, std::string_view kind, double seconds = 1,
              Tween tween = {});

}  // namespace game::Utils
