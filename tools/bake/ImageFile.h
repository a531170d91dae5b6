#pragma once
#include <filesystem>
#include <string_view>

#include "Surface.h"

namespace bake {

void writePng(const Surface& surface, const std::filesystem::path& file);
void writeJpg(const Surface& surface, const std::filesystem::path& file);
std::string readFile(const std::filesystem::path& file);  // empty if it can't be read
void writeFile(std::string_view bytes, const std::filesystem::path& file);

}  // namespace bake
