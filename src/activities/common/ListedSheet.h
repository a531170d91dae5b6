#pragma once

#include <string>

#include "framework/base/utils/Required.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// One of the sheets that a game's element lists: `<spritesheets><spritesheet id="main" path="…"/>`.
inline NeededSheet ListedSheet(Needs& needs, const Xml& entry, const std::string& id) {
    for (const Xml& sheet : Required(entry, "spritesheets").children("spritesheet"))
        if (sheet.attribute("id") == id) return needs.Sheet(sheet.attribute("path"));
    throw Error(entry.attribute("id") + " has no spritesheet " + id);
}

}  // namespace game
