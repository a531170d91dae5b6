/*
 * Appends a named rectangle to a layout as an "object" element with its place and size written as
 * text, the attributes that a positioner reads back.
 */
#include "framework/stage/layout/AddPosition.h"

#include "engine/data/Text.h"

namespace game {

engine::Xml AddPosition(const engine::Xml& layout, const std::string& name, const engine::Rect& place) {
    const engine::Xml object = layout.add("object");
    object.set("name", name);
    object.set("x", engine::textFrom(place.x));
    object.set("y", engine::textFrom(place.y));
    object.set("width", engine::textFrom(place.width));
    object.set("height", engine::textFrom(place.height));
    return object;
}

}  // namespace game
