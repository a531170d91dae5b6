#include "engine/files/Disk.h"

#include <emscripten.h>

#include <fstream>
#include <iterator>

#include "engine/life/Errors.h"

namespace engine {

namespace {

// See content.js.
// clang-format off
EM_JS(bool, hasContent, (const char* path), { return content.files.has(UTF8ToString(path)); });
/// Negative while it is on its way.
EM_JS(int, sizeOfContent, (const char* path), {
    const bytes = content.read(UTF8ToString(path));
    return bytes ? bytes.length : -1;
});
EM_JS(void, copyContent, (const char* path, void* to), { HEAPU8.set(content.read(UTF8ToString(path)), to); });
// clang-format on

bool cameWithPage(const std::filesystem::path& file) { return file.native().starts_with("/content/"); }

}  // namespace

bool isThere(const std::filesystem::path& file) {
    std::error_code problem;
    return cameWithPage(file) ? hasContent(file.c_str()) : std::filesystem::is_regular_file(file, problem);
}

std::optional<Bytes> contentOf(const std::filesystem::path& file) {
    if (!isThere(file)) throw Error("there is no file " + file.string());
    if (!cameWithPage(file)) {
        std::ifstream in(file, std::ios::binary);
        return Bytes(std::istreambuf_iterator<char>(in), {});
    }
    const int size = sizeOfContent(file.c_str());
    if (size < 0) return std::nullopt;
    Bytes bytes(static_cast<std::size_t>(size));
    copyContent(file.c_str(), bytes.data());
    return bytes;
}

}  // namespace engine
