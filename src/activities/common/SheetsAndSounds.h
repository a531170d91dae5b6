#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "framework/base/utils/Names.h"
#include "framework/base/utils/Required.h"
#include "framework/stage/needs/Needed.h"
#include "framework/stage/needs/Needs.h"

namespace game {

/// One of the sheets that a game's element lists: `<spritesheets><spritesheet id="main" path="…"/>`.
inline NeededSheet ListedSheet(Needs& needs, const Xml& entry, const std::string& id) {
    for (const Xml& sheet : Required(entry, "spritesheets").children("spritesheet"))
        if (sheet.attribute("id") == id) return needs.Sheet(sheet);
    throw Error(entry.attribute("id") + " has no spritesheet " + id);
}

/// A sound of a game that keeps its files in a folder of its own.
inline NeededSound FolderSound(Needs& needs, const std::string& folder, const std::string& name) {
    return needs.Sound(folder + "/sounds/" + name + ".mp3");
}

/// A clip whose pass takes that long, however many frames the sheet has for it.
inline ClipPtr TimedClip(const NeededSheet& sheet, std::string_view prefix, double seconds) {
    const ClipPtr clip = sheet.MakeClip(prefix, 1);
    clip->setFramesPerSecond(clip->frameCount() / seconds);
    return clip;
}

/// A sheet's names as people count them: "hat_2" before "hat_10".
inline std::vector<std::string> InNaturalOrder(std::vector<std::string> names) {
    std::ranges::sort(names, [](const auto& a, const auto& b) { return Utils::SortAlphaNum(a, b) < 0; });
    return names;
}

}  // namespace game
