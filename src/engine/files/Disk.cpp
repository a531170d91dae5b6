#include "engine/files/Disk.h"

#include <SDL_rwops.h>

#include <algorithm>
#include <memory>

#include "engine/life/Errors.h"

namespace engine {

namespace {

/// In a phone's package only SDL finds them.
std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> opened(const std::filesystem::path& file) {
    return {SDL_RWFromFile(file.c_str(), "rb"), SDL_RWclose};
}

}  // namespace

bool isThere(const std::filesystem::path& file) { return opened(file) != nullptr; }

std::optional<Bytes> contentOf(const std::filesystem::path& file) {
    std::error_code problem;
    if (std::filesystem::is_directory(file, problem)) throw Error(file.string() + " is a folder");
    const auto in = opened(file);
    if (!in) throw Error("there is no file " + file.string());
    Bytes bytes(static_cast<std::size_t>(std::max<Sint64>(0, SDL_RWsize(in.get()))));
    if (SDL_RWread(in.get(), bytes.data(), 1, bytes.size()) != bytes.size())
        throw Error("the file " + file.string() + " can't be read");
    return bytes;
}

}  // namespace engine
