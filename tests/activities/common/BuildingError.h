#pragma once

#include "tests/support/RealApp.h"

namespace support {

using Harm = std::function<void(const engine::Xml& entry)>;

/// What a game's constructor says about the element of that id, once it is harmed; "": nothing.
/// An app must be running.
template <class Game>
std::string BuildingError(std::string_view id, const Harm& harm) {
    const engine::Xml host = RealApp::dataXml().child("scenes").child("animation_activities_scene_1");
    for (const engine::Xml& entry : host.child("animation_activities").children()) {
        if (entry.attribute("id") != id) continue;
        harm(entry);
        try {
            const Game game(entry);
        } catch (const engine::Error& error) {
            return error.what();
        }
    }
    return "";
}

}  // namespace support
