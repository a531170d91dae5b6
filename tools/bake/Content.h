#pragma once
#include "Drawings.h"
#include "Job.h"

namespace bake {

/// Everything that a content folder asks for, checked as a whole. `drawings` must outlive the jobs.
std::vector<Job> allJobs(const std::filesystem::path& content, const std::filesystem::path& out,
                         Drawings& drawings, Faults& faults);

}  // namespace bake
