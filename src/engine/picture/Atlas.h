#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/picture/Texture.h"

namespace engine {

class Value;
class Xml;

/// One texture and its named rectangles.
class Atlas {
public:
    Atlas(TexturePtr sheet, const Xml& list);
    Atlas(TexturePtr sheet, const Value& list);  // a figure's, from JSON

    TexturePtr texture(std::string_view name) const;  // by exact name, or none
    /// In text order without regard to letter case: "a_10" before "a_2".
    std::vector<TexturePtr> textures(std::string_view prefix = "") const;
    std::vector<std::string> names(std::string_view prefix = "") const;
    const TexturePtr& sheet() const { return sheet_; }

    void release();  // frees the pixels of all

private:
    template <class Entries, class Number, class Name>
    void read(const Entries& entries, const Number& number, const Name& name);

    TexturePtr sheet_;
    std::vector<std::pair<std::string, TexturePtr>> parts_;  // in that order
    std::map<std::string, std::size_t, std::less<>> places_;
};

using AtlasPtr = std::shared_ptr<Atlas>;

}  // namespace engine
