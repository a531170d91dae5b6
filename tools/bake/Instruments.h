#pragma once
#include <string>

#include "Fault.h"

namespace bake {

/// Programs of the sound font by name ("marimba", or "gm:12"), "drums", "tone" and "noise".
bool isInstrument(const std::string& name);
int program(const std::string& name);  // -1: not of the sound font
/// What brings an instrument of the font to the loudness of the others.
double turnedUp(const std::string& name);
double drumKey(const std::string& name, const Where& where);

}  // namespace bake
