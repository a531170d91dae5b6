#pragma once
#include "Job.h"
#include "Sound.h"

namespace bake {

/// A job for each sound of a recipe; `name` is the recipe's path without its ending.
std::vector<Job> soundJobs(const std::filesystem::path& file, const std::string& name,
                           const std::filesystem::path& out);

}  // namespace bake
