#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "framework/stage/needs/Needed.h"

/// Texts set in letter pictures, and typed.
namespace game::dishes {

std::vector<TexturePtr> CharsTextures(const NeededSheet& sheet);  // A to Z, a to z, "?"

/// An image for each letter, in the textures' own pixels. The text has only those, blanks and newlines.
ContainerPtr TextSpriteGenerator(const std::vector<TexturePtr>& charsTexture, std::string_view text,
                                 double spaceWidth = 10, double spaceHeight = 5);

/// Fades the children in, five a second.
void TweenTextAlpha(Clock& clock, Scope& scope, const Container& sprite, std::function<void()> onComplete);

}  // namespace game::dishes
