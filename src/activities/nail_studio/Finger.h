#pragma once

#include <array>
#include <memory>
#include <string>

#include "activities/nail_studio/NailLayer.h"

namespace game::nail_studio {

enum class NailType { BROKEN, SHARP };

inline constexpr const char* sharpNailPrefix = "nail_sharp_";

/// What has become of one nail.
struct Finger {
    NailType Type = NailType::BROKEN;
    unsigned nailIndex = 1;  // of its broken pictures, and of its shape once it is filed
    std::shared_ptr<NailLayer> ContnentSprite = nullptr;  // from when it is first shown filed
    BitmapPtr Bitmapdata = nullptr;                       // of that layer, as it was last put away

    bool IsSharp() const { return Type == NailType::SHARP; }
    bool IsDecorated() const { return IsSharp() && ContnentSprite && ContnentSprite->isDecorated; }

    std::string BrokenPicture(unsigned stage) const {
        return "nail_broken_" + std::to_string(nailIndex) + "_" + std::to_string(stage);
    }
    std::string Picture() const {
        return IsSharp() ? sharpNailPrefix + std::to_string(nailIndex) : BrokenPicture(1);
    }

    void Clear() {
        if (ContnentSprite) ContnentSprite->dispose();
        ContnentSprite = nullptr;
        Bitmapdata = nullptr;
    }
};

/// From the little finger to the thumb; nail 1 is the first.
using Fingers = std::array<Finger, 5>;

inline Fingers BrokenFingers() {
    Fingers fingers;
    for (unsigned i = 0; i < fingers.size(); ++i) fingers[i].nailIndex = i + 1;
    return fingers;
}

}  // namespace game::nail_studio
