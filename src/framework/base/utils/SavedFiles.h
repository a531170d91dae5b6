#pragma once

#include <span>
#include <string_view>

#include "framework/Common.h"

namespace game::Utils {

/// Writes bytes[offset ... offset + size) to the file baseName + extension; another offset than 0 appends.
/// Answers whether that worked; nothing to write is fine.
bool SaveFile(std::string_view baseName, std::span<const std::uint8_t> bytes, std::size_t offset,
              std::size_t size, std::string_view extension = ".png", Folder folder = Folder::cache);

int SortFilesCreationDate(const Files::Entry& a, const Files::Entry& b);  // newest first

}  // namespace game::Utils
