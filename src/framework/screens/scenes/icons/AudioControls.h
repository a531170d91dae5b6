#pragma once

#include "framework/screens/scenes/icons/OnOffButtonControl.h"

namespace game {

/// Switches the music on and off.
class MusicControl : public OnOffButtonControl {
public:
    MusicControl(const Xml& xml, Scene& scene);
};

/// Switches the sound effects on and off.
class SoundControl : public OnOffButtonControl {
public:
    SoundControl(const Xml& xml, Scene& scene);
};

}  // namespace game
