#pragma once
#include <filesystem>

#include "Surface.h"

namespace bake {

void writePng(const Surface& surface, const std::filesystem::path& file);
void writeJpg(const Surface& surface, const std::filesystem::path& file);
void writeFile(const std::string& bytes, const std::filesystem::path& file);

}  // namespace bake
