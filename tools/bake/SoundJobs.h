#pragma once
#include "Job.h"
#include "Sound.h"

namespace bake {

/// A job for each sound of a recipe; `name` is the recipe's path without its ending. The recordings that it
/// names are added to `listed`. One that isn't there is one fault, however many languages lack it.
std::vector<Job> soundJobs(const std::filesystem::path& file, const std::string& name,
                           const std::filesystem::path& out, std::set<std::filesystem::path>& listed,
                           Faults& faults);

/// A recording that no recipe names is a sound by itself.
Job recordingJob(const std::filesystem::path& file, const std::string& name,
                 const std::filesystem::path& out);

}  // namespace bake
