#pragma once
#include <filesystem>

#include "Fault.h"

namespace bake {

struct Baked {
    size_t now = 0, all = 0;
};

/// Bakes what changed since the last time. A fault stops only what it concerns.
Baked bakeContent(const std::filesystem::path& content, const std::filesystem::path& out, Faults& faults);

}  // namespace bake
