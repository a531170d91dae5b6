#pragma once
#include <filesystem>

#include "Job.h"

namespace bake {

struct Baked {
    size_t now = 0, all = 0;
};

/// Bakes what changed since the last time. A fault stops only what it concerns.
Baked bakeContent(
    const std::filesystem::path& content, const std::filesystem::path& out, Faults& faults,
    const Tell& tell = [](size_t, size_t) {});

}  // namespace bake
