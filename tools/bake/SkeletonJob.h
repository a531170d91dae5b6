#pragma once
#include <set>

#include "Job.h"

namespace bake {

/// The bones and movements of a figure. `drawn` are the pictures of the recipe beside them; empty without
/// one.
Job skeletonJob(const std::filesystem::path& file, const std::string& base, const std::filesystem::path& out,
                const std::set<std::string>& drawn);

}  // namespace bake
