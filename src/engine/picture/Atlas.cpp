/*
 * Cuts a sheet into named textures. Both constructors hand their entries to read, with two small
 * functions that fetch a number and a name, so the cutting is written once for XML and JSON. read
 * fills parts_ in text order and places_ with each name's position there; texture looks up by
 * places_, while textures and names walk through parts_ and so answer in its order.
 */
#include "engine/picture/Atlas.h"

#include "engine/data/Text.h"
#include "engine/data/Value.h"
#include "engine/data/Xml.h"
#include "engine/life/Errors.h"

namespace engine {

namespace {

/// Names in text order without regard to letter case; the exact text decides between equals.
bool before(const std::string& a, const std::string& b) {
    const std::string lowA = lowerCase(a), lowB = lowerCase(b);
    return lowA != lowB ? lowA < lowB : a < b;
}

}  // namespace

Atlas::Atlas(TexturePtr sheet, const Xml& list) : sheet_(std::move(sheet)) {
    std::vector<Xml> entries = list.children();
    // Children without a name are left out, since nothing could ask for them.
    std::erase_if(entries, [](const Xml& entry) { return !entry.has("name"); });
    read(
        entries, [](const Xml& entry, const char* name) { return entry.number(name); },
        [](const Xml& entry) { return entry.attribute("name"); });
}

Atlas::Atlas(TexturePtr sheet, const Value& list) : sheet_(std::move(sheet)) {
    const Value entries = list["SubTexture"];
    // Where "SubTexture" is no list, the atlas has no parts, and lookups find nothing.
    read(
        entries.isList() ? entries.asList() : Value::List(),
        [](const Value& entry, const char* name) { return entry[name].toNumber(); },
        [](const Value& entry) { return entry["name"].toText(); });
}

template <class Entries, class Number, class Name>
void Atlas::read(const Entries& entries, const Number& number, const Name& name) {
    if (!sheet_) throw Error("An atlas needs a picture");
    for (const auto& entry : entries) {
        const auto rect = [&](const char* x, const char* y, const char* width, const char* height) {
            return Rect{number(entry, x), number(entry, y), number(entry, width), number(entry, height)};
        };
        parts_.emplace_back(name(entry),
                            Texture::part(sheet_, rect("x", "y", "width", "height"),
                                          rect("frameX", "frameY", "frameWidth", "frameHeight")));
    }
    // Sorted before places_ is filled, as that holds positions in parts_. Being stable, it leaves
    // entries of the same name in the order of the list.
    std::stable_sort(parts_.begin(), parts_.end(),
                     [](const auto& a, const auto& b) { return before(a.first, b.first); });
    // Of several entries with one name the last wins here, while textures() still returns them
    // all.
    for (std::size_t i = 0; i < parts_.size(); ++i) places_[parts_[i].first] = i;
}

TexturePtr Atlas::texture(std::string_view name) const {
    const auto place = places_.find(name);
    return place == places_.end() ? nullptr : parts_[place->second].second;
}

std::vector<TexturePtr> Atlas::textures(std::string_view prefix) const {
    std::vector<TexturePtr> found;
    // The prefix does regard case, unlike the order: "a" finds a1 and a3 but not the A2 between
    // them, so the walk can't stop at the first mismatch.
    for (const auto& [name, texture] : parts_)
        if (name.starts_with(prefix)) found.push_back(texture);
    return found;
}

std::vector<std::string> Atlas::names(std::string_view prefix) const {
    std::vector<std::string> found;
    for (const auto& [name, texture] : parts_)
        if (name.starts_with(prefix)) found.push_back(name);
    return found;
}

void Atlas::release() { sheet_->release(); }

}  // namespace engine
