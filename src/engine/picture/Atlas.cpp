#include "engine/picture/Atlas.h"

#include "engine/data/Text.h"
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
    if (!sheet_) throw Error("An atlas needs a picture");
    for (const Xml& entry : list.children()) {
        if (!entry.has("name")) continue;
        const Rect region{entry.number("x"), entry.number("y"), entry.number("width"),
                          entry.number("height")};
        const Rect frame{entry.number("frameX"), entry.number("frameY"), entry.number("frameWidth"),
                         entry.number("frameHeight")};
        parts_.emplace_back(entry.attribute("name"), Texture::part(sheet_, region, frame));
    }
    std::stable_sort(parts_.begin(), parts_.end(),
                     [](const auto& a, const auto& b) { return before(a.first, b.first); });
    for (std::size_t i = 0; i < parts_.size(); ++i) places_[parts_[i].first] = i;
}

TexturePtr Atlas::texture(std::string_view name) const {
    const auto place = places_.find(name);
    return place == places_.end() ? nullptr : parts_[place->second].second;
}

std::vector<TexturePtr> Atlas::textures(std::string_view prefix) const {
    std::vector<TexturePtr> found;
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
