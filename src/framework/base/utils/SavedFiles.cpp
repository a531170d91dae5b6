/*
 * Saves bytes whole or piece by piece, and compares files by their time of change. A file in
 * pieces has to begin with offset 0, which writes it anew; the later ones are appended.
 */
#include "framework/base/utils/SavedFiles.h"

#include "framework/base/utils/DebugLog.h"

namespace game::Utils {

bool SaveFile(std::string_view baseName, std::span<const std::uint8_t> bytes, std::size_t offset,
              std::size_t size, std::string_view extension, Folder folder) {
    if (offset >= bytes.size()) return true;
    // The size is cut to what is left: of 10 bytes, offset 8 and size 5 give 2. The return above
    // keeps the subtraction from wrapping.
    const std::span<const std::uint8_t> part = bytes.subspan(offset, std::min(size, bytes.size() - offset));
    const std::string name = std::string(baseName) + std::string(extension);
    Files& files = Loop::current().files();
    const bool saved =
        offset == 0 ? files.write(folder, name, part)
                    : files.append(folder, name, {reinterpret_cast<const char*>(part.data()), part.size()});
    if (!saved) return false;
    const std::string path = files.full(folder, name).string();
    DebugLog("PNG file: file://" + path + " ; " + path);
    return true;
}

int SortFilesCreationDate(const Files::Entry& a, const Files::Entry& b) {
    if (a.changed == b.changed) return 0;
    return a.changed > b.changed ? -1 : 1;
}

}  // namespace game::Utils
