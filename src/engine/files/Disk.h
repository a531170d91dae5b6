#pragma once

#include <filesystem>
#include <optional>

#include "engine/data/Text.h"

namespace engine {

// Those that came with the app may lie in a phone's package. A browser's page fetches them over the network.

bool isThere(const std::filesystem::path& file);
/// On any thread. None while it is on its way there; what can't be read is an error.
std::optional<Bytes> contentOf(const std::filesystem::path& file);

}  // namespace engine
