#pragma once

#include "framework/Common.h"

namespace game {

/// Shows that a thing can be dragged, and where to: a pale twin of it glides there, again and again.
class DragHint {
public:
    /// On top. The first glide begins after a moment in which the child may start by itself.
    void Show(Clock& clock, Container& layer, const TexturePtr& thing, const Rect& from, const Rect& to);
    void Remove();
    bool isShown() const { return twin_ != nullptr; }

private:
    ImagePtr twin_;
    Scope showing_{nullptr};
};

}  // namespace game
