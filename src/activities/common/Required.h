#pragma once

#include "framework/Common.h"

namespace game {

/// A child that a game's element can't do without: when it is not there, an error names both.
inline Xml Required(const Xml& entry, const std::string& child) {
    if (!entry.child(child)) throw Error(entry.attribute("id") + " has no " + child);
    return entry.child(child);
}

}  // namespace game
