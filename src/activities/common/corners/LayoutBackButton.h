#pragma once

#include <optional>

#include "framework/stage/layout/AssetsPositionerInfo.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// The back button of a game that has a place for it in a layout. With `back_btn="FILE"` in the game's
/// element, that picture stands there in place of the layout's own.
class LayoutBackButton {
public:
    LayoutBackButton(Needs& needs, const Xml& entry);

    /// On a layout that is shown. Gives the button, which is disposed with its parent at the latest.
    DisplayPtr Show(Scope& scope, const AssetsPositionerInfo& layout, const std::string& name,
                    std::function<void()> onTap) const;

private:
    std::optional<NeededPicture> picture_;
};

}  // namespace game
