#pragma once
#include <filesystem>
#include <pugixml.hpp>
#include <string>

namespace bake {

/// The elements of a file's text. A fault is told where it has to be mended.
pugi::xml_document parseXml(const std::string& text, const std::filesystem::path& file,
                            unsigned options = pugi::parse_default);

}  // namespace bake
