#pragma once

#include <string>

#include "framework/stage/needs/Needs.h"

namespace game {

/// A sound of a game that keeps its files in a folder of its own.
inline NeededSound FolderSound(Needs& needs, const std::string& folder, const std::string& name) {
    return needs.Sound(folder + "/sounds/" + name + ".mp3");
}

}  // namespace game
