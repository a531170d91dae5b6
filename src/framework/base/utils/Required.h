#pragma once

#include "framework/Common.h"

namespace game {

/// How messages name an element: <object name="wheel">.
inline std::string Named(const Xml& element) {
    std::string tag = "<" + element.name();
    for (const char* name : {"unique_id", "id", "name"})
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

/// A picture that somebody, "a price tag", can't do without.
inline TexturePtr RequiredPicture(const Atlas& sheet, const std::string& name, const std::string& user) {
    if (TexturePtr found = sheet.texture(name)) return found;
    throw Error("The sheet of " + user + " has no picture " + name);
}

inline std::vector<TexturePtr> RequiredPictures(const Atlas& sheet, const std::string& prefix,
                                                const std::string& user) {
    if (auto found = sheet.textures(prefix); !found.empty()) return found;
    throw Error("The sheet of " + user + " has no pictures " + prefix + "*");
}

}  // namespace game
