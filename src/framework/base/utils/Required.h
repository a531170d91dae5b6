#pragma once

#include "framework/Common.h"

namespace game {

/// A child that an element can't do without: when it is not there, an error names both.
inline Xml Required(const Xml& element, std::string_view child) {
    if (const Xml found = element.child(child)) return found;
    const std::string id = element.has("id") ? " id=\"" + element.attribute("id") + "\"" : "";
    throw Error("<" + element.name() + id + "> lacks <" + std::string(child) + ">");
}

}  // namespace game
