#pragma once

#include "framework/Common.h"

namespace game {

/// How messages name an element: <object name="wheel">.
inline std::string Named(const Xml& element) {
    std::string tag = "<" + element.name();
    for (const char* name : {"unique_id", "id", "name", "spritesheet_path"})
        if (element.has(name)) return tag + " " + name + "=\"" + element.attribute(name) + "\">";
    return tag + ">";
}

/// A child that an element can't do without: when it is not there, an error names both.
inline Xml Required(const Xml& element, std::string_view child) {
    if (const Xml found = element.child(child)) return found;
    throw Error(Named(element) + " lacks <" + std::string(child) + ">");
}

/// The same of an attribute.
inline std::string RequiredText(const Xml& element, std::string_view attribute) {
    if (auto text = element.attribute(attribute); !text.empty()) return text;
    throw Error(Named(element) + " lacks " + std::string(attribute));
}

/// A picture of a sheet, which the error calls by its file or its owner: "The sheet of a price tag".
inline TexturePtr RequiredPicture(const Atlas& atlas, std::string_view name, const std::string& sheet) {
    if (TexturePtr found = atlas.texture(name)) return found;
    throw Error(sheet + " has no picture " + std::string(name));
}

/// One that the rest can do without: when it is not there the error is told, and none comes back.
inline TexturePtr WantedPicture(const Atlas& atlas, std::string_view name, const std::string& sheet) {
    TexturePtr found;
    runGuarded([&] { found = RequiredPicture(atlas, name, sheet); });
    return found;
}

/// By name: "a_10" before "a_2". Fewer than that are an error, too.
inline std::vector<TexturePtr> RequiredPictures(const Atlas& atlas, std::string_view prefix,
                                                const std::string& sheet, std::size_t atLeast = 1) {
    std::vector<TexturePtr> found = atlas.textures(prefix);
    if (found.size() >= atLeast) return found;
    const std::string few = "only " + std::to_string(found.size()) + " of " + std::to_string(atLeast);
    throw Error(sheet + " has " + (found.empty() ? "no" : few) + " pictures " + std::string(prefix) + "*");
}

}  // namespace game
