#pragma once

#include "framework/stage/needs/Needed.h"

namespace game {

/// A clip whose pass takes that long, however many frames the sheet has for it.
inline ClipPtr TimedClip(const NeededSheet& sheet, std::string_view prefix, double seconds) {
    const ClipPtr clip = sheet.MakeClip(prefix, 1);
    clip->setFramesPerSecond(clip->frameCount() / seconds);
    return clip;
}

}  // namespace game
