#pragma once

#include <optional>

#include "framework/stage/needs/Needs.h"

namespace game {

/// The button in the top-left corner of a game whose element says `back="buttons/back.png"`, and with it
/// `own_back_button="true"`. It asks no question. Without `back` nothing is loaded or shown.
/// What flies over it is tapped twice, as children do: the second tap is not the button's.
///
///     back_(needs(), xml)
///     ...
///     back_.Show(run(), layer(), [this] { ReportExitEvent(), onAnimComplete(); });
class OwnBackButton {
public:
    OwnBackButton(Needs& needs, const Xml& entry);

    void Show(Scope& scope, Container& layer, std::function<void()> onTap) const;  // on top of what is there

private:
    std::optional<NeededPicture> picture_;
};

}  // namespace game
