#pragma once

#include <string>

#include "framework/stage/needs/Needed.h"

namespace game {

/// What a studio says when one of its pictures is shared.
struct Sharing {
    struct Event {
        std::string name;
        std::string id = "";  // none: an event without parameters
    };
    std::string messagePrefix;  // the app's link follows it
    Event global, facebook, instagram, whatsapp;
};

/// Spreads a button for the share sheet, and one for each installed social app, over a gallery's footer; none
/// on a device that can't share. A tap shares the picture as it then stands on the screen.
/// The sheet has the pictures of _gallery.txt.
void AddShareButtons(Scope& scope, Container& footer, const DisplayPtr& picture, const NeededSheet& sheet,
                     const Sharing& sharing);

}  // namespace game
